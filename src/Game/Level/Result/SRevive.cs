namespace tern.Game;

/// <summary>A way to go on after a lost level.</summary>
/// <param name="Item">What it is in the price list.</param>
/// <param name="AdPlace">Where the ad that pays for it is shown.</param>
/// <param name="Pay">Books it, for an ad or for coins; false when that cannot be done.</param>
/// <param name="Use">Lets it happen on the board.</param>
internal sealed record SRevive(EItemId Item, string AdPlace, Func<bool, int, bool> Pay, Func<bool, Task> Use)
{
    private const int Seconds = 60;

    /// <summary>A minute more.</summary>
    public static readonly SRevive Time = new(EItemId.ReviveTimeAdd, "adLevelRevive",
        static (ad, coins) => SViewCtl.Inst.GameRevive(ad, coins),
        static async ad =>
        {
            await (ad ? SGame.Inst.UseAdReviveTimeAdd() : SGame.Inst.UseItemReviveTimeAdd());
            // The minute flies into the clock while the level already goes on.
            SViewCtl.Inst.GameReadyView.PlayMoveEffect(0, 0, Seconds, 0).Forget();
        });

    /// <summary>The goods change their places.</summary>
    public static readonly SRevive Shuffle = new(EItemId.ReviveCardShuffle, "adLevelUnimpasse",
        static (ad, coins) => SViewCtl.Inst.GameUnimpasse(ad, coins),
        static ad => ad ? SGame.Inst.UseAdReviveCardShuffle() : SGame.Inst.UseItemReviveCardShuffle());

    public int Price => SGameConfig.Inst.FindItem(Item)!.price;
}
