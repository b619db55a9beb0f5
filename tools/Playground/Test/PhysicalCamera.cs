using System.Numerics;

namespace tern.Game.Test;

/// <summary>The board's camera described like a real one: its sensor and focal length decide how much it sees.</summary>
public sealed class PhysicalCamera(PinholeCamera camera)
{
    public PinholeCamera View { get; } = camera;

    /// <summary>Millimetres, as the sensor's size.</summary>
    public float FocalLength { get; init; } = 50;

    public Vector2 SensorSize
    {
        get => new(SensorHeight * View.Screen.X / View.Screen.Y, SensorHeight);
        set => View.VisibleHeight = value.Y / FocalLength * View.Reach;
    }

    private float SensorHeight => View.VisibleHeight / View.Reach * FocalLength;
}
