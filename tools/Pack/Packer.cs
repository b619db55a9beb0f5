using System.Diagnostics;
using System.Text.Json;

namespace Tern.Pack;

/// <summary>
/// Runs the steps whose sources have changed. Beside its stamp each step leaves the list of its files, so that those of
/// a picture or a step that is gone go too.
/// </summary>
public sealed class Packer(string content, string output, TextWriter report)
{
    private readonly string stamps = Path.Combine(output, ".stamps");

    /// <summary>Tells whether all is well; errors are reported in the form that a build shows with file and line.</summary>
    public bool Run(IReadOnlyList<IPackStep> steps)
    {
        Directory.CreateDirectory(stamps);
        // Several projects of one build may ask at the same time.
        using var gate = Lock(Path.Combine(output, ".lock"));
        var names = steps.Select(static step => FileName(step)).ToHashSet();
        foreach (var file in Directory.GetFiles(stamps))
        {
            if (names.Contains(Path.GetFileName(file))) continue;
            Delete(File.ReadAllLines(file).Skip(1));
            File.Delete(file);
        }
        var good = true;
        foreach (var step in steps) good &= Run(step);
        return good;
    }

    private static string FileName(IPackStep step) => step.Name.Replace('/', '-');

    private static FileStream Lock(string path)
    {
        for (var tries = 0; ; tries++)
        {
            try
            {
                return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (tries < 3000)
            {
                Thread.Sleep(100);
            }
        }
    }

    private bool Run(IPackStep step)
    {
        var stampFile = Path.Combine(stamps, FileName(step));
        var stamp = Stamp.Of(content, step.Sources, step.Version);
        string[] before = File.Exists(stampFile) ? File.ReadAllLines(stampFile) : [""];
        if (before[0] == stamp) return true;
        // A step that is broken off has no stamp and begins anew, but still knows what it made before.
        File.WriteAllLines(stampFile, ["", .. before.Skip(1)]);
        var watch = Stopwatch.StartNew();
        var context = new PackContext(content, output);
        try
        {
            step.Run(context);
        }
        catch (JsonException e)
        {
            context.Error(step.Sources[0], (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException)
        {
            context.Error(step.Sources[0], 1, e.Message);
        }
        foreach (var error in context.Errors) report.WriteLine(error);
        if (context.Errors.Count > 0) return false;
        Delete(before.Skip(1).Except(context.Files));
        File.WriteAllLines(stampFile, [stamp, .. context.Files]);
        report.WriteLine($"packed {step.Name} in {watch.Elapsed.TotalSeconds:0.0} s");
        return true;
    }

    private void Delete(IEnumerable<string> files)
    {
        foreach (var file in files) File.Delete(Path.Combine(output, file));
    }
}
