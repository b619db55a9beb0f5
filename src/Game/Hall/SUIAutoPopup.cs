using System.Numerics;

namespace tern.Game;

/// <summary>Tells what a chest or a pack holds, for as long as the player does not touch something else.</summary>
public partial class SUIAutoPopup
{
    private const int PerLine = 3;
    private const float Cell = 110;
    private const float Edge = 20;

    /// <summary>How far the arrow stands out.</summary>
    private const float Tip = 35;

    private PopupTip? popup;

    public IReadOnlyList<SReward> Rewards { get; private set; } = [];

    private static SUIAutoPopup? Opened => UiRoot.Current.Child(nameof(SUIAutoPopup)) as SUIAutoPopup;

    /// <summary>Opens the bubble for the button that was pressed: under it, or over it where there is no room below.</summary>
    public static void Show(IReadOnlyList<SReward> aRewards, UiNode aButton)
    {
        var head = aButton.ToScreen(new Vector2(aButton.Width / 2, 0));
        Show(aRewards, head, aButton.ToScreen(aButton.Size).Y);
    }

    /// <summary>Opens the bubble; its arrow points at that place of the screen.</summary>
    public static void Show(IReadOnlyList<SReward> aRewards, float aX, float aY) => Show(aRewards, new Vector2(aX, aY), aY);

    private static void Show(IReadOnlyList<SReward> aRewards, Vector2 aHead, float aFoot)
    {
        var popup = Opened ?? Make();
        popup.Fill(aRewards);
        var hangs = aFoot + popup.Height <= UiRoot.Current.Height;
        popup.SetPosition(Math.Clamp(aHead.X - popup.Width / 2, 0, UiRoot.Current.Width - popup.Width), hangs ? aFoot : aHead.Y - popup.Height);
        popup.Turn(hangs);
        popup.m_arrow.X = Math.Clamp(aHead.X - popup.X - popup.m_arrow.Width / 2, Edge, popup.Width - popup.m_arrow.Width - Edge);
        popup.popup!.OpenPopup();
    }

    private static SUIAutoPopup Make()
    {
        var made = CreateInstance()!;
        made.Name = nameof(SUIAutoPopup);
        made.popup = new PopupTip(made);
        made.m_listReward.ItemRenderer = (index, item) => ((SUIRewardShower)item).Fill(made.Rewards[index]);
        UiRoot.Current.AddOnTop(made);
        return made;
    }

    private void Fill(IReadOnlyList<SReward> rewards)
    {
        Rewards = rewards;
        var lines = (rewards.Count + PerLine - 1) / PerLine;
        var width = Math.Min(rewards.Count, PerLine) * Cell;
        m_bubble.SetSize(width + 2 * Edge, lines * Cell + 3 * Edge);
        SetSize(m_bubble.Width, m_bubble.Height + Tip);
        m_rectShower.SetSize(m_bubble.Width, m_bubble.Height);
        m_listReward.SetSize(width, lines * Cell);
        m_listReward.PerLine = Math.Min(rewards.Count, PerLine);
        m_listReward.ItemCount = rewards.Count;
    }

    /// <summary>Puts the arrow to the upper edge of a bubble that hangs, and to the lower one of one that stands.</summary>
    private void Turn(bool hangs)
    {
        m_bubble.Y = hangs ? Tip : 0;
        m_arrow.Y = hangs ? -Tip : m_bubble.Height + Tip - m_arrow.Height;
        m_arrow.Rotation = hangs ? 0 : 180;
        // It grows out of what it points at.
        m_bubble.Pivot = new Vector2(0.5f, hangs ? -Tip / m_bubble.Height : 1 + Tip / m_bubble.Height);
    }
}
