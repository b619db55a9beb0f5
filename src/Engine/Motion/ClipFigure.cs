using System.Numerics;

namespace Tern.Engine;

/// <summary>
/// A piece that needs no layout: it is drawn from the parts that its clip file describes, and moved by its clips. It
/// stands on the board, or in the interface as the content of a holder.
/// </summary>
public sealed class ClipFigure : IClipStage, ILayer, IDisposable
{
    private readonly OrderedDictionary<string, FigurePart> parts = [];

    /// <param name="file">Describes the parts and moves them.</param>
    /// <param name="root">Takes only this part with all that it carries, and stands where it lies.</param>
    public ClipFigure(ClipFile file, string? root = null)
    {
        if (root != null && file.Parts.TryGetValue(root, out var stand)) Origin = stand.At;
        foreach (var look in file.Parts.Values)
            if (root == null || look.Name == root || (look.In is { } on && parts.ContainsKey(on))) parts.Add(look.Name, new FigurePart(this, look));
        foreach (var part in parts.Values)
            if (part.Look.In is { } carrier) part.Carrier = parts[carrier];
        Clips = new ClipSet(file, this);
    }

    public ClipSet Clips { get; }

    /// <summary>The keys of all that its parts may show.</summary>
    internal IEnumerable<string> Pictures =>
        [.. parts.Values.Select(static part => part.Picture).OfType<string>(), .. Clips.File.Pictures];

    /// <summary>The point of the described parts that lies where the figure stands.</summary>
    public Vector2 Origin { get; set; }

    /// <summary>Whether anybody can see the figure.</summary>
    public bool IsShown { get; set; } = true;

    public bool IsDestroyed { get; private set; }

    /// <summary>A part; one that the file does not describe shows nothing.</summary>
    public FigurePart this[string name]
    {
        get
        {
            if (!parts.TryGetValue(name, out var part)) parts.Add(name, part = new FigurePart(this, new ClipPart(name)));
            return part;
        }
    }

    /// <summary>A figure whose clips were read from the packed file of that name; "file/part" for one of several in a file.</summary>
    public static ClipFigure Open(string name) => name.Split('/') is [var file, var part]
        ? new(Assets.Current.Clips(file), part)
        : new(Assets.Current.Clips(name));

    public IClipPart? FindPart(string name) => parts.GetValueOrDefault(name);

    public void Draw(Painter painter)
    {
        for (var i = 0; i < parts.Count; i++) parts.GetAt(i).Value.Draw(painter);
    }

    public void Dispose()
    {
        IsDestroyed = true;
        Clips.Dispose();
    }
}
