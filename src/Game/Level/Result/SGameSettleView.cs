namespace tern.Game;

/// <summary>After a lost level: the same level again, with a booster or two, or back to the hall.</summary>
public sealed class SGameSettleView : SScreen<SUILevelRetry>
{
    private SBoosterButton cardChange = null!;
    private SBoosterButton timeAdd = null!;
    private int playLv;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>The player has bought a booster here: it comes along.</summary>
    public void SetItemSelectState(EItemId aItemId)
    {
        Refresh();
        (aItemId == EItemId.InitCardChange ? cardChange : timeAdd).Selected = true;
    }

    protected internal override void OnCreate()
    {
        cardChange = new SBoosterButton(UI.m_toggleItemHammer, SBoosterSlot.CardChange, Buy);
        timeAdd = new SBoosterButton(UI.m_toggleItemTime, SBoosterSlot.TimeAdd, Buy);
        var gate = new UiGate();
        // Whoever leaves a level presses where they come up, and another try puts another life at stake.
        UI.m_buttonBegin.Command = new UiCommand(() => GameBegin(false), gate) { MustBeRead = true };
        UI.m_buttonAdBegin.Command = new UiCommand(OnAdBegin, gate) { MustBeRead = true };
        UI.m_buttonClose.Command = new UiCommand(Close, gate);
    }

    protected internal override void OnShow()
    {
        var level = SGame.Inst.PlayLevel!;
        playLv = level.ShowId;
        UI.m_ad.Set(SPlayer.Inst.CheckDailyGameStartConditions());
        UI.m_life.Set(level.IsBuffEnable(EBuffId.LifeLimitless));
        UI.m_show.Play().Forget();
    }

    protected override void OnSecond() => Refresh();

    private void Buy(EItemId item) => SItemBuyView.Open(item, SetItemSelectState);

    private static void Close()
    {
        Flow.AddGainReward();
        Flow.CloseGame();
    }

    private void Refresh()
    {
        cardChange.Refresh(playLv, true);
        timeAdd.Refresh(playLv, true);
        UI.m_textSelect.Visible = cardChange.IsOpen || timeAdd.IsOpen;
        UI.m_textLives.Text = SPlayer.Inst.IsBuffActivate(EBuffId.LifeLimitless) ? "∞"
            : SLocalization.Inst.GetFormattedText("gamesettle.left", SPlayer.Inst.Life);
    }

    private async Task OnAdBegin()
    {
        if (!SLevelEntry.CheckLife()) return;
        if ((await Flow.ShowRewardedAd("adLevelRestart")).Code == EShowRewardedAdCode.ReceivedReward) await GameBegin(true);
    }

    private async Task GameBegin(bool aAd)
    {
        if (!SLevelEntry.CheckLife()) return;
        Root.Hide();
        await SLevelEntry.Reopen(new SLevelBaggage(cardChange.Selected, timeAdd.Selected, aAd));
    }
}
