using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>A blurred picture of the screen, small since nobody can see its pixels.</summary>
public sealed class SoftPicture : IDisposable
{
    private const int Wide = 136;
    private const int High = 272;

    private RenderTarget2D? picture;

    /// <summary>None before the first <see cref="Take"/>.</summary>
    public Texture2D? Texture => picture;

    /// <summary>Takes a new picture in place of the last one. Not while something is drawn: the device has one target at a time.</summary>
    /// <param name="draw">Draws in units of the virtual screen.</param>
    public void Take(Action<Painter> draw)
    {
        var device = Display.Current.Device;
        var painter = Display.Current.Painter;
        var before = device.GetRenderTargets();
        picture ??= NewTarget(device, 1);
        using var sharp = NewTarget(device, 2);
        using var between = NewTarget(device, 1);
        Draw(sharp, Matrix3x2.CreateScale(sharp.Width / VirtualScreen.Width), draw);
        // Two passes; the numbers say how far their taps reach, in pixels.
        Draw(between, Matrix3x2.Identity, _ => Spread(painter, sharp, 1.15f));
        Draw(picture, Matrix3x2.Identity, _ => Spread(painter, between, 0.6f));
        device.SetRenderTargets(before);

        void Draw(RenderTarget2D target, in Matrix3x2 toPixels, Action<Painter> paint)
        {
            device.SetRenderTarget(target);
            device.Clear(Color.Black);
            painter.Begin(toPixels, new Rect(0, 0, target.Width, target.Height));
            paint(painter);
            painter.End();
        }
    }

    public void Dispose()
    {
        picture?.Dispose();
        picture = null;
    }

    private static RenderTarget2D NewTarget(GraphicsDevice device, int scale) =>
        new(device, Wide * scale, High * scale, false, SurfaceFormat.Color, DepthFormat.None);

    /// <summary>Mixes the picture with copies of itself in a ring around it, each as strong as those before.</summary>
    private static void Spread(Painter painter, Texture2D picture, float reach)
    {
        const int taps = 12;
        painter.Draw(picture, new Rect(0, 0, Wide, High), Color.White);
        for (var i = 0; i < taps; i++)
        {
            var far = i % 2 == 0 ? reach : reach * 2;
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / taps);
            painter.Draw(picture, new Rect(cos * far, sin * far, Wide, High), new Color(Color.White, 1f / (i + 2)));
        }
    }
}
