namespace tern.Game;

/// <summary>Lives: how many are left, when the next one comes, and all missing ones at once for coins.</summary>
public sealed class SLifeSupplementView : SScreen<SUILifeSupplement>
{
    private readonly UiGate gate = new();

    private static SPlayer Player => SPlayer.Inst;

    private static int Missing => Math.Max(Player.TotalLifeMax - Player.Life, 0);

    /// <summary>A union sends lives. Who cannot join one yet hears from when on.</summary>
    private static string Advice => SUnionView.Row.IsUnlocked ? SLocalization.Inst.GetText("lifesupplement.info")
        : SLocalization.Inst.GetFormattedText("lifesupplement.locked", SUnionView.Row.Conditions()[0].Value);

    protected internal override void OnCreate()
    {
        UI.m_buttonBuy.Command = new UiCommand(OnBuy, gate) { MustBeRead = true };
        UI.m_buttonFree.Command = new UiCommand(OnFree, gate);
        UI.m_buttonClose.Command = new UiCommand(Root.Hide, gate);
        UI.m_textButtonFree.SetKey("lifesupplement.btn.free");
    }

    protected internal override void OnShow()
    {
        UI.m_textDesc.Text = Player.Union != null ? "" : Advice;
        UI.m_filling.ClipSet!.Play("heart").Forget();
        UI.m_show.Play().Forget();
    }

    protected internal override void OnHide() => UI.m_filling.ClipSet![null].Stop();

    protected override void OnSecond() => Refresh();

    private void Refresh()
    {
        var limitless = Player.IsBuffActivate(EBuffId.LifeLimitless);
        UI.m_textLife.Text = limitless ? "∞" : $"{Player.Life}";
        UI.m_textTime.Text = !limitless && Missing == 0 ? SLocalization.Inst.GetText("lifesupplement.max") : SHallTopView.GetLifeStatus();
        // What has just been bought stays on the button until the window has gone.
        UI.m_buttonBuy.Visible = Missing > 0 || gate.IsBusy;
        if (Missing == 0) return;
        UI.m_textBuyTitle.Text = SLocalization.Inst.GetFormattedText("lifesupplement.heart", Missing);
        UI.m_textBuyCoin.Text = $"{Missing * SAccountCommands.PriceOfLife}";
    }

    private async Task OnBuy()
    {
        var (count, price) = (Missing, Missing * SAccountCommands.PriceOfLife);
        if (Player.Coins < price)
        {
            Root.Hide();
            SViewCtl.Inst.uiShopShow.Show();
            return;
        }
        if (count > 0 && SCommandService.Inst.CmdAccountBuyLife(count))
        {
            Refresh();
            var bar = SViewCtl.Inst.HallTopView;
            bar.PlayLifeEffect(count);
            bar.PlayCoinsEffect(-price);
            await UI.m_filling.ClipSet!.Play("Fill");
        }
        Root.Hide();
    }

    private void OnFree()
    {
        Root.Hide();
        var flow = SViewCtl.Inst;
        if (Player.Union != null) flow.uiClaimFreeLife.Show();
        else flow.addTip(Advice);
    }
}
