using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>A component as one picture while it fades. Drawn part by part, what lies below would shine through.</summary>
internal sealed class UiFading(UiComponent owner) : IDisposable
{
    private RenderTarget2D? picture;

    /// <summary>What the picture shows, in units of the component.</summary>
    private Rect area;

    /// <summary>Before the frame is drawn, for the device has one target at a time.</summary>
    public void Capture()
    {
        if (!Display.Exists || !owner.IsOnScreen || owner.Opacity >= 1)
        {
            Dispose();
            return;
        }
        var display = Display.Current;
        var (device, painter, screen) = (display.Device, display.Painter, display.Screen);
        // What fills the screen may go on beside it.
        var isScreen = screen.HasBeyond && owner.Width == VirtualScreen.Width && owner.Height == VirtualScreen.Height;
        var size = isScreen ? screen.Pixels : owner.Size * screen.Scale;
        var (wide, high) = ((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
        if (picture == null || picture.Width != wide || picture.Height != high)
        {
            Dispose();
            picture = new RenderTarget2D(device, wide, high, false, SurfaceFormat.Color, DepthFormat.None);
        }
        var frame = new Rect(0, 0, wide, high);
        var corner = isScreen ? screen.ToUnits(Vector2.Zero) : Vector2.Zero;
        area = isScreen ? new Rect(corner.X, corner.Y, wide / screen.Scale, high / screen.Scale) : new Rect(0, 0, owner.Width, owner.Height);
        var before = device.GetRenderTargets();
        device.SetRenderTarget(picture);
        device.Clear(Color.Transparent);
        painter.Begin(isScreen ? screen.ToPixels : Matrix3x2.CreateScale(screen.Scale), isScreen ? screen.InPixels : frame, frame);
        owner.DrawParts(painter);
        painter.End();
        device.SetRenderTargets(before);
    }

    /// <summary>False while the component does not fade.</summary>
    public bool Draw(Painter painter)
    {
        if (picture == null) return false;
        painter.PushBeyond();
        painter.Draw(picture, area, Color.White);
        painter.PopClip();
        return true;
    }

    public void Dispose()
    {
        picture?.Dispose();
        picture = null;
    }
}
