using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>A component as one picture while it fades. Drawn part by part, what lies below would shine through.</summary>
internal sealed class UiFading(UiComponent owner) : IDisposable
{
    private RenderTarget2D? picture;

    /// <summary>None while the component does not fade.</summary>
    public Texture2D? Picture => picture;

    /// <summary>Before the frame is drawn, for the device has one target at a time.</summary>
    public void Capture()
    {
        if (!Display.Exists || !owner.IsOnScreen || owner.Opacity >= 1)
        {
            Dispose();
            return;
        }
        var display = Display.Current;
        var (device, painter, scale) = (display.Device, display.Painter, display.Screen.Scale);
        var (wide, high) = ((int)MathF.Ceiling(owner.Width * scale), (int)MathF.Ceiling(owner.Height * scale));
        if (picture == null || picture.Width != wide || picture.Height != high)
        {
            Dispose();
            picture = new RenderTarget2D(device, wide, high, false, SurfaceFormat.Color, DepthFormat.None);
        }
        var before = device.GetRenderTargets();
        device.SetRenderTarget(picture);
        device.Clear(Color.Transparent);
        painter.Begin(Matrix3x2.CreateScale(scale), new Rect(0, 0, wide, high));
        owner.DrawParts(painter);
        painter.End();
        device.SetRenderTargets(before);
    }

    public void Dispose()
    {
        picture?.Dispose();
        picture = null;
    }
}
