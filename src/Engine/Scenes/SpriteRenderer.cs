using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>Shows a picture at the place of its scene object, standing on the picture's pivot.</summary>
public class SpriteRenderer : SceneComponent, IClipPart, ITweenTarget
{
    private SceneLayer? layer;

    public Picture? Picture { get; set; }

    /// <summary>World units of one unit of the picture.</summary>
    public float UnitSize { get; set; } = SceneLayer.WorldPerUnit;

    /// <summary>What lies in front of what: first by role, then by depth, then by age.</summary>
    public int Role { get; set; }

    public Color Color { get; set; } = Color.White;

    public float Alpha { get; set; } = 1;

    /// <summary>Moves of a clip, on top of the object's place, in units of the screen.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>Degrees, clockwise.</summary>
    public float Turn { get; set; }

    public bool IsShown { get; set; } = true;

    /// <summary>Sprites of one opening should share a role: each change of it costs a batch.</summary>
    public SceneClip? Clip { get; set; }

    internal long Age { get; set; }

    internal float Depth { get; set; }

    float IClipPart.X { get => Offset.X; set => Offset = Offset with { X = value }; }

    float IClipPart.Y { get => Offset.Y; set => Offset = Offset with { Y = value }; }

    float IClipPart.ScaleX { get => Stretch.X; set => Stretch = Stretch with { X = value }; }

    float IClipPart.ScaleY { get => Stretch.Y; set => Stretch = Stretch with { Y = value }; }

    float IClipPart.Rotation { get => Turn; set => Turn = value; }

    Color IClipPart.Tint { get => Color; set => Color = value; }

    bool IClipPart.Visible { get => IsShown; set => IsShown = value; }

    string? IClipPart.Picture { get => Picture?.Key; set => Picture = value == null ? null : Assets.Current.Picture(value); }

    float IClipPart.Value { get; set; }

    Vector2 ITweenTarget.Position { get => Offset; set => Offset = value; }

    Vector2 ITweenTarget.Scale { get => Stretch; set => Stretch = value; }

    float ITweenTarget.Rotation { get => Turn; set => Turn = value; }

    /// <summary>Draws at the origin, the picture's pivot, in units of the screen.</summary>
    protected internal virtual void Draw(Painter painter)
    {
        if (Picture is not { } picture) return;
        painter.Draw(picture, new Rect(-picture.Pivot.X * picture.Size.X, -picture.Pivot.Y * picture.Size.Y, picture.Size.X, picture.Size.Y));
    }

    protected override void OnEnable() => (layer = SceneLayer.Current).Add(this);

    protected override void OnDisable() => layer?.Remove(this);
}
