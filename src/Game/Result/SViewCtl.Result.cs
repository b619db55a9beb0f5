namespace tern.Game;

// From the end of a level to the next one.
public sealed partial class SViewCtl
{
    /// <summary>The win that was settled last, for the screen that shows it.</summary>
    public SLevelResult? LevelResult { get; private set; }

    public SQuitDeclareView QuitDeclareView => uiQuitDeclare.View<SQuitDeclareView>()!;
    public SGameSettleView GameSettleView => uiGameSettle.View<SGameSettleView>()!;
    public SGameWinNewView GameWinNewView => uiGameWinNew.View<SGameWinNewView>()!;

    /// <summary>Asks before a level ends without a win. It is filled before it can be touched.</summary>
    /// <param name="aViewState">0: the player wants to leave, 1: the time is over, 2: nothing fits any more.</param>
    public void ShowQuitDeclareView(int aViewState)
    {
        QuitDeclareView.InitView(aViewState);
        uiQuitDeclare.Show();
    }

    /// <summary>The player has given the level up: settles the loss, then offers another try.</summary>
    public void GiveUp()
    {
        if (SGame.Inst.Status is not (EPlayStatus.Loss or EPlayStatus.Impasse)) OnActivelyQuitGame();
        LevelLoss();
        uiQuitDeclare.Hide();
        uiGameSettle.Show();
    }

    /// <summary>The level to play next. When there is none, the player is told and stands in the hall.</summary>
    public SPlayLevel? FindNextLevel()
    {
        try
        {
            return SPlayer.Inst.GetNextLevel();
        }
        catch (InvalidDataException e)
        {
            logger.Error("There is no next level.", e);
            uiGameWinNew.Hide();
            CloseGame();
            addTip(SLocalization.Inst.GetText("level_not_find"));
            return null;
        }
    }

    /// <summary>Offers an item that the player has none of.</summary>
    /// <param name="aItemId">The item.</param>
    /// <param name="aBackWin">The window to which the offer leads back: "GameStart", or none.</param>
    public async Task OfferItem(EItemId aItemId, string aBackWin = "")
    {
        SClientCfg.Inst.itemBuyBackWin = aBackWin;
        useItemUid = aItemId;
        await ItemBuyView.InitImage(aItemId);
        uiItemBuy.Show();
    }

    /// <summary>Whether a level can be begun. Without a life the player is offered some.</summary>
    public bool CheckLife()
    {
        if (SPlayer.Inst.Life >= 1 || SPlayer.Inst.IsBuffActivate(EBuffId.LifeLimitless)) return true;
        uiLifeSupplement.Show();
        return false;
    }
}
