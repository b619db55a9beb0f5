/*
 * Draws one piece of a figure by laying the values that a clip sets over the fixed layout in Look.
 * Place, transparency and visibility are worked out on demand up the chain of Carrier parts, so
 * moving a carrier moves what it carries without any update call. Text and Value both end in
 * Write, which refreshes the text block, while a picture is fetched only when it is first drawn.
 */
using System.Globalization;
using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>A part of a <see cref="ClipFigure"/>: a picture, a plain colour or a text, and what moves along with it.</summary>
public sealed class FigurePart : IClipPart
{
    private static readonly Color Ink = new(0x4A, 0x1F, 0x3A);

    private readonly ClipFigure figure;
    private readonly Color ownTint;
    private readonly Color? fill;
    private readonly TextBlock? block;
    private string? pictureKey;
    private Picture? picture;
    private string? text;
    private float value;

    internal FigurePart(ClipFigure figure, ClipPart look)
    {
        this.figure = figure;
        Look = look;
        Visible = look.Shown;
        Size = look.Size;
        // Goes to the field, as there is no block to write to yet; setting Text at the end writes
        // the number too, so the block has to be made before that.
        value = look.Value;
        ownTint = look.Tint == null ? Color.White : ClipReader.ReadColor(look.Tint);
        // A leading # is read as a colour only here. The fill then stays for good, and a Picture
        // set later is drawn over it.
        if (look.Picture?.StartsWith('#') == true) fill = ClipReader.ReadColor(look.Picture);
        else pictureKey = look.Picture;
        if (look.Text == null) return;
        block = new TextBlock { Style = StyleOf(look) };
        Text = look.Text;
    }

    public ClipPart Look { get; }

    public float X { get; set; }

    public float Y { get; set; }

    public float ScaleX { get; set; } = 1;

    public float ScaleY { get; set; } = 1;

    public float Rotation { get; set; }

    public float Alpha { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;

    public bool Visible { get; set; }

    public string? Picture
    {
        get => pictureKey;
        set
        {
            if (pictureKey == value) return;
            pictureKey = value;
            // Drops the loaded picture so that the next Draw fetches the one for the new key.
            picture = null;
        }
    }

    /// <summary>None for the picture's own size.</summary>
    public Vector2? Size { get; set; }

    /// <summary>What is written; {0} stands for the whole number that the part counts.</summary>
    public string? Text
    {
        get => text;
        set
        {
            text = value;
            Write();
        }
    }

    public float Value
    {
        get => value;
        set
        {
            this.value = value;
            Write();
        }
    }

    /// <summary>
    /// Hidden as soon as one carrier up the chain or the figure is hidden. Alpha plays no role
    /// here.
    /// </summary>
    public bool IsShown => Visible && (Carrier?.IsShown ?? figure.IsShown);

    internal FigurePart? Carrier { get; set; }

    /// <summary>From units around the part's pivot to those around the figure's origin.</summary>
    private Matrix3x2 Place
    {
        get
        {
            // The order matters: scale and turn act around the pivot, then the part is moved. With
            // scale 2, a turn of 90 and a place of (100, 50), the point (10, 0) becomes (20, 0),
            // (0, 20) and at last (100, 70).
            var own = Matrix3x2.CreateScale(ScaleX * Look.Scale, ScaleY * Look.Scale)
                * Matrix3x2.CreateRotation((Look.Turn + Rotation) * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(Look.At.X + X, Look.At.Y + Y);
            return own * (Carrier?.Place ?? Matrix3x2.CreateTranslation(-figure.Origin));
        }
    }

    private float WholeAlpha => Alpha * (Carrier?.WholeAlpha ?? 1);

    internal void Draw(Painter painter)
    {
        if (pictureKey == null && fill == null && block == null) return;
        var alpha = WholeAlpha;
        if (alpha <= 0 || !IsShown) return;
        var colour = Multiply(ownTint, Tint);
        // Capped because an alpha above 1 would not fit into the byte; values of 0 or less have
        // already returned.
        colour.A = (byte)(colour.A * Math.Min(1, alpha));
        // The mirror comes before Place and so flips around the part's own pivot. Each Push needs
        // the Pop below.
        painter.Push(Look.Mirror ? Matrix3x2.CreateScale(-1, 1) * Place : Place, colour);
        if (fill is { } plain && Size is { } area) painter.Fill(Area(area), plain);
        if (pictureKey != null)
        {
            picture ??= Assets.Current.Picture(pictureKey);
            painter.Draw(picture, Area(Size ?? picture.Size));
        }
        // Centred on the pivot point, whatever Look.Pivot says.
        if (block != null) painter.DrawText(block, -block.Size / 2);
        painter.Pop();
    }

    private static TextStyle StyleOf(ClipPart look) => new()
    {
        Size = look.TextSize,
        Color = look.Outline == null ? Ink : Color.White,
        OutlineColor = look.Outline == null ? Ink : ClipReader.ReadColor(look.Outline),
        Outline = look.Outline == null ? 0 : look.TextSize / 10,
    };

    private static Color Multiply(Color a, Color b) => new(a.R * b.R / 255, a.G * b.G / 255, a.B * b.B / 255, a.A * b.A / 255);

    /// <summary>
    /// The pivot is a share of the size: (0.5, 0.5) with 100 by 40 starts at (-50, -20).
    /// </summary>
    private Rect Area(Vector2 size) => new(-Look.Pivot.X * size.X, -Look.Pivot.Y * size.Y, size.X, size.Y);

    private void Write()
    {
        // Halves round to the even number, 2.5 to 2 and 3.5 to 4. Literal braces in the text have
        // to be doubled, or the format throws.
        if (block != null) block.Text = string.Format(CultureInfo.InvariantCulture, text ?? "", (int)MathF.Round(value));
    }
}
