using System.Numerics;

namespace Tern.Engine;

/// <summary>The game's screen of 1080 x 2160 units, as large as it fits into the window and in its middle.</summary>
public sealed class VirtualScreen
{
    public const float Width = 1080;
    public const float Height = 2160;

    /// <summary>Pixels of one unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The upper left corner in pixels.</summary>
    public Vector2 Offset { get; private set; }

    public Vector2 Pixels { get; private set; } = new(Width, Height);

    public Matrix3x2 ToPixels => Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateTranslation(Offset);

    /// <summary>The window is wider or higher than the screen.</summary>
    public bool HasBeyond => Offset != Vector2.Zero;

    public Rect InPixels => new(Offset.X, Offset.Y, Width * Scale, Height * Scale);

    public void Resize(int pixelsWide, int pixelsHigh)
    {
        Pixels = new Vector2(pixelsWide, pixelsHigh);
        Scale = MathF.Max(0.01f, MathF.Min(pixelsWide / Width, pixelsHigh / Height));
        Offset = new Vector2(MathF.Round((pixelsWide - Width * Scale) / 2), MathF.Round((pixelsHigh - Height * Scale) / 2));
    }

    public Vector2 ToUnits(Vector2 pixel) => (pixel - Offset) / Scale;
}
