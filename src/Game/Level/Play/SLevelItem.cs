namespace tern.Game;

/// <summary>
/// An item that the player uses in the level: its button in the item bar, the guide that presents it, from when on, and
/// what it does.
/// </summary>
public sealed record SLevelItem(EItemId Id, string Button, EGuideType Guide, Func<SClientCfg, int> Opens, Func<SGame, Task<bool>> Use)
{
    private const int ShuffleRest = 1000;

    /// <summary>In the order of their buttons, and of their guides.</summary>
    public static readonly IReadOnlyList<SLevelItem> All =
    [
        new(EItemId.GameCardRemove, "buttonItemHammer", EGuideType.CardRemove, static cfg => cfg.CardRemoveOpenLv, static game => game.UseItemGameCardRemove()),
        new(EItemId.GameCardChange, "buttonItemMagic", EGuideType.CardChange, static cfg => cfg.CardChangeOpenLv, static game => game.UseItemGameCardChange()),
        new(EItemId.GameTimeLock, "buttonItemFrost", EGuideType.TimeLock, static cfg => cfg.TimeLockOpenLv, static game => game.UseItemGameTimeLock()) { Rest = UiCommand.DoublePress },
        new(EItemId.GameCardShuffle, "buttonItemRefresh", EGuideType.CardShuffle, static cfg => cfg.CardShuffleOpenLv, static game => game.UseItemGameCardShuffle()) { Rest = ShuffleRest },
    ];

    /// <summary>Milliseconds for which the button stays deaf after a use.</summary>
    public int Rest { get; private init; }

    /// <summary>What its guide says.</summary>
    public string GuideText => "guide." + Guide.ToString().ToLowerInvariant();

    public int OpenLv => Opens(SClientCfg.Inst);
}
