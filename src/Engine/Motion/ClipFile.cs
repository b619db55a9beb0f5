using System.Collections.Concurrent;
using System.Numerics;

namespace Tern.Engine;

/// <summary>The clips of one screen or piece, read once and shared by all that play them.</summary>
public sealed class ClipFile
{
    private static readonly ConcurrentDictionary<string, Lazy<ClipFile>> Opened = new();

    internal ClipFile(IReadOnlyDictionary<string, ClipPart> parts, IReadOnlyList<Clip> clips)
    {
        Parts = parts;
        Clips = clips;
        Pictures = [.. clips.SelectMany(static clip => clip.Tracks).Where(static track => track.Prop == ClipProp.Picture)
            .SelectMany(static track => track.Keys).Select(static key => key.Text).OfType<string>().Distinct()];
    }

    /// <summary>A file without clips: whatever is asked of it ends at once.</summary>
    public static ClipFile Empty { get; } = new(new Dictionary<string, ClipPart>(), []);

    /// <summary>The parts that the clips move, later ones above earlier ones.</summary>
    public IReadOnlyDictionary<string, ClipPart> Parts { get; }

    public IReadOnlyList<Clip> Clips { get; }

    /// <summary>The keys of the pictures that the clips give to parts.</summary>
    internal IReadOnlyList<string> Pictures { get; }

    /// <summary>Reads a file, or gives the one that was read before. Errors name the file and the place in it.</summary>
    public static ClipFile Open(string path)
    {
        path = Path.GetFullPath(path);
        var file = Opened.GetOrAdd(path, static path => new Lazy<ClipFile>(() => Read(path)));
        try
        {
            return file.Value;
        }
        catch
        {
            // A repaired file is read anew.
            Opened.TryRemove(path, out _);
            throw;
        }
    }

    /// <summary>Reads clips from text; <paramref name="open"/> finds another file that it builds on.</summary>
    public static ClipFile Parse(ReadOnlyMemory<byte> json, Func<string, ClipFile> open) =>
        ClipReader.Read(json, open);

    /// <summary>The clip of that name. Of several, the one of the animator, else the one that names no animator.</summary>
    public Clip? Find(string name, string? animator = null)
    {
        Clip? found = null;
        foreach (var clip in Clips)
        {
            if (clip.Name != name) continue;
            if (clip.Animator == animator) return clip;
            if (clip.Animator == null || animator == null) found ??= clip;
        }
        return found;
    }

    private static ClipFile Read(string path)
    {
        try
        {
            return Parse(File.ReadAllBytes(path), name => Open(Path.Combine(Path.GetDirectoryName(path)!, name)));
        }
        catch (Exception e) when (e is FormatException or System.Text.Json.JsonException)
        {
            throw new FormatException($"{path}: {e.Message}", e);
        }
    }
}

/// <summary>
/// How a part of a clip is meant to look and lie. A layout may decide otherwise; a piece without one is built from it.
/// </summary>
public sealed record ClipPart(string Name)
{
    /// <summary>The part that carries it.</summary>
    public string? In { get; init; }

    /// <summary>Where its pivot lies: from the pivot of <see cref="In"/>, else on the virtual screen.</summary>
    public Vector2 At { get; init; }

    public Vector2? Size { get; init; }

    /// <summary>The point around which it turns and grows, as a share of its size.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    public float Scale { get; init; } = 1;

    /// <summary>Degrees, clockwise.</summary>
    public float Turn { get; init; }

    /// <summary>Drawn left side right.</summary>
    public bool Mirror { get; init; }

    /// <summary>A picture's name or a "#rrggbb" colour.</summary>
    public string? Picture { get; init; }

    public string? Tint { get; init; }

    /// <summary>What is written on it; {0} stands for what the part counts.</summary>
    public string? Text { get; init; }

    /// <summary>The height of the text, in units of the virtual screen.</summary>
    public float TextSize { get; init; } = 48;

    /// <summary>The colour around the letters. Without one they are dark themselves.</summary>
    public string? Outline { get; init; }

    /// <summary>What it counts or fills before any clip changes that.</summary>
    public float Value { get; init; }

    /// <summary>Whether it is visible before any clip shows it.</summary>
    public bool Shown { get; init; } = true;
}
