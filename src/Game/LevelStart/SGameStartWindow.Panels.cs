namespace tern.Game;

// What the next level can win and what goes on around it. A panel hides itself while there is nothing behind it.
public sealed partial class SGameStartWindow
{
    private const int OpenDelay = 2000;
    private const int StreakLength = 3;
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
        UiText[] wins = [Streak.m_text_win_1, Streak.m_text_win_2, Streak.m_text_win_3];
        for (var i = 0; i < StreakLength; i++) wins[i].SetKey("gamestart.win", i + 1);
    }

    private void RefreshPanels()
    {
        RefreshWinView().Forget();
        RefreshRacing();
        popupBuff.Visible = false;
    }

    private async Task RefreshWinView()
    {
        var unlock = SGameConfig.Inst.WinStreakUnlockConditions is [var first, ..] ? first.Value : 0;
        Streak.m_text_lock.Text = Texts.GetFormattedText("unlocklevel1", unlock);
        var opens = level.ShowId == unlock && !SClientCfg.Inst.IsGuided(EGuideType.StartTip);
        Streak.m_islock.Set(level.ShowId >= unlock && !opens);
        ShowStreak();
        if (!opens) return;
        View.m_btnMask.Visible = true;
        Streak.m_open.Play().Forget();
        await Delay(OpenDelay);
        View.m_btnMask.Visible = false;
        Streak.m_islock.Set(true);
        ShowStreak();
        ShowGuide(EGuideType.StartTip);
    }

    private void ShowStreak()
    {
        var open = Streak.m_islock.SelectedIndex == 1;
        var wins = open ? Math.Clamp(SPlayer.Inst.WinStreak, 0, StreakLength) : 0;
        UiNode[] lights = [Streak.m_holder1, Streak.m_holder2, Streak.m_holder3];
        UiNode[] ticks = [Streak.m_img_win_1, Streak.m_img_win_2, Streak.m_img_win_3];
        UiNode[] clocks = [Streak.m_img_time_win_1, Streak.m_img_time_win_2, Streak.m_img_time_win_3];
        for (var i = 0; i < StreakLength; i++)
        {
            lights[i].Visible = i == wins - 1;
            ticks[i].Visible = i < wins;
            clocks[i].Alpha = i < wins ? 1 : 0.6f;
        }
        if (wins > 0) Streak.ClipSet!.Play("LightGlow").Forget();
        if (Streak.m_progress_win.Value < wins) Streak.m_progress_win.TweenValue(wins, 1);
        else Streak.m_progress_win.Value = wins;
    }

    private void RefreshRacing()
    {
        var race = Race;
        View.m_isracing.Set(race != null);
        if (race == null) return;
        View.m_go_racing.m_state.Set(race.Racers.Count > 0);
        var panel = View.m_go_racing;
        SUIGoRacingItem[] rows = [panel.m_go_racing_item_1, panel.m_go_racing_item_2, panel.m_go_racing_item_3, panel.m_go_racing_item_4, panel.m_go_racing_item_5];
        foreach (var (lane, racer, rank) in SRaceGrid.Place(race.Racers))
        {
            rows[lane].m_isself.Set(racer.IsSelf);
            rows[lane].m_text_name.Text = racer.IsSelf ? Texts.GetText("racingshow.you") : racer.Name;
            rows[lane].m_text_ranking.Text = $"{rank}/5";
        }
    }

    private async Task JoinRace()
    {
        if (!await SContest.JoinRace()) return;
        RefreshRacing();
        Hide();
        Flow.uiRacingShow.Show();
    }

    private void RefreshEvent()
    {
        // What has ended wants to be claimed: it comes first.
        var shown = events.Select(static row => (row.Look, Event: SLevelSettlement.Events.FirstOrDefault(one => one.EventId == row.Event)?.Progress))
            .Where(static row => row.Event != null).OrderBy(static row => row.Event!.TimeLeft > 0).Take(EventSlots).ToArray();
        View.m_isevent.Set(shown.Length > 0);
        if (shown.Length == 0) return;
        var strip = View.m_go_event;
        strip.m_showcount.SelectedIndex = shown.Length - 1;
        SUIGoEventItem[] slots = [strip.m_go_event_item_1, strip.m_go_event_item_2, strip.m_go_event_item_3];
        for (var i = 0; i < shown.Length; i++)
        {
            var (look, progress) = shown[i];
            slots[i].m_state.SelectedPage = look == "egg" && SPlayerFeatures.CollectedKind == 0 ? "trophy" : look;
            slots[i].m_isfinish.Set(progress!.Claimable > 0);
            slots[i].m_text_count.Text = $"{progress.Claimable}";
            slots[i].m_text_time.Text = progress.TimeLeft < 1 ? Texts.GetText("event.finish") : SViewCtl.GetFormatBuffTime(progress.TimeLeft);
            slots[i].m_img_value.FillAmount = progress.Fill;
        }
    }
}
