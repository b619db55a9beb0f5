using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>
/// What a window that is wider or higher than the screen shows beside it: the place where the player is goes on there,
/// mirrored, blurred and dimmed. It is painted once for each place.
/// </summary>
public sealed class Surroundings : IDisposable
{
    private static readonly Color Dim = new(0x94, 0x92, 0xA0);
    private static readonly Color Top = new(0x2F, 0x9A, 0xA5);
    private static readonly Color Bottom = new(0x1E, 0x6F, 0x7C);

    private readonly SoftPicture picture = new();
    private Action<Painter>? place;
    private bool stale;

    /// <param name="drawPlace">Draws the place without what stands or moves in it, over the whole screen.</param>
    public void Show(Action<Painter> drawPlace)
    {
        place = drawPlace;
        stale = true;
    }

    public void Show(Picture place) => Show(painter => painter.Draw(place, new Rect(0, 0, VirtualScreen.Width, VirtualScreen.Height)));

    public void Dispose() => picture.Dispose();

    /// <summary>Before the frame is drawn, for the device has one target at a time.</summary>
    internal void Capture()
    {
        if (!stale) return;
        picture.Take(place!);
        // Pictures that come late shall not be missing for good.
        stale = Assets.Current.IsLoading;
    }

    internal void Draw(Painter painter, VirtualScreen screen)
    {
        var window = new Rect(0, 0, screen.Pixels.X, screen.Pixels.Y);
        if (picture.Texture is not { } texture)
        {
            painter.Begin(System.Numerics.Matrix3x2.Identity, window);
            painter.Fill(window, Top, Bottom);
            painter.End();
            return;
        }
        painter.Begin(screen.ToPixels, window);
        var isWide = screen.Offset.X > 0;
        var (offset, length) = isWide ? (screen.Offset.X, VirtualScreen.Width) : (screen.Offset.Y, VirtualScreen.Height);
        var copies = (int)MathF.Ceiling(offset / (length * screen.Scale));
        for (var i = -copies; i <= copies; i++)
        {
            if (i == 0) continue;
            var source = new Rect(0, 0, texture.Width, texture.Height);
            // Every second one is turned, so that the edges meet.
            if (i % 2 != 0) source = isWide ? new Rect(texture.Width, 0, -texture.Width, texture.Height) : new Rect(0, texture.Height, texture.Width, -texture.Height);
            painter.Quad(texture, new Rect(isWide ? i * length : 0, isWide ? 0 : i * length, VirtualScreen.Width, VirtualScreen.Height), source, Dim);
        }
        painter.End();
    }
}
