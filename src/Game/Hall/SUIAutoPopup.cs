namespace tern.Game;

/// <summary>Tells what a chest or a pack holds, for as long as the player does not touch something else.</summary>
public partial class SUIAutoPopup
{
    private const int PerLine = 3;
    private const float Cell = 110;
    private const float Edge = 20;

    private PopupTip? popup;

    public IReadOnlyList<SReward> Rewards { get; private set; } = [];

    private static SUIAutoPopup? Opened => UiRoot.Current.Child(nameof(SUIAutoPopup)) as SUIAutoPopup;

    /// <summary>Opens the bubble; its arrow points at that place of the screen, from below.</summary>
    public static void Show(IReadOnlyList<SReward> aRewards, float aX, float aY)
    {
        var popup = Opened ?? Make();
        popup.Fill(aRewards);
        popup.SetPosition(Math.Clamp(aX - popup.Width / 2, 0, UiRoot.Current.Width - popup.Width), Math.Min(aY, UiRoot.Current.Height - popup.Height));
        popup.m_arrow.X = Math.Clamp(aX - popup.X - popup.m_arrow.Width / 2, Edge, popup.Width - popup.m_arrow.Width - Edge);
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
        SetSize(m_bubble.Width, m_bubble.Height + m_bubble.Y);
        m_rectShower.SetSize(m_bubble.Width, m_bubble.Height);
        m_listReward.SetSize(width, lines * Cell);
        m_listReward.PerLine = Math.Min(rewards.Count, PerLine);
        m_listReward.ItemCount = rewards.Count;
    }
}
