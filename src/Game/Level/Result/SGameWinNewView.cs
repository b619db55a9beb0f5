namespace tern.Game;

/// <summary>
/// Celebrates a won level and shows what it has brought. Its clips call the steps of the reveal in turn; the ways on are open
/// from the start.
/// </summary>
public partial class SGameWinNewView : SScreen<SUILevelWin>
{
    private const int Cells = 7;
    private const int CupSteps = 5;
    private const int BuffDelay = 300;
    private const int PanelWidth = 1000;
    private const int CellPitch = 159;

    /// <summary>Seven cells stand closer together than the six for which there is room.</summary>
    private const float NarrowCell = 0.85f;

    private readonly List<SGameWinItemView> cells = [];
    private readonly List<SGameWinRacingItemView> racers = [];
    private Dictionary<string, Action> steps = [];
    private SLevelResult result = null!;
    private int playEffectCount;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>Shows the win as the level's kind of settlement has it.</summary>
    public static void Open(SLevelResult aResult)
    {
        var view = aResult.Level.SettleType == ELevelSettleType.V0 ? Flow.GameWinView : Flow.GameWinNewView;
        view.result = aResult;
        view.Root.Show();
    }

    protected SLevelResult Result => result;

    /// <summary>What is listed.</summary>
    protected virtual IReadOnlyList<SReward> Rewards => result.Rewards;

    /// <summary>The steps of the streak make way for the rewards.</summary>
    protected virtual bool HidesSteps => true;

    protected virtual bool LeadsHome => SPlayer.Inst.CheckConditions(SServerConfig.Inst.BackHomeConditions);

    protected internal override void OnCreate()
    {
        foreach (var cell in CellNodes()) cells.Add(new SGameWinItemView(cell));
        (SUIWinRacer Row, UiImage Car)[] lanes =
        [
            (UI.m_racer1, UI.m_goCar1), (UI.m_racer2, UI.m_goCar2), (UI.m_racer3, UI.m_goCar3), (UI.m_racer4, UI.m_goCar4), (UI.m_racer5, UI.m_goCar5),
        ];
        foreach (var (row, car) in lanes) racers.Add(new SGameWinRacingItemView(row, car));
        steps = new Dictionary<string, Action>
        {
            ["GameWinTitleCallback"] = PlayWinStarEffect,
            ["GameWinTopCallback"] = PlayRewardEffect0923,
            ["PlayGainRewardEffect0923"] = PlayGainRewardEffect0923,
            ["GameWinRewardCallback"] = () => PlayEventEffect().Forget(),
            ["PlaySoundRibbons"] = PlayerEffect,
        };
        UI.ClipSet!.Raised += OnClip;
        CreateCommands();
    }

    protected internal override void OnShow()
    {
        playEffectCount = 0;
        Flow.uiGameTop.Hide();
        Flow.uiGameBottom.Hide();
        if (result.Package != null) SThemeCollectOpenPacakgeWindow.Prepare().Forget();
        HideParts();
        ShowResult();
        ShowRace();
        ShowFirstPack();
        ResetGauge();
        SEffSound.Inst.Play(EEffSoundId.OverSettlementTime);
        SEffSound.Inst.Play(EEffSoundId.SettlementPopUpInterface);
        Play("Title");
        // Nobody has to wait for the end of the party.
        UI.m_goDown.Visible = true;
        UI.m_home.Set(LeadsHome);
    }

    protected internal override void OnHide() =>
        UI.m_goEffectLeft.Visible = UI.m_goEffectRight.Visible = UI.m_goConfetti.Visible = false;

    private SUIWinCell[] CellNodes() =>
    [
        UI.m_goRewardItem1, UI.m_goRewardItem2, UI.m_goRewardItem3, UI.m_goRewardItem4, UI.m_goRewardItem5, UI.m_goRewardItem6, UI.m_goRewardItem7,
    ];

    /// <summary>Shows that an ad has doubled what is listed.</summary>
    protected void PlayAdRewardEffect()
    {
        foreach (var (cell, reward) in cells.Zip(Rewards))
        {
            cell.SetAdData(reward);
            cell.PlayBuffAdEffect();
        }
    }

    private void OnClip(string operation, object? argument)
    {
        if (!Root.Active) return;
        if (steps.TryGetValue(operation, out var step)) step();
        if (operation.StartsWith("PlaySound", StringComparison.Ordinal) && Enum.TryParse<EEffSoundId>(argument as string, out var sound))
            SEffSound.Inst.Play(sound);
    }

    private void Play(string clip, string animator = "animatorTop") => UI.ClipSet![animator].Play(clip).Forget();

