using System.Numerics;

namespace tern.Game;

/// <summary>A card as the player sees it. The rules move the card; its view follows.</summary>
public interface ICardView
{
    bool IsDestroyed { get; }

    /// <summary>Where the picture is now, on its way or not.</summary>
    Vector3 Position { get; }

    /// <summary>Hangs the card into a row of a box, whose movements it follows from now on.</summary>
    void Attach(SBoxCtl aBoxCtl, EBoxSoltSite aSite);

    void ShowToFront();
    void ShowToBack();
    void UnShow();

    /// <summary>Puts the picture into its card's slot at once.</summary>
    void Settle();

    /// <summary>Slides the card from behind its box to the depth of its row.</summary>
    Task SlideToRow();

    /// <summary>Plays "broken", "showup" or "normal".</summary>
    void Animate(string aName);

    /// <summary>The picture follows the hit points of an event card.</summary>
    void UpdateMaterial();

    /// <summary>The finger has taken the card at a point of the screen.</summary>
    void Lift(Vector2 aPoint);

    void Follow(Vector2 aPoint);

    /// <summary>Flies a released card to its card's slot.</summary>
    Task FlyToSlot();

    /// <summary>Ends a flight that still runs.</summary>
    void EndFlight();
}

/// <summary>A box as the player sees it.</summary>
public interface IBoxView
{
    /// <summary>The lock with its count, or the counter of a one-column box.</summary>
    void ShowUi();

    void OnSoldout(int aSlotId);
    void OnHide(int aSlotId);

    /// <summary>
    /// The complete row celebrates. <paramref name="aFinishMatching"/> clears it and is called once, when the row has gone.
    /// </summary>
    Task PlayMatching(Action aFinishMatching);

    /// <summary>The two rows pass each other.</summary>
    Task PlaySwap();

    /// <summary>The rows have changed places in the rules too.</summary>
    void OnSwaped();

    /// <summary>A match elsewhere strikes the lock.</summary>
    Task PlayLockFlight(Vector3 aFrom);

    Task PlayLockHit();
    Task PlayLockOpen();
}

/// <summary>
/// All that the running level shows. Every step has an answer that ends at once, so that a level plays without a
/// screen as it plays with one.
/// </summary>
public interface IBoardStage
{
    /// <summary>Puts another wall behind the board.</summary>
    Task SwitchWall(SWallConfig? aWall, Vector3 aPosition) => Task.CompletedTask;

    /// <summary>Takes every card and box of an earlier play off the screen.</summary>
    void ClearBoard()
    {
    }

    void Close()
    {
    }

    Task<ICardView?> ShowCard(SCard aCard, Vector3 aPosition) => Task.FromResult<ICardView?>(null);
    Task<IBoxView?> ShowBox(SBoxCtl aBoxCtl, SLevelBoxConfig aConfig) => Task.FromResult<IBoxView?>(null);

    /// <summary>The face-up card under a point of the screen.</summary>
    SCard? PickCard(Vector2 aPoint) => null;

    /// <summary>The slot under a point of the screen, whichever card lies there.</summary>
    (SBoxCtl Box, int SlotId)? PickSlot(Vector2 aPoint) => null;

    void PlaySound(EEffSoundId aSoundId)
    {
    }

    /// <summary>A matched row of such cards bursts.</summary>
    void PlayCardBroken(Vector3 aPosition, SCard? aCard)
    {
    }

    /// <summary>How long a card slides to its row; it stays in the rules without a view too.</summary>
    Task SlideCard() => Task.CompletedTask;

    /// <summary>How long a released card flies.</summary>
    Task FlyCard() => Task.CompletedTask;

    /// <summary>A match with no box view to celebrate it.</summary>
    Task PlayMatching(Action aFinishMatching)
    {
        aFinishMatching();
        return Task.CompletedTask;
    }

    Task PlaySwap() => Task.CompletedTask;
    Task PlayLockOpen() => Task.CompletedTask;

    /// <summary>A match adds to the power gauge.</summary>
    Task PlayPowerGain(Vector3 aFrom) => Task.CompletedTask;

    /// <summary>A collected event card flies to its counter.</summary>
    Task PlayOneCollectCard(Vector3 aFrom) => Task.CompletedTask;

    /// <summary>A match strikes an event card.</summary>
    Task PlayHit(SCard aCard, Vector3 aFrom) => Task.CompletedTask;

    /// <summary>A porter comes for a removed card and lifts it; it leaves by itself.</summary>
    Task PlayToRemove(SCard aCard) => Task.CompletedTask;

    Task CallShoppingCart() => Task.CompletedTask;

    /// <summary>Sends a card through the cart; it comes out in the style it now has.</summary>
    Task PlayChangeStyle(SCard aCard) => Task.CompletedTask;

    Task CompleteShoppingCart() => Task.CompletedTask;

    /// <summary>The cannon takes the cards in one after the other and shoots them back in their new style.</summary>
    Task PlayCannon(IReadOnlyList<SCard> aCards, Action<SCard> aChangeStyle)
    {
        foreach (var card in aCards) aChangeStyle(card);
        return Task.CompletedTask;
    }

    Task PlayDoorOpen() => Task.CompletedTask;

    void PlayDoorClose()
    {
    }

    /// <summary>The clock freezes, with the ice over the item bar.</summary>
    void PlaySkillsOpenEffect()
    {
    }

    void PlaySkillsCloseEffect()
    {
    }

    /// <summary>Shows the seconds that the start adds to the clock.</summary>
    Task PlayReadyTime(int aDuration, int aWinStreakTime, int aItemTime, int aAdTime) => Task.CompletedTask;
}

/// <summary>What the running level tells the flow of the game.</summary>
public interface ILevelFlow
{
    /// <param name="aGains">What it has brought; none when this play had been settled before.</param>
    void OnWin(SLevelGains? aGains)
    {
    }

    void OnLoss()
    {
    }

    void OnImpasse()
    {
    }

    /// <summary>The level was paused from outside: the pause screen comes up.</summary>
    void OnPause()
    {
    }

    void HideBanner()
    {
    }

    void CheckBanner()
    {
    }

    /// <summary>The first move has been made or is no longer to be shown.</summary>
    void CloseFirstHand()
    {
    }

    /// <summary>True when the player has watched an ad to its end.</summary>
    Task<bool> WatchAd(string aPlacement) => Task.FromResult(false);

    /// <summary>Books a box that an ad opens; false leaves it locked.</summary>
    Task<bool> UnlockBox(string aLogicUid) => Task.FromResult(false);

    void GuideEventCard()
    {
    }

    void OnCardsLeftChanged()
    {
    }
}

/// <summary>A level without a screen: every step ends at once.</summary>
public sealed class SNoStage : IBoardStage, ILevelFlow
{
    public static readonly SNoStage Inst = new();
}
