namespace Tern.Pack;

/// <summary>Turns one kind of readable sources into the files that the game reads.</summary>
public interface IPackStep
{
    string Name { get; }

    /// <summary>Files and folders below the content folder; the step runs only when one of them has changed.</summary>
    IReadOnlyList<string> Sources { get; }

    /// <summary>
    /// Another text makes the step run again. Steps that stay as they are name a version of their own, others follow
    /// the program.
    /// </summary>
    string Version => Stamp.OfFile(typeof(IPackStep).Assembly.Location);

    void Run(PackContext context);
}

/// <summary>Where a step reads and writes, and where it says what is wrong.</summary>
public sealed class PackContext(string content, string output)
{
    private readonly List<string> errors = [];
    private readonly SortedSet<string> files = new(StringComparer.Ordinal);

    /// <summary>The folder of the sources.</summary>
    public string Content { get; } = content;

    /// <summary>The folder that ships with the game.</summary>
    public string Output { get; } = output;

    public IReadOnlyList<string> Errors => errors;

    /// <summary>The packed files, by their names in the output folder.</summary>
    public IReadOnlyCollection<string> Files => files;

    public string Source(string name) => Path.Combine(Content, name);

    /// <summary>The path of a packed file, its folder made.</summary>
    public string Target(string name)
    {
        var path = Path.Combine(Output, name);
        lock (files) files.Add(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>Fails the build with the file and the line.</summary>
    public void Error(string file, int line, string message)
    {
        lock (errors) errors.Add($"{Path.GetFullPath(Source(file))}({Math.Max(1, line)}): error PACK: {message}");
    }
}
