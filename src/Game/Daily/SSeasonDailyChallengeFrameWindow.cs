namespace tern.Game;

/// <summary>The calendar of the daily challenge: a cell for each day of the month, and chests for won days.</summary>
public sealed class SSeasonDailyChallengeFrameWindow : SDialog<SSeasonDailyChallengeFrameWindow, SUISeasonDailyChallengeFrame>
{
    private const int PerWeek = 7;
    private const int MostWeeks = 6;
    private const float WideGap = 34;
    private const float NarrowGap = 17;
    private const float BarSeconds = 0.5f;
    private const int GuideDelay = 200;

    private static readonly string[] months =
    [
        "seasondaily.january", "seasondaily.fanuary", "seasondaily.march", "seasondaily.april", "seasondaily.may", "seasondaily.june",
        "seasondaily.july", "seasondaily.jugust", "seasondaily.september", "seasondaily.october", "seasondaily.november", "seasondaily.december",
    ];

    private readonly List<SUIButtonDay> cells = [];
    private SUIBox[] boxes = [];
    private SUIWinCounter[] counters = [];
    private (SDailyChallengeMonth Month, int Day) shown;
    private int firstDay;

    private static SSeasonDailyChallengeFrameViewModel Model => SUICtl.Inst.SeasonDailyChallengeFrameViewModel;

    private static SLocalization Texts => SLocalization.Inst;

    protected override void OnCreate()
    {
        base.OnCreate();
        boxes = [UI.m_comBox1, UI.m_comBox2, UI.m_comBox3, UI.m_comBox4];
        counters = [UI.m_counter1, UI.m_counter2, UI.m_counter3, UI.m_textLastWinCounter];
        UI.m_closeButton.Command = Model.ClickClose;
        UI.m_btnSubmit.Command = Model.ClickPlay;
        for (var i = 0; i < boxes.Length; i++) boxes[i].Command = Model.ClickBoxes[i];
        var set = UI.CreateBindingSet(Model);
        set.On(model => model.CloseSuccessRequest, OnCloseSuccess);
        set.On(model => model.LevelPrepareRequest, Hide);
        set.On(model => model.BoxPopupSuccessRequest, (_, box) => ShowRewards((int)box.Context!));
        set.On(model => model.BoxReceiveSuccessRequest, (_, box) => FlyRewards((int)box.Context!).Forget());
        set.Build();
        MakeCells();
    }

    protected override void OnBeforeShow() => InitView();

    protected override void OnShow()
    {
        RefreshProgress();
        ShowGuideView().Forget();
    }

    /// <summary>The next day opens at midnight, and the next month once the last one has given all it owes.</summary>
    protected override void OnSecond()
    {
        if (shown != (SDailyChallengeEvent.Inst.ShownMonth, STime.NowDate().Day)) InitView();
    }

    /// <summary>After a won day the bar grows before the player's eyes.</summary>
    private void RefreshProgress()
    {
        var progress = Model.Month.Progress;
        if (UI.m_proWinCounter.Value < progress) _ = UI.m_proWinCounter.TweenValue(progress, BarSeconds);
        else UI.m_proWinCounter.Value = progress;
    }

    private void MakeCells()
    {
        for (var i = 0; i < PerWeek * MostWeeks; i++)
        {
            var (position, cell) = (i, SUIButtonDay.CreateInstance()!);
            cell.Click += () => OnClickItem(position);
            cells.Add(cell);
            UI.m_listDay.Add(cell);
        }
        var culture = Texts.CultureInfo;
        foreach (var name in culture.DateTimeFormat.ShortestDayNames)
        {
            var letter = new UiText { Text = name[..1].ToUpper(culture), Style = UiPackages.Current.Styles.Text("note") with { Size = 40 } };
            letter.SetSize(cells[0].Width, UI.m_weekdays.Height);
            UI.m_weekdays.Add(letter);
        }
    }

