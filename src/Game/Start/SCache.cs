namespace tern.Game;

/// <summary>Which picture shows a reward, and the pictures that the first screens need at once.</summary>
public sealed class SCache : SBaseSingleton<SCache>
{
    private const string Icons = "ui/images/icons/icon_";

    /// <summary>The atlases of the first screens: a screen must not come up with holes in it.</summary>
    private static readonly string[] firstAtlases = ["interface", "places", "board"];

    /// <summary>Portraits, and what events show: in the hall soon, but not at once.</summary>
    private static readonly string[] nextAtlases = ["people", "events"];

    private static readonly Dictionary<EItemId, string> itemIcons = new()
    {
        [EItemId.InitTimeAdd] = "sand_glass",
        [EItemId.InitCardRemove] = "pack_shelldash1",
        [EItemId.InitCardChange] = "cannon",
        [EItemId.GameTimeLock] = "freeze",
        [EItemId.GameCardChange] = "magic_stick2",
        [EItemId.GameCardRemove] = "hammer",
        [EItemId.GameCardShuffle] = "convert",
    };

    private static readonly Dictionary<EBuffId, string> buffIcons = new()
    {
        [EBuffId.LifeLimitless] = "heartinfi",
        [EBuffId.InitTimeAddLimitless] = "sand_glass",
        [EBuffId.InitCardRemoveLimitless] = "pack_shelldash1",
        [EBuffId.InitCardChangeLimitless] = "cannon",
        [EBuffId.SettleX2] = "double",
        [EBuffId.AdSettleX2] = "double",
    };

    private static readonly Dictionary<EEventId, string> eventIcons = new()
    {
        [EEventId.LocalPassMission] = "redpoint",
        [EEventId.OnlinePassEvent] = "key1",
        [EEventId.OnlineLevelRace] = "tires",
        [EEventId.OnlineLevelTime] = "balloon",
        [EEventId.OnlineWinStreakRanking] = "shelldash",
        [EEventId.OnlineStarRanking] = "listar",
    };

    /// <summary>The key of the picture that shows a reward; empty when none does.</summary>
    public string GetRewardIconPath(SReward aReward)
    {
        var icon = aReward switch
        {
            { IsCoin: true } => "coin3",
            { IsFurniturePoint: true } => "leaf",
            { IsLife: true } => "heart",
            SRewardItem item => itemIcons.GetValueOrDefault(item.ItemId),
            SRewardBuff buff => buffIcons.GetValueOrDefault(buff.BuffId),
            SRewardCollectEventItem found => found.Id == 0 ? "cup" : "egg",
            SRewardEventScore score => eventIcons.GetValueOrDefault(score.EventId),
            { IsStar: true } => "star",
            SRewardThemeCardPackage pack => pack.Uid is "p1" or "p2" or "p3" ? "pack" + pack.Uid[1] : null,
            { IsThemeCard: true } => "pack1",
            { IsTicket: true } => "ticket",
            _ => null,
        };
        if (icon != null) return Icons + icon;
        logger.Debug("................................aReward:" + aReward);
        if (aReward is SRewardItem unknown) logger.Debug("ItemId:" + unknown.ItemId);
        return "";
    }

    /// <summary>Waits for what the first screens show, and reads which guides the player has seen.</summary>
    public async Task Preload()
    {
        await PreloadAssets();
        if (Display.Exists) Assets.Current.Preload(nextAtlases).Forget();
        SClientCfg.Inst.InitCig();
    }

    /// <summary>May begin long before anybody waits for it: an atlas is read once.</summary>
    public Task PreloadAssets() => Display.Exists ? Assets.Current.Preload(firstAtlases) : Task.CompletedTask;
}
