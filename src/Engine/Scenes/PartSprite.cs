using System.Numerics;

namespace Tern.Engine;

/// <summary>A thing of the scene that is built from the parts of a clip file and moved by its clips.</summary>
public class PartSprite : SpriteRenderer, IClipStage
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(PartSprite));
    private readonly ScenePart[] parts;
    private readonly int from;
    private int to;

    /// <param name="file">Gives the parts, later ones above earlier ones.</param>
    /// <param name="clip">Takes only the parts that this clip moves, where a file holds several things.</param>
    public PartSprite(ClipFile file, string? clip = null)
    {
        var used = clip == null ? null : file.Find(clip)?.Tracks.Select(static track => track.Part).ToHashSet() ?? [];
        var built = new List<ScenePart>(file.Parts.Count);
        foreach (var layout in file.Parts.Values)
            if (used == null || used.Contains(layout.Name))
                built.Add(new ScenePart(layout, layout.In == null ? null : built.Find(part => part.Name == layout.In)));
        parts = [.. built];
        to = parts.Length;
    }

    private PartSprite(ScenePart[] parts, int from)
    {
        this.parts = parts;
        this.from = from;
        to = parts.Length;
    }

    public IReadOnlyList<ScenePart> Parts => parts;

    /// <summary>The part of that name. For a missing one there is a part that nobody sees, so that its thing still works.</summary>
    public ScenePart this[string name]
    {
        get
        {
            if (Find(name) is { } part) return part;
            logger.ErrorFormat("{0} has no part \"{1}\".", GetType().Name, name);
            return new ScenePart(new ClipPart(name), null);
        }
    }

    /// <summary>
    /// Gives the parts from this one on to a sprite of their own, so that other things fit in between.
    /// </summary>
    public PartSprite Split(string name, int role)
    {
        var at = Array.FindIndex(parts, part => part.Name == name);
        if (at < 0) at = parts.Length;
        var front = new PartSprite(parts, at) { Role = role };
        to = at;
        Object.Add(front);
        return front;
    }

    /// <summary>Where a part is now: a point of the scene at the depth of the whole.</summary>
    public Vector3 PlaceOf(ScenePart part)
    {
        var at = part.Place.Translation * UnitSize;
        return Object.ToWorld(new Vector3(at.X, -at.Y, 0));
    }

    /// <summary>Takes back what clips have done to the parts.</summary>
    public void Rest()
    {
        foreach (var part in parts) part.Rest();
    }

    public virtual IClipPart? FindPart(string name) => Find(name);

    protected internal override void Draw(Painter painter)
    {
        for (var i = from; i < to; i++) parts[i].Draw(painter);
    }

    private ScenePart? Find(string name)
    {
        foreach (var part in parts)
            if (part.Name == name) return part;
        return null;
    }
}
