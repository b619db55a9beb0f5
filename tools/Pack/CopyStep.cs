/*
 * Copies a folder with its subfolders to the same relative paths, overwriting what is there and
 * leaving out files that end in ".md".
 */
namespace Tern.Pack;

/// <summary>Ships a folder as it is.</summary>
public sealed class CopyStep(string folder) : IPackStep
{
    public string Name => folder;

    /// <summary>
    /// Fixed, so that a rebuilt program does not copy again.
    /// </summary>
    public string Version => "1";

    public IReadOnlyList<string> Sources => [folder];

    public void Run(PackContext context)
    {
        var source = context.Source(folder);
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
            if (!file.EndsWith(".md", StringComparison.Ordinal))
                File.Copy(file, context.Target(Path.Combine(folder, Path.GetRelativePath(source, file))), true);
    }
}
