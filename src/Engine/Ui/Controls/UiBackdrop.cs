using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Ui;

/// <summary>
/// What lies behind a window: the screen below it, blurred and dimmed. It takes its picture once, when it appears, and
/// holds back touches.
/// </summary>
public sealed class UiBackdrop : UiGraph
{
    private const float Covers = 0.98f;

    private readonly SoftPicture picture = new();
    private bool stale = true;

    public UiBackdrop()
    {
        Color = new Color(0x46, 0x1A, 0x50, 0x8F);
        Bottom = new Color(0x28, 0x0E, 0x3A, 0xAD);
        Blocks = true;
        UiRoot.Current.Backdrops.Add(this);
    }

    /// <summary>It has not covered yet what lies below.</summary>
    internal bool IsRising
    {
        get
        {
            var opacity = 1f;
            for (UiNode? at = this; at != null; at = at.Parent)
            {
                if (!at.IsShown || at.IsLeaving) return false;
                opacity *= at.Opacity;
                if (at is UiRoot) return opacity is > 0 and < Covers;
            }
            return false;
        }
    }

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
        var root = UiRoot.Current;
        root.PaintsBackdrop = true;
        try
        {
            picture.Take(painter => PaintBelow(painter, this));
        }
        finally
        {
            root.PaintsBackdrop = false;
        }
    }

    protected override void Draw(Painter painter)
    {
        var area = new Rect(0, 0, Width, Height);
        if (picture.Texture is { } below) painter.Draw(below, area, Color.White);
        painter.Veil(area, Color, Bottom ?? Color);
    }

    protected override void OnDestroy()
    {
        UiRoot.Current.Backdrops.Remove(this);
        picture.Dispose();
        base.OnDestroy();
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