    private void HideParts()
    {
        UI.m_goEffectLeft.Visible = UI.m_goEffectRight.Visible = UI.m_goConfetti.Visible = false;
        UI.m_goMiddle.Visible = UI.m_goWinStreakRankingLv.Visible = UI.m_goRacing.Visible = false;
        Play("Normal");
        Play("Normal", "animatorRacing");
    }

    private void ShowResult()
    {
        UI.m_look.Set(result.IsHard);
        var title = SLocalization.Inst.GetText($"gamewin.star{result.Stars}");
        UI.m_textSuperTitle.Text = UI.m_textHardSuperTitle.Text = title;
        UI.m_textTime.Text = STime.Sec2hms(result.TimeLeft);
        var nodes = CellNodes();
        var rewards = Rewards.Take(Cells).ToList();
        var narrow = rewards.Count >= Cells;
        for (var i = 0; i < Cells; i++)
        {
            if (i < rewards.Count) cells[i].SetData(rewards[i], result.Multiple, result.StreakMultiple);
            nodes[i].Scale = new System.Numerics.Vector2(narrow ? NarrowCell : 1);
            nodes[i].X = narrow ? 50 + 139 * i : 66 + CellPitch * i;
            nodes[i].Visible = i < rewards.Count;
        }
        // As wide as what it holds.
        UI.m_rewardPanel.Width = PanelWidth - CellPitch * Math.Max(Cells - 1 - rewards.Count, 0);
        UI.m_rewardPanel.X = (UI.Width - UI.m_rewardPanel.Width) / 2;
    }

    private void ShowRace()
    {
        // Also the one that this win has ended.
        var race = SLevelSettlement.Events.OfType<ILevelRace>().FirstOrDefault();
        UI.m_race.Set(race?.Racers.Count > 0);
        if (race == null) return;
        UI.m_raceTitle.Text = SLocalization.Inst.GetFormattedText("gamewin.racing", race.Finish);
        foreach (var (lane, racer, rank) in SRaceGrid.Place(race.Racers)) racers[lane].SetData(racer, rank, race.Finish);
    }

    /// <summary>The win has brought the first cards that the player has ever had.</summary>
    private bool IsHaveThemeCollectRewardPackageGuide() => SServerConfig.Inst.EnableHardLevelThemeCardPacakgeGuide && result.Package is { HaveCardPackage: true } package
        && SThemeCollectSystem.Inst.Cards.Values.Sum(static card => card.Count) <= package.CardRewards.Sum(static card => card.Amount);

    /// <summary>Packs open on the way on. Who has never seen one is told.</summary>
    private void ShowFirstPack()
    {
        var isFirst = IsHaveThemeCollectRewardPackageGuide();
        UI.m_pack.Set(isFirst);
        if (isFirst) UI.m_imagePack.Picture = SViewCtl.GetImagePath(result.Package!.CardPackageRewards[0]);
    }

    private void PlayWinStarEffect()
    {
        Play($"Win{result.Stars}");
        UI.m_goConfetti.Visible = true;
    }

    private void PlayRewardEffect0923()
    {
        var cup = SLevelSettlement.Find<IStreakCup>();
        if (cup == null || !Rewards.Any(static reward => reward is SRewardEventScore { EventId: EEventId.OnlineWinStreakRanking }))
        {
            PlayGainRewardEffect0923();
            return;
        }
        UiText[] texts = [UI.m_textLv1, UI.m_textLv2, UI.m_textLv3, UI.m_textLv4, UI.m_textLv5];
        for (var i = 0; i < CupSteps; i++) texts[i].Text = $"x{cup.Multiples[i]}";
        UI.m_goWinStreakRankingLv.Visible = true;
        Play($"Move{Math.Clamp(cup.WinStreak, 0, CupSteps)}", "animatorPass");
    }

    private void PlayGainRewardEffect0923()
    {
        if (HidesSteps) UI.m_goWinStreakRankingLv.Visible = false;
        UI.m_goMiddle.Visible = true;
        if (Rewards.Count == 0) PlayEventEffect().Forget();
        else Play($"Count{Math.Min(Rewards.Count, Cells)}", "animatorMiddle");
    }

    private async Task PlayEventEffect()
    {
        if (result.Multiple > 1 && Rewards.Count > 0)
        {
            foreach (var cell in cells.Take(Rewards.Count)) cell.PlayBuffEffect();
            await Delay(BuffDelay);
        }
        UI.m_goRacing.Visible = true;
        Play("Move", "animatorRacing");
    }

    private void PlayerEffect()
    {
        if (playEffectCount++ == 0) UI.m_goEffectLeft.Visible = true;
        else UI.m_goEffectRight.Visible = true;
    }
}
