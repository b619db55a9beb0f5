using System.Text.Json;
using System.Text.Json.Nodes;

namespace tern.Game;

/// <summary>
/// Takes the events for a partner that is not there: each becomes a line of a file, so that one can see what would have been
/// told. The file begins anew when it has grown long.
/// </summary>
public sealed class SEventFile(string aName) : IAnalyticsSink
{
    private const long Longest = 1 << 20;

    private readonly Lock writing = new();
    private readonly string path = Path.Combine(SHost.Current.Folders.Data, "events", aName + ".jsonl");

    public string DeviceId => SDefine.CUID;

    public void Log(string aEvent, IReadOnlyList<(string Key, object Value)> aParameters)
    {
        var line = new JsonObject { ["at"] = STime.NowAt(), ["event"] = aEvent };
        foreach (var (key, value) in aParameters) line[key] = JsonSerializer.SerializeToNode(value);
        try
        {
            lock (writing)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                var file = new FileInfo(path);
                using var writer = new StreamWriter(path, !file.Exists || file.Length < Longest);
                writer.WriteLine(line.ToJsonString());
            }
        }
        catch (IOException)
        {
            // An event that nobody reads is worth no trouble.
        }
    }
}
