namespace tern.Game;

// How screens bring a level into play, act in it and settle it.
public sealed partial class SViewCtl
{
    /// <summary>The doors between hall and level.</summary>
    public SGameLoadingWindow GameLoadingWindow => SGameLoadingWindow.Inst;

    private static PbLevelCode LevelCode => SGame.Inst.PlayLevel!.LevelCode;

    /// <summary>Makes the doors before anybody waits behind them.</summary>
    public Task Preload() => Task.FromResult(GameLoadingWindow);

    public Task StartNewer() => SLevelEntry.StartNewer();

    public Task StartDesign() => SLevelEntry.StartDesign();

    public Task OpenGame(SPlayLevel aPlayLevel) => SLevelEntry.Open(aPlayLevel);

    /// <summary>Starts the opened level: takes what the player brings along out of the stock and tells the server.</summary>
    public void LevelStart(bool aAdModel) => SLevelEntry.Begin(aAdModel, "GameStart", SGame.Inst.PlayLevel!.IsDesign ? "startLevel1" : null,
        level => SCommandService.Inst.CmdLevelStart(level.LevelCode, level.InitItems, aAdModel));

    /// <summary>Starts the reopened level in the same way.</summary>
    public void LevelRestart(bool aAdModel) => SLevelEntry.Begin(aAdModel, "GameRestart", "restartLevel1",
        level => SCommandService.Inst.CmdLevelRestart(level.LevelCode, level.InitItems, aAdModel));

    public void CloseGame() => level.Close();

    public void OnResume() => level.OnResume();

    public SLevelGains? LevelDoubleSettle(double aRevenue) => SLevelEnd.AddToHall(SLevelSettlement.Inst.LevelDoubleSettle(SGame.Inst, aRevenue));

    public SLevelGains? LevelAdSettle(int aSettleMultiple) => SLevelEnd.AddToHall(SLevelSettlement.Inst.LevelAdSettle(SGame.Inst, aSettleMultiple));

    /// <summary>The player gives the level up.</summary>
    public void OnActivelyQuitGame() => SGame.Inst.ToLoss();

    /// <summary>Asks before a level ends without a win.</summary>
    /// <param name="aViewState">0: the player wants to leave, 1: the time is over, 2: nothing fits any more.</param>
    public void ShowQuitDeclareView(int aViewState) => SQuitDeclareView.Open(aViewState);

    /// <summary>More time after the clock ran out, for an ad or for coins.</summary>
    public bool GameRevive(bool aAdModel, int aCoins) =>
        SCommandService.Inst.CmdLevelRevive(LevelCode, aAdModel);

    /// <summary>New goods on blocked shelves, for an ad or for coins.</summary>
    public bool GameUnimpasse(bool aAdModel, int aCoins) =>
        SCommandService.Inst.CmdLevelUnimpasse(LevelCode, aAdModel);

    public Task<bool> GameUnlockBox(string aBoxUid) =>
        Task.FromResult(SCommandService.Inst.CmdLevelUnlockBox(LevelCode, aBoxUid));

    public Task<bool> UseLevelItem(EItemId aItemId, int aItemCount) =>
        Task.FromResult(SCommandService.Inst.CmdLevelItemUse(LevelCode, (int)aItemId, aItemCount));

    public Task<bool> BuyLevelItem(EItemId aItemId) => Task.FromResult(SItemBuyViewModel.Buy(aItemId));
}
