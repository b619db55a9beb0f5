namespace tern.Game;

/// <summary>Offers to double for a while what is won, for an ad.</summary>
public sealed class SADView : SScreen<SUIAdBuff>
{
    private static int Seconds => SAdBuffEvent.Inst.Config?.BuffDuration ?? 0;

    protected internal override void OnCreate()
    {
        var gate = new UiGate();
        UI.m_buttonAD.Command = new UiCommand(OnAD, gate);
        UI.m_buttonClose.Command = new UiCommand(Root.Hide, gate);
    }

    protected internal override void OnShow()
    {
        UI.m_textInfo.Text = SLocalization.Inst.GetFormattedText("ad.info", Seconds / STime.SEC_PER_MIN);
        UI.m_show.Play().Forget();
    }

    private async Task OnAD()
    {
        var flow = SViewCtl.Inst;
        if (!await flow.WatchAdBuff()) return;
        flow.addGainItem(new SRewardBuff(EBuffId.AdSettleX2, Seconds), UI.m_imageReward.ScreenCenter, true);
        flow.HallView.Refresh();
        Root.Hide();
    }
}
