using System.Numerics;

namespace Tern.Engine;

/// <summary>A finger on the screen or the pressed mouse button, from down to up.</summary>
public sealed class Pointer(int id, Vector2 start)
{
    public int Id { get; } = id;

    /// <summary>Where it went down, in units of the virtual screen.</summary>
    public Vector2 Start { get; } = start;

    public Vector2 Point { get; internal set; } = start;

    /// <summary>The last movement.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Whether it has left the place where it went down: no tap any more.</summary>
    public bool HasMoved { get; internal set; }

    /// <summary>
    /// What took the touch when it went down: the interface sets the node that was hit. Gestures on what lies behind
    /// the interface see only touches that nothing took.
    /// </summary>
    public object? Target { get; set; }
}
