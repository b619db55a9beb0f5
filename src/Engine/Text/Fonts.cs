namespace Tern.Engine;

/// <summary>The font faces of a game by their asset key.</summary>
public sealed class Fonts
{
    /// <summary>Holds the letters of more languages, and those that players write their names in.</summary>
    private const string FallbackFile = "MPLUSRounded1c-Black.ttf";
    private const float FallbackSize = 0.92f;

    private static readonly SPerHost<Fonts> Hosts = new(static host => new Fonts(host));
    // Faces hold no state of a game, so every host of the process reads a file once.
    private static readonly Dictionary<string, FontFace?> Read = [];
    private static readonly ILog logger = LogManager.GetLogger(typeof(Fonts));
    private readonly string folder;
    private readonly Dictionary<string, FontFace> faces = [];

    private Fonts(SHost host) => folder = Path.Combine(host.Folders.Packaged, "fonts");

    public static Fonts Current => Hosts.Current;

    /// <summary>Used for every key that has no face of its own.</summary>
    public string DefaultFile { get; set; } = "ChangaOne-Regular.ttf";

    public void Register(string key, FontFace face) => faces[key] = face;

    /// <summary>Reads the faces that every text needs. Any thread can do it.</summary>
    public void Prepare() => Load(Path.Combine(folder, DefaultFile), 1, Fallback);

    public FontFace Face(string key)
    {
        if (faces.TryGetValue(key, out var face)) return face;
        return faces[key] = Load(Path.Combine(folder, DefaultFile), 1, Fallback) ?? Fallback()
            ?? throw new InvalidDataException("The game has no letters.");
    }

    private FontFace? Fallback() => Load(Path.Combine(folder, FallbackFile), FallbackSize);

    /// <summary>None for a file that is missing or no font: another face stands in for it.</summary>
    private static FontFace? Load(string path, float size, Func<FontFace?>? fallback = null)
    {
        lock (Read)
        {
            if (Read.TryGetValue(path, out var face)) return face;
            try
            {
                face = new FontFace(File.ReadAllBytes(path), fallback?.Invoke(), size);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                logger.Error($"The font {Path.GetFileName(path)} cannot be read.", e);
            }
            Read.Add(path, face);
            return face;
        }
    }
}
