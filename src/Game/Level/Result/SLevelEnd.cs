namespace tern.Game;

/// <summary>From the end of a level, which is settled by then, to the next one: shows what has become of it and finds the way on.</summary>
public static class SLevelEnd
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SLevelEnd));

    private static SViewCtl Flow => SViewCtl.Inst;

    public static void ShowWin(SLevelGains? aGains)
    {
        AddToHall(aGains);
        if (SGame.Inst.PlayLevel!.IsChallenge)
        {
            SUICtl.Inst.SeasonDailyChallengeLevelCompleteViewModel.Package = aGains == null ? null : SGame.Inst.RewardPackage;
            SSeasonDailyChallengeLevelCompleteView.Open().Forget();
        }
        else if (aGains != null) SGameWinNewView.Open(new SLevelResult(SGame.Inst, aGains));
        else Flow.CloseGame();
        Flow.PrepareHall().Forget();
    }

    /// <summary>The time is over or nothing fits any more: the player may go on for a price.</summary>
    public static void ShowFailure(EGameFailType aFailType)
    {
        SQuitDeclareView.Open((int)aFailType);
        Flow.PrepareHall().Forget();
    }

    /// <summary>The player gives the level up, and is offered another try.</summary>
    public static void GiveUp()
    {
        Flow.OnActivelyQuitGame();
        Flow.uiQuitDeclare.Hide();
        if (SGame.Inst.PlayLevel!.IsChallenge) SSeasonDailyChallengeLevelLossWindow.Open().Forget();
        else Flow.uiGameSettle.Show();
    }

    /// <summary>Takes the won board away. What comes next stands before the place.</summary>
    public static void CloseLevel()
    {
        SGame.Inst.Close();
        Flow.uiPlace.Show();
    }

    /// <summary>The level to play next. When there is none, the player is told and stands in the hall.</summary>
    public static SPlayLevel? FindNext()
    {
        try
        {
            return SPlayer.Inst.GetNextLevel();
        }
        catch (InvalidDataException e)
        {
            logger.Error("There is no next level.", e);
            Flow.uiGameWinNew.Hide();
            Flow.uiGameWin.Hide();
            Flow.CloseGame();
            Flow.addTip(SLocalization.Inst.GetText("level_not_find"));
            return null;
        }
    }

    /// <summary>What was won also waits for the hall.</summary>
    internal static SLevelGains? AddToHall(SLevelGains? aGains)
    {
        if (aGains == null) return null;
        aGains.IsMultiplied = SGame.Inst.PlayLevel is { } level && (level.SettleMultiple > 1 || level.AdSettleClicked);
        Flow.HallGains.Add(aGains);
        return aGains;
    }
}
