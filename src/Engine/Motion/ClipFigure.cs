using System.Numerics;

namespace Tern.Engine;

/// <summary>
/// A piece that needs no layout: it is drawn from the parts that its clip file describes, and moved by its clips. It
/// stands on the board in a <see cref="FigureRenderer"/>, or in the interface as the content of a holder.
/// </summary>
public sealed class ClipFigure : IClipStage, ILayer, IDisposable
{
    private readonly OrderedDictionary<string, FigurePart> parts = [];

    public ClipFigure(ClipFile file)
    {
        foreach (var look in file.Parts.Values) parts.Add(look.Name, new FigurePart(this, look));
        foreach (var part in parts.Values)
            if (part.Look.In is { } carrier) part.Carrier = parts[carrier];
        Clips = new ClipSet(file, this);
    }

    public ClipSet Clips { get; }

    /// <summary>The point of the described parts that lies where the figure stands.</summary>
    public Vector2 Origin { get; set; }

    /// <summary>Whether anybody can see the figure.</summary>
    public bool IsShown { get; set; } = true;

    public bool IsDestroyed { get; private set; }

    public FigurePart this[string name] => parts[name];

    /// <summary>A figure whose clips were read from the packed file of that name.</summary>
    public static ClipFigure Open(string name) =>
        new(ClipFile.Open(Assets.Current.PathOf($"motion/{name}.json")));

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
