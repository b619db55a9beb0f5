using Microsoft.Xna.Framework;

namespace Tern.Engine;

/// <summary>What a clip plays on: a screen or a piece of the board that knows its parts by name.</summary>
public interface IClipStage
{
    /// <summary>The part of that name, or none: a clip runs on without it.</summary>
    IClipPart? FindPart(string name);

    /// <summary>A destroyed stage ends its clips without raising their events.</summary>
    bool IsDestroyed => false;
}

/// <summary>
/// A part that a clip moves. The values come on top of the place and look that the layout gave the part: at rest
/// the offsets are 0, the factors 1.
/// </summary>
public interface IClipPart
{
    /// <summary>Units of the virtual screen, to the right.</summary>
    float X { get; set; }

    /// <summary>Units of the virtual screen, down.</summary>
    float Y { get; set; }

    /// <summary>Factor around the pivot.</summary>
    float ScaleX { get; set; }

    float ScaleY { get; set; }

    /// <summary>Degrees, clockwise.</summary>
    float Rotation { get; set; }

    float Alpha { get; set; }

    /// <summary>Multiplied on the part; white at rest.</summary>
    Color Tint { get; set; }

    bool Visible { get; set; }

    string? Picture { get; set; }

    /// <summary>What the part counts or fills, or how far it has flown: 0 is the start, 1 the target.</summary>
    float Value { get; set; }

    /// <summary>Whether a player can see the part: itself and all that it lies in. Clips named like it start then.</summary>
    bool IsShown => Visible;
}
