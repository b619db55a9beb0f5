/*
 * Fills the panels around the level: win streak, race, buffs and running events. CreatePanels runs
 * once with the window and RefreshPanels before each show, after the level is set. The buff button
 * and the event strip are brought up to date by OnSecond instead.
 */
namespace tern.Game;

// What the next level can win and what goes on around it. A panel hides itself while there is nothing behind it.
public sealed partial class SGameStartWindow
{
    private const int OpenDelay = 2000;
    private const int EventSlots = 3;

    /// <summary>The events of the strip, in their order.</summary>
    private static readonly (EEventId Event, string Look)[] events =
    [
        (EEventId.LocalItemCollect, "egg"), (EEventId.OnlineWinStreakRanking, "streak"), (EEventId.OnlineStarRanking, "stars"), (EEventId.OnlineLevelTime, "tower"),
    ];

    private SBuffButton buff = null!;
    private SRacePanel race = null!;

    private SUIGoWinInfo Streak => View.m_go_win_info;

    private void CreatePanels()
    {
        buff = new SBuffButton(View.m_btn_buff, View.m_isbuff, gate);
        race = new SRacePanel(View.m_go_racing, View.m_isracing, Hide);
    }

    private void RefreshPanels()
    {
        // Not awaited: the unlocking of the streak plays on while the window comes up.
        RefreshWinView().Forget();
        race.RefreshRacing();
        buff.ClosePopup();
    }

    private async Task RefreshWinView()
    {
        var unlock = SUIGoWinInfo.UnlockLv;
        // True only on the unlocking level and until the tip has been shown, as ShowGuide saves
        // it. The panel then starts out locked and opens before the player's eyes.
        var opens = level.ShowId == unlock && !SClientCfg.Inst.IsGuided(EGuideType.StartTip);
        Streak.Refresh(level.ShowId >= unlock && !opens);
        if (!opens) return;
        View.m_btnMask.Visible = true;
        try
        {
            Streak.m_open.Play().Forget();
            await Delay(OpenDelay);
        }
        finally
        {
            // In a finally, so the mask does not stay over the window when the wait is broken off.
            View.m_btnMask.Visible = false;
        }
        Streak.Refresh(true);
        ShowGuide(EGuideType.StartTip);
    }

    /// <summary>
    /// False sorts before true, and equal rows keep the order of the table. If egg, stars and tower
    /// still run and streak has ended, the strip shows streak, egg, stars, and tower drops out.
    /// </summary>
    private void RefreshEvent()
    {
        // What has ended wants to be claimed: it comes first.
        var shown = events.Select(static row => (row.Look, Event: SLevelSettlement.Events.FirstOrDefault(one => one.EventId == row.Event)?.Progress))
            .Where(static row => row.Event != null).OrderBy(static row => row.Event!.TimeLeft > 0).Take(EventSlots).ToArray();
        View.m_isevent.Set(shown.Length > 0);
        if (shown.Length == 0) return;
        var strip = View.m_go_event;
        // Page 0 holds one event, page 2 holds three; the empty case has returned above.
        strip.m_showcount.SelectedIndex = shown.Length - 1;
        SUIGoEventItem[] slots = [strip.m_go_event_item_1, strip.m_go_event_item_2, strip.m_go_event_item_3];
        for (var i = 0; i < shown.Length; i++) RefreshItemEvent(slots[i], shown[i].Look, shown[i].Event!);
    }

    private static void RefreshItemEvent(SUIGoEventItem slot, string look, SEventProgress progress)
    {
        slot.m_state.SelectedPage = look == "egg" && SPlayerFeatures.CollectedKind == 0 ? SUIGoEventItem.state_trophy : look;
        slot.m_isfinish.Set(progress.Claimable > 0);
        slot.m_text_count.Text = $"{progress.Claimable}";
        slot.m_text_time.Text = SViewCtl.GetFormatTimeLeft(progress.TimeLeft);
        slot.m_img_value.FillAmount = progress.Fill;
    }
}
