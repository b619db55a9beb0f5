using System.Numerics;

namespace tern.Game;

public partial class SUIGuide
{
    private const float FrameEdge = 34;
    private const float FrameLine = 22;
    private const float TipAway = 40;
    private const float TipWithButton = 356;
    private const float TipAlone = 210;

    /// <summary>From the tip of its finger down.</summary>
    private const float HandHeight = 160;

    /// <summary>Darkens everything but an area, which also stays free for touches; without one all of it.</summary>
    public void Spotlight(Rect? aArea)
    {
        // The frame around it must not leave the screen.
        var area = aArea?.Intersect(new Rect(FrameLine, FrameLine, Width - 2 * FrameLine, Height - 2 * FrameLine)) ?? default;
        Put(m_above, 0, 0, Width, area.Y);
        Put(m_below, 0, area.Y + area.Height, Width, Height - area.Y - area.Height);
        Put(m_left, 0, area.Y, area.X, area.Height);
        Put(m_right, area.X + area.Width, area.Y, Width - area.X - area.Width, area.Height);
        // The light has round corners, as what it falls on has.
        Put(m_corners, area.X, area.Y, area.Width, area.Height);
        Put(m_frame, area.X - FrameEdge, area.Y - FrameEdge, area.Width + 2 * FrameEdge, area.Height + 2 * FrameEdge);
        m_frame.Visible = m_corners.Visible = aArea != null;
        m_shade.Visible = true;
    }

    /// <summary>Explains something beside an area, on the side where there is room.</summary>
    public void ShowTip(string aText, Rect? aArea, bool aCanGoBack, string aIcon = "")
    {
        m_ends.Set(aCanGoBack);
        m_textTip.Text = aText;
        m_iconTip.Picture = aIcon;
        m_iconTip.Visible = aIcon.Length > 0;
        var icon = aIcon.Length > 0 ? m_iconTip.Height : 0;
        m_tip.Height = (aCanGoBack ? TipWithButton : TipAlone) + icon;
        m_textTip.Y = 10 + icon;
        m_buttonBack.Y = m_textTip.Y + m_textTip.Height;
        m_tip.Y = aArea is not { } area ? (Height - m_tip.Height) / 2
            : area.Y + area.Height / 2 > Height / 2 ? area.Y - m_tip.Height - TipAway - FrameEdge
            : area.Y + area.Height + TipAway + FrameEdge;
        m_tip.Visible = true;
    }

    /// <summary>One round: the hand takes something here and carries it there.</summary>
    public Task CarryHand(Vector2 aFrom, Vector2 aTo)
    {
        const float Wait = 0.6f;
        const float Way = 1.2f;
        m_goFristHand.SetPosition(aFrom.X, aFrom.Y);
        m_goFristHand.Visible = true;
        Tweens.Kill(m_goHand);
        m_goHand.SetPosition(0, 0);
        ClipSet?.Play("Move").Forget();
        return Carry();

        async Task Carry() => await Tweens.Value(m_goHand, 0, 1, Way,
            (hand, part) => hand.SetPosition((aTo.X - aFrom.X) * part, (aTo.Y - aFrom.Y) * part), Ease.InOutSine).Delay(Wait);
    }

    /// <summary>The hand taps a place, again and again. At the lower edge it taps a little higher, to be seen whole.</summary>
    public void TapHand(Vector2 aAt)
    {
        Tweens.Kill(m_goHand);
        m_goHand.SetPosition(0, 0);
        m_goFristHand.SetPosition(aAt.X, Math.Min(aAt.Y, Height - HandHeight));
        m_goFristHand.Visible = true;
        ClipSet?.Play("m_show").Forget();
    }

    public void HideHand()
    {
        m_goFristHand.Visible = false;
        ClipSet?["animatorHand"].Stop();
    }

    private static void Put(UiNode node, float x, float y, float width, float height)
    {
        node.SetPosition(x, y);
        node.SetSize(Math.Max(width, 0), Math.Max(height, 0));
    }
}
