using System.Globalization;
using System.Text.Json.Nodes;

namespace tern.Game;

/// <summary>
/// Takes the events for a partner that is not there: each becomes a line of a file, so that one can see what would have been
/// told. The file begins anew when it has grown long.
/// </summary>
public sealed class SEventFile(string aName) : IAnalyticsSink
{
    private const long Longest = 1 << 20;

    private readonly string path = Path.Combine(SHost.Current.Folders.Data, "events", aName + ".jsonl");

    public string DeviceId => SDefine.CUID;

    public void Log(string aEvent, IReadOnlyList<(string Key, object Value)> aParameters)
    {
        var at = STime.NowAt();
        SHost.Current.Disk.Add(() =>
        {
            try
            {
                Write(at, aEvent, aParameters);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // An event that nobody reads is worth no trouble, nor a line in the log for each.
            }
        });
    }

    private void Write(long at, string name, IReadOnlyList<(string Key, object Value)> parameters)
    {
        var line = new JsonObject { ["at"] = at, ["event"] = name };
        foreach (var (key, value) in parameters)
            line[key] = value switch
            {
                bool flag => flag,
                int number => number,
                long number => number,
                float number => number,
                double number => number,
                _ => Convert.ToString(value, CultureInfo.InvariantCulture),
            };
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var file = new FileInfo(path);
        using var writer = new StreamWriter(path, !file.Exists || file.Length < Longest);
        writer.WriteLine(line.ToJsonString());
    }
}
