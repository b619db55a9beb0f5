using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>One part of a <see cref="PartSprite"/>: its resting place and look, and on top of them what a clip does.</summary>
public sealed class ScenePart : IClipPart, ITweenTarget
{
    private readonly ClipPart layout;

    internal ScenePart(ClipPart layout, ScenePart? above)
    {
        this.layout = layout;
        In = above;
        At = layout.At;
        Size = layout.Size ?? Vector2.Zero;
        RestTint = layout.Tint is { } tint ? Colour(tint) : Color.White;
        Visible = layout.Shown;
        if (layout.Picture is { } picture) Picture = Assets.Current.Picture(picture);
    }

    public string Name => layout.Name;

    /// <summary>The part that carries this one.</summary>
    public ScenePart? In { get; }

    /// <summary>From the pivot of the part that carries it, in units of the screen, y down.</summary>
    public Vector2 At { get; set; }

    public Vector2 Size { get; set; }

    public Color RestTint { get; set; }

    public Picture? Picture { get; set; }

    /// <summary>Written around the part's pivot.</summary>
    public TextBlock? Label { get; set; }

    public Vector2 Offset { get; set; }

    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Degrees, clockwise.</summary>
    public float Turn { get; set; }

    public float Alpha { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;

    public bool Visible { get; set; }

    public float Value { get; set; }

    public bool IsShown => Visible && (In?.IsShown ?? true);

    /// <summary>From units around the part's pivot to those around the pivot of the whole.</summary>
    public Matrix3x2 Place
    {
        get
        {
            var scale = Scale * layout.Scale;
            if (layout.Mirror) scale.X = -scale.X;
            var own = Matrix3x2.CreateScale(scale);
            var turn = layout.Turn + Turn;
            if (turn != 0) own *= Matrix3x2.CreateRotation(turn * MathF.PI / 180);
            own.Translation = At + Offset;
            return In == null ? own : own * In.Place;
        }
    }

    float IClipPart.X { get => Offset.X; set => Offset = Offset with { X = value }; }

    float IClipPart.Y { get => Offset.Y; set => Offset = Offset with { Y = value }; }

    float IClipPart.ScaleX { get => Scale.X; set => Scale = Scale with { X = value }; }

    float IClipPart.ScaleY { get => Scale.Y; set => Scale = Scale with { Y = value }; }

    float IClipPart.Rotation { get => Turn; set => Turn = value; }

    string? IClipPart.Picture { get => Picture?.Key; set => Picture = value == null ? null : Assets.Current.Picture(value); }

    Vector2 ITweenTarget.Position { get => Offset; set => Offset = value; }

    float ITweenTarget.Rotation { get => Turn; set => Turn = value; }

    private float Opacity => Alpha * (In?.Opacity ?? 1);

    /// <summary>Takes back what clips have done.</summary>
    public void Rest()
    {
        Offset = Vector2.Zero;
        Scale = Vector2.One;
        Turn = 0;
        Alpha = 1;
        Tint = Color.White;
        Visible = layout.Shown;
    }

    internal void Draw(Painter painter)
    {
        if ((Picture == null && Label == null) || !IsShown) return;
        var opacity = Opacity;
        if (opacity <= 0) return;
        var colour = Mix(RestTint, Tint);
        if (opacity < 1) colour.A = (byte)(colour.A * opacity);
        painter.Push(Place, colour);
        if (Picture != null) painter.Draw(Picture, new Rect(-layout.Pivot.X * Size.X, -layout.Pivot.Y * Size.Y, Size.X, Size.Y));
        if (Label != null) painter.DrawText(Label, -Label.Size / 2);
        painter.Pop();
    }

    private static Color Mix(Color a, Color b) =>
        b == Color.White ? a : a == Color.White ? b : new Color(a.R * b.R / 255, a.G * b.G / 255, a.B * b.B / 255, a.A * b.A / 255);

    private static Color Colour(string hex)
    {
        var value = Convert.ToUInt32(hex[1..], 16);
        return new Color((int)(value >> 16), (int)(value >> 8 & 0xFF), (int)(value & 0xFF));
    }
}