    private void InitView()
    {
        Model.Refresh();
        var month = Model.Month;
        if (shown.Month != month) UI.m_proWinCounter.Value = month.Progress;
        shown = (month, STime.NowDate().Day);
        firstDay = (int)new DateTime(month.Year, month.Month, 1).DayOfWeek;
        UI.m_textMonth.Text = Texts.GetText(months[month.Month - 1]);
        UI.m_proWinCounter.m_goDay.m_textDayValue.Text = $"{month.Score}";
        for (var i = 0; i < boxes.Length; i++) InitBox(i);
        UI.m_listDay.LineGap = firstDay + month.Days.Count > PerWeek * (MostWeeks - 1) ? NarrowGap : WideGap;
        ShowDays();
    }

    private void InitBox(int index)
    {
        var (box, node) = (boxes[index], Model.Month.Nodes.ElementAtOrDefault(index));
        box.Visible = counters[index].Visible = node != null;
        if (node == null) return;
        counters[index].m_title.Text = $"{node.NeedScore}";
        box.m_status.Set(node.Received);
        // However it hops, it comes to rest upright.
        if (!node.IsClaimable) box.ClipSet!["SUIBox"].Skip();
        else if (!box.m_finish.IsPlaying) box.m_finish.Play().Forget();
        box.m_glow.Visible = node.IsClaimable;
    }

    private void ShowDays()
    {
        var days = Model.Month.Days;
        for (var i = 0; i < cells.Count; i++)
        {
            var day = days.ElementAtOrDefault(i - firstDay);
            cells[i].Visible = i < firstDay || day != null;
            cells[i].m_status.SelectedPage = PageOf(day);
            if (day != null) cells[i].Text = $"{day.Day}";
        }
        ShowPlay();
    }

    private static string PageOf(SDailyChallengeDay? day) => day switch
    {
        null => SUIButtonDay.status_blank,
        { Completed: true } => day == Model.Day ? SUIButtonDay.status_doneSelected : SUIButtonDay.status_done,
        _ => day == Model.Day ? SUIButtonDay.status_selected : SSeasonDailyChallengeFrameViewModel.IsOpen(day) ? SUIButtonDay.status_open : SUIButtonDay.status_locked,
    };

    private void ShowPlay()
    {
        var day = Model.Day;
        UI.m_btnSubmit.Visible = day is { Completed: false };
        if (day == null) return;
        var date = new DateTime(day.Month.Year, day.Month.Month, day.Day);
        UI.m_btnSubmit.m_textStart.Text = $"{Texts.GetText("seasondaily.btn")}  {date.ToString("MMM", SLocalization.DEFAULT_CULTUREINFO)}  {day.Day}";
        UI.m_btnSubmit.m_adStatue.Set(day.IsFree);
    }

    private void OnClickItem(int position)
    {
        if (Model.Month.Days.ElementAtOrDefault(position - firstDay) is not { } day || !SSeasonDailyChallengeFrameViewModel.IsOpen(day)) return;
        Model.DayIndex = day.Day - 1;
        ShowDays();
    }

    /// <summary>The fourth chest is what makes the month worth it: a newcomer is shown it once.</summary>
    private async Task ShowGuideView()
    {
        if (SClientCfg.Inst.IsGuided(EGuideType.DailyChallenge)) return;
        SClientCfg.Inst.SaveData(EGuideType.DailyChallenge);
        await Delay(GuideDelay);
        ShowRewards(boxes.Length - 1);
    }

    private void ShowRewards(int index)
    {
        if (Model.Month.Nodes.ElementAtOrDefault(index) is { } node) SUIAutoPopup.Show(node.RewardPackage.Rewards, boxes[index]);
    }

    private async Task FlyRewards(int index)
    {
        InitBox(index);
        var package = Model.Month.Nodes[index].RewardPackage;
        var place = boxes[index].ScreenCenter;
        if (package.HaveCardPackage) await SClientCfg.Inst.GainThemeCollectPacakge(package, false);
        foreach (var reward in package.NormalRewards) SViewCtl.Inst.addGainItem(reward, place, true);
    }

    private void OnCloseSuccess() => Leave().Forget();

    private async Task Leave()
    {
        await Hide(false);
        // The hall has kept back what it recommends until the player is done here.
        if (!SClientCfg.Inst.isSeasonDailyChallengeBack) return;
        SClientCfg.Inst.isSeasonDailyChallengeBack = false;
        SViewCtl.Inst.HallView.GuideEventShow();
    }
}
