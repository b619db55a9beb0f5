using Microsoft.Xna.Framework;
using Vector2 = System.Numerics.Vector2;

namespace Tern.Engine;

public enum TextAlign
{
    Left,
    Center,
    Right,
}

/// <summary>How a text looks. Sizes are units of the virtual screen.</summary>
public sealed record TextStyle
{
    public static readonly TextStyle Default = new();

    public string Font { get; init; } = "Fonts/ChangaOne";

    public float Size { get; init; } = 48;

    public Color Color { get; init; } = Color.White;

    public Color OutlineColor { get; init; } = new(0x4A, 0x1F, 0x3A);

    /// <summary>How far the outline reaches beyond the letters; 0 for none.</summary>
    public float Outline { get; init; }

    /// <summary>The letters once more in the colour of the outline and behind it, moved by this much.</summary>
    public Vector2 Drop { get; init; }

    public TextAlign Align { get; init; } = TextAlign.Left;

    /// <summary>From one line to the next, as a factor of the size.</summary>
    public float LineHeight { get; init; } = 1.08f;

    /// <summary>Digits stand in cells of one width, so that a running clock does not dance.</summary>
    public bool FixedDigits { get; init; }

    /// <summary>Added to each space, as a factor of the size.</summary>
    public float WordSpace { get; init; } = 0.14f;
}
