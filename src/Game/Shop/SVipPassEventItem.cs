namespace tern.Game;

/// <summary>One day of the VIP pass with its gift.</summary>
internal sealed class SVipPassEventItem
{
    private readonly SUIVipPassEventItem ui = SUIVipPassEventItem.CreateInstance()!;
    private readonly int dayIndex;

    /// <param name="aDayIndex">From 0.</param>
    public SVipPassEventItem(int aDayIndex)
    {
        dayIndex = aDayIndex;
        ui.m_textDay.Text = $"{aDayIndex + 1}";
        ui.m_buttonGain.Command = new UiCommand(OnButtonGainClick);
    }

    public UiComponent Node => ui;

    private static SVipPassEvent Pass => SVipPassEvent.Inst;

    private SVipPassDay Day => Pass.GetDay(dayIndex)!;

    /// <summary>Shows the day as the pass has it.</summary>
    public void SetDayData()
    {
        if (Day.RewardPackage.Rewards.FirstOrDefault() is { } first) ui.m_goRewardItem.View.SetVipData(first);
        ui.m_state.SelectedPage = Day.Received ? SUIVipPassEventItem.state_claimed : Pass.IsActivated() && Pass.CurrentDayIndex() >= dayIndex ? SUIVipPassEventItem.state_now : SUIVipPassEventItem.state_later;
    }

    private async Task OnButtonGainClick()
    {
        var isClaimed = SViewCtl.Inst.ClaimVipPassEventRewards(Day.DayKey);
        SetDayData();
        if (!isClaimed) return;
        SViewCtl.Inst.RefreshOffers();
        await ui.ClipSet!.Play("tick");
        await SPurchaseClaimWindow.Open(Day.RewardPackage);
    }
}
