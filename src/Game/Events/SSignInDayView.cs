namespace tern.Game;

/// <summary>One day of the daily gifts. The last one of the week looks different and shows all that it holds.</summary>
internal sealed class SSignInDayView(UiButton aNode)
{
    public UiButton Node { get; } = aNode;

    public int DayIndex { get; private set; }

    private static SSignInEvent Gifts => SSignInEvent.Inst;

    public void SetData(int aDayIndex)
    {
        DayIndex = aDayIndex;
        Node.Visible = Gifts.GetDay(aDayIndex) != null;
        if (Gifts.GetDay(aDayIndex) is not { } day) return;
        var due = Gifts.CurrentDayIndex;
        var state = aDayIndex < due || day.Received ? "done" : aDayIndex == due ? "due" : aDayIndex == due + 1 ? "next" : "later";
        Node.Controller("state").SelectedPage = state;
        Node.Part<UiText>("textDay").Text = SLocalization.Inst.GetFormattedText("signin.day", aDayIndex + 1);
        Node.ClipSet!.Play(state == "due" ? "Due" : "Rest").Forget();
        var rewards = day.RewardPackage.Rewards;
        if (Node is SUISignInBigDay big)
        {
            big.m_rewards.ItemRenderer = (index, item) => ((SUIRewardShower)item).Fill(rewards[index]);
            big.m_rewards.ItemCount = Math.Min(rewards.Count, big.m_rewards.PerLine);
        }
        else if (rewards.Count > 0) ((SUISignInDay)Node).m_today.View.SetItemData(rewards[0]);
    }

    /// <summary>The gift leaps out, and a tick is stamped in its place.</summary>
    public Task PlayClaim() => Node.ClipSet!.Play("Claim");

    public void ShowRewards()
    {
        if (Gifts.GetDay(DayIndex) is { Received: false } day) SUIAutoPopup.Show(day.RewardPackage.Rewards, Node);
    }
}
