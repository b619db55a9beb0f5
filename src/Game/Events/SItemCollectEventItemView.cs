namespace tern.Game;

/// <summary>A reward of the treasure hunt, to be taken once enough was found.</summary>
internal sealed class SItemCollectEventItemView
{
    private readonly SUIItemCollectEventItem ui = SUIItemCollectEventItem.CreateInstance()!;
    private SItemCollectMission? missionData;
    private int itemIndex;

    public SItemCollectEventItemView() => ui.m_buttonGain.Command = new UiCommand(OnGain);

    public UiNode Node => ui;

    /// <param name="aData">The reward.</param>
    /// <param name="aIsNow">It is the next to be reached.</param>
    /// <param name="aIndex">Its number from 0.</param>
    public void SetData(SItemCollectMission aData, bool aIsNow, int aIndex)
    {
        (missionData, itemIndex) = (aData, aIndex);
        ui.m_textIndex.Text = $"{aIndex + 1}";
        if (aData.RewardPackage.Rewards.FirstOrDefault() is { } reward)
        {
            ui.m_imageIcon.Picture = SViewCtl.GetImagePath(reward);
            ui.m_textCount.Text = SAmount.Of(reward);
        }
        ui.m_now.Set(aIsNow);
        ShowState();
    }

    private void ShowState() => ui.m_state.SelectedPage =
        missionData!.Received ? SUIItemCollectEventItem.state_done : SItemCollectEvent.Inst.ItemCount < missionData.ItemCount ? SUIItemCollectEventItem.state_locked : SUIItemCollectEventItem.state_reached;

    private async Task OnGain()
    {
        if (missionData is not { Received: false } mission) return;
        if (!SItemCollectEvent.Inst.Claim(itemIndex))
        {
            SViewCtl.Inst.addTip(SLocalization.Inst.GetText("tip.failed"));
            return;
        }
        ShowState();
        SViewCtl.Inst.HallView.Refresh();
        await SViewCtl.Inst.GainPackage(mission.RewardPackage, [ui.m_imageIcon.ScreenCenter]);
    }
}
