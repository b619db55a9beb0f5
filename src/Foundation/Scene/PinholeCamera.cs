using System.Numerics;

namespace Quill.Common;

/// <summary>
/// Sees the board straight on: it stands at <see cref="Position"/> and looks along +z. Screen points are in units of
/// the screen with the origin at the bottom left; z is the distance in front of the camera.
/// </summary>
public sealed class PinholeCamera
{
    public Vector3 Position { get; set; } = new(0, 3.84f, -24);

    /// <summary>How much of the world is seen from top to bottom at <see cref="Reach"/> in front of the camera.</summary>
    public float VisibleHeight { get; set; } = 22.8f;

    public float Reach { get; set; } = 24;

    public Vector2 Screen { get; set; } = new(1080, 2160);

    /// <summary>Units of the screen per world unit at a distance in front of the camera.</summary>
    public float ScaleAt(float distance) => Screen.Y / VisibleHeight * (Reach / distance);

    public Vector3 WorldToScreen(Vector3 world)
    {
        var seen = world - Position;
        var scale = ScaleAt(seen.Z);
        return new Vector3(Screen.X / 2 + seen.X * scale, Screen.Y / 2 + seen.Y * scale, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector2 screen, float distance)
    {
        // At distance 0 every ray is still in the camera itself.
        if (distance == 0) return Position;
        var scale = ScaleAt(distance);
        return Position + new Vector3((screen.X - Screen.X / 2) / scale, (screen.Y - Screen.Y / 2) / scale, distance);
    }

    /// <summary>True for a point in front of the camera that lies on the screen, its edges included.</summary>
    public bool Sees(Vector3 world)
    {
        if (world.Z - Position.Z <= 0) return false;
        var at = WorldToScreen(world);
        return at.X >= 0 && at.X <= Screen.X && at.Y >= 0 && at.Y <= Screen.Y;
    }
}
