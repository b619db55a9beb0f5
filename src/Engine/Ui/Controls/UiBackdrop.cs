using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>
/// What lies behind a window: the screen below it, blurred and dimmed. It takes its picture once, when it appears, and
/// holds back touches.
/// </summary>
public sealed class UiBackdrop : UiGraph
{
    private const int Wide = 270;
    private const int High = 540;

    /// <summary>How far the taps of the two blurring passes reach, in pixels of the small picture.</summary>
    private static readonly float[] Reaches = [2.3f, 1.2f];

    private RenderTarget2D? picture;
    private bool stale = true;

    public UiBackdrop()
    {
        Color = new Color(0x46, 0x1A, 0x50, 0x8F);
        Bottom = new Color(0x28, 0x0E, 0x3A, 0xAD);
        Blocks = true;
        UiRoot.Current.Backdrops.Add(this);
    }

    /// <summary>Takes a new picture of what lies below.</summary>
    public void Refresh() => stale = true;

    /// <summary>Before the frame is drawn, for the device has one target at a time.</summary>
    internal void Capture()
    {
        if (!IsOnScreen)
        {
            // Shown again, it shows what is there then.
            stale = true;
            return;
        }
        if (!stale) return;
        // Pictures that come late shall not be missing for good.
        stale = Assets.Current.IsLoading;
        var device = Display.Current.Device;
        var before = device.GetRenderTargets();
        var painter = Display.Current.Painter;
        var sharp = new RenderTarget2D(device, Wide, High, false, SurfaceFormat.Color, DepthFormat.None);
        Draw(device, painter, sharp, Matrix3x2.CreateScale(Wide / VirtualScreen.Width), () => PaintBelow(painter, this));
        foreach (var reach in Reaches)
        {
            var soft = new RenderTarget2D(device, Wide, High, false, SurfaceFormat.Color, DepthFormat.None);
            Draw(device, painter, soft, Matrix3x2.Identity, () => Spread(painter, sharp, reach));
            sharp.Dispose();
            sharp = soft;
        }
        picture?.Dispose();
        picture = sharp;
        device.SetRenderTargets(before);
    }

    protected override void Draw(Painter painter)
    {
        if (picture != null) painter.Draw(picture, new Rect(0, 0, Width, Height), Color.White);
        base.Draw(painter);
    }

    protected override void OnDestroy()
    {
        UiRoot.Current.Backdrops.Remove(this);
        picture?.Dispose();
        picture = null;
        base.OnDestroy();
    }

    private static void Draw(GraphicsDevice device, Painter painter, RenderTarget2D target, in Matrix3x2 toPixels, Action draw)
    {
        device.SetRenderTarget(target);
        device.Clear(Color.Black);
        painter.Begin(toPixels, new Rect(0, 0, Wide, High));
        draw();
        painter.End();
    }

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

    private static void PaintBelow(Painter painter, UiNode node)
    {
        if (node.Parent is not { } parent)
        {
            Display.Current.DrawLayers(int.MinValue, UiRoot.Order);
            return;
        }
        PaintBelow(painter, parent);
        painter.Push(parent.ScreenPlace);
        foreach (var sibling in parent.Children)
        {
            if (sibling == node) break;
            sibling.Paint(painter);
        }
        painter.Pop();
    }
}
