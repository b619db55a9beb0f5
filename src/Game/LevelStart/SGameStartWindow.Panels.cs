/*
 * Drives the streak, race and event panels of the start window. CreatePanels builds the bubble and
 * wires the buttons, and has to run before RefreshPanels, which draws streak and race and closes
 * the bubble. The race and the event strip are both looked up in SLevelSettlement.Events at each
 * refresh, so a panel disappears once its source is gone.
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

    private SUIPopupBuff popupBuff = null!;

    private SUIGoWinInfo Streak => View.m_go_win_info;

    private static ILevelRace? Race => SLevelSettlement.Events.OfType<ILevelRace>().FirstOrDefault(static race => race.IsThere);

    private void CreatePanels()
    {
        popupBuff = SUIPopupBuff.CreateInstance()!;
        popupBuff.Visible = false;
        popupBuff.SetPosition(View.m_btn_buff.X, View.m_btn_buff.Y + View.m_btn_buff.Height + 10);
        View.Add(popupBuff);
        View.m_btn_buff.Command = new UiCommand(OnBuff, gate);
        View.m_go_racing.m_btn_start.Command = new UiCommand(JoinRace, gate);
    }

    private void RefreshPanels()
    {
        RefreshWinView().Forget();
        RefreshRacing();
        popupBuff.Visible = false;
    }

    private async Task RefreshWinView()
    {
        var unlock = SUIGoWinInfo.UnlockLv;
        // The opening is played just at the unlock level and only until the guide has been seen.
        // With unlock level 10, level 10 is first drawn locked and, after OpenDelay, open; level
        // 11 is drawn open at once.
        var opens = level.ShowId == unlock && !SClientCfg.Inst.IsGuided(EGuideType.StartTip);
        Streak.Refresh(level.ShowId >= unlock && !opens);
        if (!opens) return;
        // The mask stays up while the opening plays and comes off before the guide is shown.
        View.m_btnMask.Visible = true;
        Streak.m_open.Play().Forget();
        await Delay(OpenDelay);
        View.m_btnMask.Visible = false;
        Streak.Refresh(true);
        ShowGuide(EGuideType.StartTip);
    }

    private void RefreshRacing()
    {
        var race = Race;
        View.m_isracing.Set(race != null);
        if (race == null) return;
        View.m_go_racing.m_state.Set(race.Racers.Count > 0);
        var panel = View.m_go_racing;
        SUIGoRacingItem[] rows = [panel.m_go_racing_item_1, panel.m_go_racing_item_2, panel.m_go_racing_item_3, panel.m_go_racing_item_4, panel.m_go_racing_item_5];
        // Lanes index the five rows, so they have to lie between 0 and 4.
        foreach (var (lane, racer, rank) in SRaceGrid.Place(race.Racers))
        {
            rows[lane].m_isself.Set(racer.IsSelf);
            rows[lane].m_text_name.Text = racer.IsSelf ? Texts.GetText("racingshow.you") : racer.Name;
            rows[lane].m_text_ranking.Text = $"{rank}/5";
        }
    }

    private async Task JoinRace()
    {
        // A join that fails leaves the window as it is.
        if (!await SContest.JoinRace()) return;
        RefreshRacing();
        Hide();
        Flow.uiRacingShow.Show();
    }

    /// <summary>
    /// Fills up to three slots. The sort is stable, so ended events lead and the order of the table
    /// holds within each group. With egg, streak and stars running and the tower ended, the strip
    /// shows tower, egg, streak and drops the stars.
    /// </summary>
    private void RefreshEvent()
    {
        // What has ended wants to be claimed: it comes first.
        var shown = events.Select(static row => (row.Look, Event: SLevelSettlement.Events.FirstOrDefault(one => one.EventId == row.Event)?.Progress))
            .Where(static row => row.Event != null).OrderBy(static row => row.Event!.TimeLeft > 0).Take(EventSlots).ToArray();
        View.m_isevent.Set(shown.Length > 0);
        if (shown.Length == 0) return;
        var strip = View.m_go_event;
        // Pages count from 0: three events select page 2.
        strip.m_showcount.SelectedIndex = shown.Length - 1;
        SUIGoEventItem[] slots = [strip.m_go_event_item_1, strip.m_go_event_item_2, strip.m_go_event_item_3];
        for (var i = 0; i < shown.Length; i++)
        {
            var (look, progress) = shown[i];
            // The look doubles as the page name, except that the egg turns into a trophy when
            // CollectedKind is 0.
            slots[i].m_state.SelectedPage = look == "egg" && SPlayerFeatures.CollectedKind == 0 ? "trophy" : look;
            slots[i].m_isfinish.Set(progress!.Claimable > 0);
            slots[i].m_text_count.Text = $"{progress.Claimable}";
            slots[i].m_text_time.Text = progress.TimeLeft < 1 ? Texts.GetText("event.finish") : SViewCtl.GetFormatBuffTime(progress.TimeLeft);
            slots[i].m_img_value.FillAmount = progress.Fill;
        }
    }
}
