namespace tern.Game;

/// <summary>The piggy bank under the last step. Only premium passes have one; it opens when the pass is over.</summary>
internal sealed class SPassEventFinishItemView
{
    private readonly SUIPassEventFinishItem ui;

    public SPassEventFinishItemView(SUIPassEventFinishItem aUi)
    {
        ui = aUi;
        ui.m_buttonBuy.Command = new UiCommand(SPassEventPurchaseView.Open);
        ui.m_buttonClaim.Command = new UiCommand(OnClaim);
    }

    public SUIPassEventFinishItem Node => ui;

    public void SetData(SPassEventInstance pass)
    {
        ui.m_state.SelectedPage = !pass.Premium ? SUIPassEventFinishItem.state_locked : pass.IsEnded ? SUIPassEventFinishItem.state_ended : SUIPassEventFinishItem.state_running;
        ui.m_buttonClaim.Visible = pass.HasCoins;
        ui.m_slider.Max = pass.Config.CoinRounds;
        ui.m_slider.Value = pass.CoinRoundProgress;
        ui.m_textCoin.Text = $"{pass.Coins}";
    }

    private static async Task OnClaim()
    {
        // What was not taken would be lost with the pass.
        var flow = SViewCtl.Inst;
        if (SPassEvent.Inst.Instance is not { HasCoins: true } pass || flow.PassEventView.ShowWaiting() || !flow.PassEventSettle()) return;
        flow.PassEventJoin().Forget();
        flow.uiPassEvent.Hide();
        await SPurchaseClaimView.Open(new SRewardPackage([new SRewardCoin(pass.Coins)]));
    }
}
