namespace Tern.Engine;

/// <summary>The font faces of a game by their asset key.</summary>
public sealed class Fonts
{
    /// <summary>
    /// Each is asked for what those before it lack, and drawn as large as they are: first the letters of more languages, then those in which
    /// players of more countries write their names, and emoji.
    /// </summary>
    private static readonly (string File, float Size)[] Others = [("MPLUSRounded1c-Black.ttf", 0.92f), ("NotoSans-Names.ttf", 0.88f)];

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
    public void Prepare() => _ = Load(DefaultFile, 1, 0)?.Fallback;

    public FontFace Face(string key)
    {
        if (faces.TryGetValue(key, out var face)) return face;
        return faces[key] = Load(DefaultFile, 1, 0) ?? Other(0)
            ?? throw new InvalidDataException("The game has no letters.");
    }

    private FontFace? Other(int number) =>
        number == Others.Length ? null : Load(Others[number].File, Others[number].Size, number + 1) ?? Other(number + 1);

    /// <summary>None for a file that is missing or no font: another face stands in for it.</summary>
    /// <param name="file">Its name.</param>
    /// <param name="size">Makes its letters as large as those of the first face.</param>
    /// <param name="next">The number of the other face that is asked for what this one lacks.</param>
    private FontFace? Load(string file, float size, int next)
    {
        var path = Path.Combine(folder, file);
        lock (Read)
        {
            if (Read.TryGetValue(path, out var face)) return face;
            try
            {
                face = new FontFace(File.ReadAllBytes(path), () => Other(next), size);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                logger.Error($"The font {file} cannot be read.", e);
            }
            Read.Add(path, face);
            return face;
        }
    }
}
