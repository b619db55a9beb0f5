namespace tern.Game;

// A level comes into play, tells how it goes, and is taken away again.
public sealed partial class SViewCtl : ILevelFlow
{
    private const int TracksChangeEvery = 5;

    /// <summary>The pages of the hall keep their state while a level is played.</summary>
    private SScreenRoot[] HallPages => [uiUnion, uiRanking, uiTask, uiShop, uiWinStreakEvent];

    public Task Preload() => Task.CompletedTask;

    /// <summary>A newcomer plays the first level before seeing anything else.</summary>
    public async Task StartNewer()
    {
        logger.Debug("StartNewer");
        SLogService.CreateLog("startNewer").CommitLauncher();
        ShowGameUI();
        var level = SPlayer.Inst.GetNextLevel();
        await level.Init();
        if (level.IsDesign) ConfirmGroup(level.Group);
        await SGame.Inst.Open(level, false);
        await LevelStart(false);
    }

    /// <summary>Switches from the hall to the level's bars.</summary>
    public void ShowGameUI()
    {
        foreach (var root in roots)
            if (!HallPages.Contains(root)) root.SetActive(root == uiGameTop || root == uiGameBottom);
        goUiHideClick.Visible = false;
    }

    public void ShowHall()
    {
        uiHall.Show();
        uiHallTop.Show();
    }

    /// <summary>Starts the opened level: takes what the player brings along out of the stock and tells the server.</summary>
    public Task LevelStart(bool aAdModel) => Begin("GameStart", aAdModel, static (level, ad) =>
    {
        if (level is { ShowId: 1, Type: EPlayLevelType.Design }) SLogService.CreateLog("startLevel1").CommitLauncher();
        return SCommandService.Inst.CmdLevelStart(level.LevelCode, level.InitItems, ad);
    });

    public Task LevelRestart(bool aAdModel) => Begin("GameRestart", aAdModel, static (level, ad) =>
    {
        if (level.ShowId == 1) SLogService.CreateLog("restartLevel1").CommitLauncher();
        return SCommandService.Inst.CmdLevelRestart(level.LevelCode, level.InitItems, ad);
    });

    /// <summary>Opens a level from the hall and starts it.</summary>
    public async Task OpenGame(SPlayLevel aPlayLevel)
    {
        await aPlayLevel.Init();
        await SGame.Inst.Open(aPlayLevel, false);
        uiGameStart.Hide();
        uiHall.Hide();
        uiHallTop.Hide();
        uiGameTop.Show();
        uiGameBottom.Show();
        await LevelStart(false);
        SBgmSound.Inst.Play(TrackOf(aPlayLevel));
    }

    /// <summary>Leaves the level for the hall.</summary>
    public void CloseGame()
    {
        if (SGame.Exist()) SGame.Inst.Close();
        uiGameSettle.Hide();
        uiGameTop.Hide();
        uiGameBottom.Hide();
        ShowHall();
        uiGameSeasonDailyTop.Hide();
        SBgmSound.Inst.Play(EBgmSoundId.Main);
    }

    public void LevelFail(EGameFailType aFailType) => SLevelSettlement.Inst.LevelFail(SGame.Inst, aFailType);

    Task<bool> ILevelFlow.UnlockBox(string aLogicUid) => GameUnlockBox(aLogicUid);

    void ILevelFlow.OnPause()
    {
        if (!SGame.Inst.PlayLevel!.Tutorial) uiGamePause.Show();
    }

    void ILevelFlow.OnWin()
    {
        var result = SGame.Inst.PlayLevel!.SettleType == ELevelSettleType.V0 ? uiGameWin : uiGameWinNew;
        if (result.Exists)
        {
            result.Show();
            return;
        }
        SLevelSettlement.Inst.LevelWin(SGame.Inst);
        CloseGame();
    }

    void ILevelFlow.OnLoss() => Fail(EGameFailType.Timeover);

    void ILevelFlow.OnImpasse() => Fail(EGameFailType.Impasse);

    /// <summary>Every fifth level from the tenth on sounds hard; the others change tracks every five levels.</summary>
    private static EBgmSoundId TrackOf(SPlayLevel level) =>
        level.ShowDifficulty > 0 ? EBgmSoundId.Hard
        : (level.ShowId - 1) / TracksChangeEvery % 2 == 0 ? EBgmSoundId.Level : EBgmSoundId.Level1;

    private static void ConfirmGroup(string group)
    {
        var player = SPlayer.Inst;
        var before = player.Group;
        player.ConfirmGroup(group);
        player.Save();
        SLogService.CreateLog("confirmGroup").AddParameter("group", before).AddParameter("confirmGroup", group).CommitLauncher();
    }

    private static Task Begin(string what, bool ad, Func<SPlayLevel, bool, bool> tell)
    {
        var level = SGame.Inst.PlayLevel!;
        logger.DebugFormat(what + ": Id={0}, ShowId={1}, Number={2}", level.Id, level.ShowId, level.LevelNumber);
        var player = SPlayer.Inst;
        foreach (var (item, amount) in level.InitItems)
            if (amount >= 1 && !level.IsItemLimitless(item)) player.ConsumeItem(item, amount);
        if (ad) player.AddGameStartAd();
        SGame.Inst.Ready().Forget();
        tell(level, ad);
        player.OnLevelPlayActive();
        player.Save();
        return Task.CompletedTask;
    }

    private void Fail(EGameFailType type)
    {
        LevelFail(type);
        if (uiQuitDeclare.Exists)
        {
            uiQuitDeclare.Show();
            return;
        }
        SLevelSettlement.Inst.LevelLoss(SGame.Inst);
        CloseGame();
    }
}
