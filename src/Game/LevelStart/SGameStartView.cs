/*
 * Lets the player choose boosters and enter the next level, at once or after a rewarded ad.
 * OnCreate wires the buttons; OnShow then fetches the level, which the booster refreshes and Begin
 * read, so it has to come before them. Both ways in end in Begin, which checks for a life, hides
 * the view and hands the selected boosters to SLevelEntry.
 */
using System.Globalization;

namespace tern.Game;

/// <summary>A short form of <see cref="SGameStartWindow"/>: the next level, its boosters and the way in.</summary>
public sealed class SGameStartView : SScreen<SUILevelStart>
{
    private SBoosterButton cardChange = null!;
    private SBoosterButton timeAdd = null!;
    private SPlayLevel level = null!;

    private static SViewCtl Flow => SViewCtl.Inst;

    protected internal override void OnCreate()
    {
        var gate = new UiGate();
        cardChange = new SBoosterButton(UI.m_toggleItemHammer, SBoosterSlot.CardChange, Buy);
        timeAdd = new SBoosterButton(UI.m_toggleItemTime, SBoosterSlot.TimeAdd, Buy);
        UI.m_buttonBegin.Command = new UiCommand(() => Begin(false), gate);
        UI.m_buttonAdBegin.Command = new UiCommand(BeginAfterAd, gate);
        UI.m_buttonClose.Command = new UiCommand(Close, gate);
        UI.m_goWinInfo.m_btn_info.Click += static () => SGameWinHelpWindow.Open().Forget();
        UI.m_inputLv.Accepts = char.IsAsciiDigit;
    }

    protected internal override void OnShow()
    {
        Flow.ClearHallWinReward();
        level = SPlayer.Inst.GetNextLevel();
        SGameStartWindow.RefreshTitle(UI.m_goTitleHard, level);
        // UnlockLv is 0 when no condition is configured; the streak is then open from the start.
        UI.m_goWinInfo.Refresh(level.ShowId >= SUIGoWinInfo.UnlockLv);
        UI.m_ad.Set(SPlayer.Inst.CheckDailyGameStartConditions());
        UI.m_tester.Visible = STester.Inst.EnableTester;
        UI.m_inputLv.Text = "";
        RefreshItems();
        UI.m_show.Play().Forget();
    }

    /// <summary>
    /// Refresh starts the LightGlow clip when there are wins; it must not play on behind a hidden
    /// view.
    /// </summary>
    protected internal override void OnHide() => UI.m_goWinInfo.ClipSet![null].Stop();

    protected override void OnSecond() => RefreshItems();

    private void RefreshItems()
    {
        // Nobody is guided here: a new booster is taken like any other.
        cardChange.Refresh(level.ShowId, true);
        timeAdd.Refresh(level.ShowId, true);
    }

    /// <summary>What is bought from here comes along.</summary>
    private void Buy(EItemId aItemId) => SItemBuyView.Open(aItemId, item =>
    {
        RefreshItems();
        (item == EItemId.InitCardChange ? cardChange : timeAdd).Selected = true;
    });

    private async Task BeginAfterAd()
    {
        // Asked before the ad, so that nobody watches one and then cannot start. Begin asks again.
        if (!SLevelEntry.CheckLife()) return;
        if ((await Flow.ShowRewardedAd("adLevelStart")).Code == EShowRewardedAdCode.ReceivedReward) await Begin(true);
    }

    private async Task Begin(bool aAd)
    {
        // Without a life the view stays under the offer of new ones.
        if (!SLevelEntry.CheckLife()) return;
        Flow.CheckItemCollect();
        // Testers can type a level. An empty field or a number too large for an int fails to
        // parse, and 0 is refused, so the level from OnShow stays. After SetLv that one is out of
        // date and is fetched anew.
        if (STester.Inst.EnableTester && int.TryParse(UI.m_inputLv.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var lv) && lv > 0)
        {
            SPlayer.Inst.SetLv(lv);
            level = SPlayer.Inst.GetNextLevel();
        }
        Root.Hide();
        if (await SLevelEntry.Open(level, new SLevelBaggage(cardChange.Selected, timeAdd.Selected, aAd))) SBgmSound.Inst.Play(SLevelEntry.TrackOf(level));
    }

    private void Close()
    {
        Root.Hide();
        SGameStartWindow.ReturnToHall();
    }
}
