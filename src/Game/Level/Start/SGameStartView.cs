/*
 * Lets the player pick boosters for the next level and enter it, for free or after an ad. OnShow
 * fetches the level first, since the title, boosters, panels and guides all read it, and starts
 * ComeUp without waiting for it. OnSecond keeps the booster and buff times current. Both begin
 * buttons end in GameBegin, which hides the view and hands the chosen boosters to SLevelEntry.
 * Titles, due guides, music and the way back are shared with SGameStartWindow.
 */
using System.Globalization;

namespace tern.Game;

/// <summary>A short form of <see cref="SGameStartWindow"/>: the next level, its boosters and the way in.</summary>
public sealed partial class SGameStartView : SScreen<SUILevelStart>
{
    private readonly UiGate gate = new();
    private SBoosterButton cardChange = null!;
    private SBoosterButton timeAdd = null!;
    private SBuffButton buff = null!;
    private SRacePanel race = null!;
    private SPlayLevel level = null!;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>The player has bought a booster from here: it comes along.</summary>
    public void SetItemSelectState(EItemId aItemId)
    {
        // The purchase can report back after the view has gone; then there is nothing to select.
        if (!Root.Active) return;
        // Comes before the selection, because the setter draws the button from the state that the
        // last refresh stored.
        RefreshItems();
        (aItemId == EItemId.InitCardChange ? cardChange : timeAdd).Selected = true;
    }

    protected internal override void OnCreate()
    {
        cardChange = new SBoosterButton(UI.m_toggleItemHammer, SBoosterSlot.CardChange, Buy);
        timeAdd = new SBoosterButton(UI.m_toggleItemTime, SBoosterSlot.TimeAdd, Buy);
        buff = new SBuffButton(UI.m_buttonBuff, UI.m_buff, gate);
        race = new SRacePanel(UI.m_goRacing, UI.m_racing, Root.Hide);
        UI.m_buttonBegin.Command = new UiCommand(() => GameBegin(false), gate);
        UI.m_buttonAdBegin.Command = new UiCommand(OnAdBegin, gate);
        UI.m_buttonClose.Command = new UiCommand(Close, gate);
        UI.m_goWinInfo.m_btn_info.Click += ShowHelp;
        UI.m_inputLv.Accepts = char.IsAsciiDigit;
    }

    protected internal override void OnShow()
    {
        Flow.ClearHallWinReward();
        level = SPlayer.Inst.GetNextLevel();
        SGameStartWindow.RefreshTitle(UI.m_goTitleHard, level);
        UI.m_goWinInfo.Refresh(level.ShowId >= SUIGoWinInfo.UnlockLv);
        UI.m_ad.Set(SPlayer.Inst.CheckDailyGameStartConditions());
        UI.m_tester.Visible = STester.Inst.EnableTester;
        UI.m_inputLv.Text = "";
        // Must run before ComeUp, which saves a guide as seen the moment it shows it. The flags
        // then keep their value for the whole show, so the refresh each second treats the booster
        // as it did at the start.
        ReadGuides();
        RefreshItems();
        race.RefreshRacing();
        buff.ClosePopup();
        buff.RefreshBuff();
        ComeUp().Forget();
    }

    protected internal override void OnHide() => UI.m_goWinInfo.ClipSet![null].Stop();

    protected override void OnSecond()
    {
        RefreshItems();
        buff.RefreshBuff();
    }

    private void RefreshItems()
    {
        cardChange.Refresh(level.ShowId, knowsCardChange);
        timeAdd.Refresh(level.ShowId, knowsTimeAdd);
    }

    private void Buy(EItemId aItemId) => SItemBuyView.Open(aItemId, SetItemSelectState);

    private async Task OnAdBegin()
    {
        // Asked before the ad, so that nobody watches one without being able to play. GameBegin
        // asks again afterwards.
        if (!SLevelEntry.CheckLife()) return;
        if ((await Flow.ShowRewardedAd("adLevelStart")).Code == EShowRewardedAdCode.ReceivedReward) await GameBegin(true);
    }

    private async Task GameBegin(bool aAd)
    {
        Flow.GuideView.CloseGuideView(EGuideType.StartButton);
        // Without a life the view stays under the offer of new ones.
        if (!SLevelEntry.CheckLife()) return;
        Flow.CheckItemCollect();
        // A tester can jump to a level. An empty field, 0 or a number too large for an int leaves
        // the level as it was.
        if (STester.Inst.EnableTester && int.TryParse(UI.m_inputLv.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var lv) && lv > 0)
        {
            SPlayer.Inst.SetLv(lv);
            level = SPlayer.Inst.GetNextLevel();
        }
        Root.Hide();
        // False means the level did not open and the player has been told, so no level music
        // starts.
        if (!await SLevelEntry.Open(level, new SLevelBaggage(cardChange.Selected, timeAdd.Selected, aAd))) return;
        SBgmSound.Inst.Play(level.ShowDifficulty > 0 ? EBgmSoundId.Hard : SGameStartWindow.TrackOf(level));
    }

    private void Close()
    {
        Root.Hide();
        SGameStartWindow.ReturnToHall();
    }

    private void ShowHelp()
    {
        Flow.GuideView.CloseGuideView(EGuideType.StartTip);
        Flow.uiGameWinHelp.Show();
    }
}
