using System.Numerics;

namespace Tern.Engine;

/// <summary>A flat thing that <see cref="Tweens"/> can move: a node of the interface, a sprite.</summary>
public interface ITweenTarget
{
    Vector2 Position { get; set; }

    Vector2 Scale { get; set; }

    /// <summary>Degrees, clockwise.</summary>
    float Rotation { get; set; }

    float Alpha { get; set; }

    /// <summary>The tweens of a destroyed target end where they are.</summary>
    bool IsDestroyed => false;
}
