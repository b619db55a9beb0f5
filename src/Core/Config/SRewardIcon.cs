/*
 * Turns a reward into the key of its picture. One switch decides by the reward's flags or class,
 * and for items, buffs, event scores and card packs a table then finds the name by id. A reward
 * that no arm matches and an id that its table lacks both end as null, which is logged and
 * returned as an empty text.
 */
namespace tern.Game;

/// <summary>The picture that stands for a reward.</summary>
public static class SRewardIcon
{
    private const string folder = "ui/images/icons/";

    private static readonly ILog logger = LogManager.GetLogger(typeof(SRewardIcon));

    private static readonly Dictionary<EItemId, string> items = new()
    {
        [EItemId.InitTimeAdd] = "icon_sand_glass",
        [EItemId.InitCardRemove] = "icon_pack_shelldash1",
        [EItemId.InitCardChange] = "icon_cannon",
        [EItemId.GameTimeLock] = "icon_freeze",
        [EItemId.GameCardChange] = "icon_magic_stick2",
        [EItemId.GameCardRemove] = "icon_hammer",
        [EItemId.GameCardShuffle] = "icon_convert",
    };

    /// <summary>
    /// Several ids may share a picture: both doubling buffs show "icon_double".
    /// </summary>
    private static readonly Dictionary<EBuffId, string> buffs = new()
    {
        [EBuffId.LifeLimitless] = "icon_heartinfi",
        [EBuffId.InitTimeAddLimitless] = "icon_sand_glass",
        [EBuffId.InitCardRemoveLimitless] = "icon_pack_shelldash1",
        [EBuffId.InitCardChangeLimitless] = "icon_cannon",
        [EBuffId.SettleX2] = "icon_double",
        [EBuffId.AdSettleX2] = "icon_double",
    };

    private static readonly Dictionary<EEventId, string> events = new()
    {
        [EEventId.LocalPassMission] = "icon_redpoint",
        [EEventId.OnlinePassEvent] = "icon_key1",
        [EEventId.OnlineLevelRace] = "icon_tires",
        [EEventId.OnlineLevelTime] = "icon_balloon",
        [EEventId.OnlineWinStreakRanking] = "icon_shelldash",
        [EEventId.OnlineStarRanking] = "icon_listar",
    };

    /// <summary>
    /// Keys are compared exactly, so "p2" gives "icon_pack2" while "P2" or "p4" finds nothing.
    /// </summary>
    private static readonly Dictionary<string, string> packs = new() { ["p1"] = "icon_pack1", ["p2"] = "icon_pack2", ["p3"] = "icon_pack3" };

    /// <summary>The key of the picture, empty (and logged) for a reward that has none.</summary>
    public static string GetRewardIconPath(SReward aReward)
    {
        // The first arm that matches wins, so a flag such as IsCoin decides before the class is
        // looked at. The arm with Id 0 has to stand before the general one for the same class,
        // which would otherwise take its cup as well.
        var icon = aReward switch
        {
            { IsCoin: true } => "icon_coin3",
            { IsFurniturePoint: true } => "icon_leaf",
            { IsLife: true } => "icon_heart",
            SRewardItem item => items.GetValueOrDefault(item.ItemId),
            SRewardBuff buff => buffs.GetValueOrDefault(buff.BuffId),
            SRewardCollectEventItem { Id: 0 } => "icon_cup",
            SRewardCollectEventItem => "icon_egg",
            SRewardEventScore score => events.GetValueOrDefault(score.EventId),
            { IsStar: true } => "icon_star",
            SRewardThemeCardPackage pack => packs.GetValueOrDefault(pack.Uid),
            { IsThemeCard: true } => "icon_pack1",
            { IsTicket: true } => "icon_ticket",
            _ => null,
        };
        // An item with GameTimeLock arrives here as "icon_freeze" and leaves as
        // "ui/images/icons/icon_freeze".
        if (icon is not null)
            return folder + icon;
        logger.Debug($"{new string('.', 32)}aReward:{aReward}");
        if (aReward is SRewardItem unknown)
            logger.Debug($"ItemId:{unknown.ItemId}");
        return "";
    }
}
