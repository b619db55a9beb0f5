using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Pack;

/// <summary>Checks that every name in the configuration leads somewhere, so that no player ever meets a hole in it.</summary>
public sealed class ConfigReferences(PbGameConfig game, IContentNames content, MessageReader source)
{
    private const int MostGoods = 8;

    // The walls that levels cycle through, and the features that the hall can recommend, are fixed in the game's code.
    private static readonly string[] levelWalls = ["w5", "w2", "w3", "w11", "w13", "w14", "w15"];
    private static readonly string[] recommended =
        ["homeDecoration", "themeCollect", "dailyChallenge", "signin", "itemCollect", "pass", "levelTime", "levelRacing", "winRanking", "starRanking"];

    private readonly HashSet<string> cards = [.. game.Cards.Select(card => card.Name)];
    private readonly PbThemeCollectConfig album = game.ThemeCollectConfig ?? new();
    private readonly PbHomeDecorationConfig home = game.HomeDecorationConfig ?? new();

    public void Check()
    {
        foreach (var (message, at) in source.Messages)
            Check(message, at);
    }

    private void Check(IMessage message, SourceNode at)
    {
        switch (message)
        {
            case PbReward reward:
                Reward(reward, at);
                break;
            case PbCondition condition:
                Need(condition.Type is 1 or 2, at, "type", $"{condition.Type} is no kind of condition (1 level, 2 stars)");
                break;

            case PbGameConfig:
                Game(at);
                break;
            case PbItemConfig item:
                Need(item.Batch > 0 && item.Price >= 0, at, "batch", "an item is sold at least once, for a price of 0 or more");
                Text($"item.{item.Id}.name", at);
                break;
            case PbCardConfig card:
                Picture((card.Group == SGameConfig.COLLECT_CARD_GROUP ? "pieces/collect/" : "cards/") + card.Name, at, "name");
                break;
            case PbAvatarConfig avatar:
                Picture($"ui/images/avatars/avatar_{avatar.Id}", at, "id");
                break;
            case PbFlagConfig flag:
                Picture($"ui/images/flags/{flag.Icon}", at, "icon");
                break;
            case PbWallConfig wall:
                All(wall.UsableCardStyles, at, "usableCardStyles", cards.Contains, "card");
                break;
            case PbCardStyleGroupConfig group:
                All(group.CardStyles, at, "cardStyles", cards.Contains, "card");
                break;
            case PbDesignLevelConfig design:
                All(design.UsableCardStyles, at, "usableCardStyles", cards.Contains, "card");
                break;
            case PbItemCollectConfig collect:
                Need(cards.Contains(collect.ItemUid), at, "itemUid", $"there is no card \"{collect.ItemUid}\"");
                Need(collect.Duration > 0, at, "duration", "a hunt takes time");
                Need(collect.Missions.Count > 0, at, "missions", "a hunt needs something to reach");
                Need(collect.Missions.Zip(collect.Missions.Skip(1)).All(pair => pair.First.ItemCount < pair.Second.ItemCount), at, "missions", "each reward of a hunt needs more than the last");
                break;
            case PbItemCollectMissionConfig mission:
                Need(mission.ItemCount > 0, at, "itemCount", "a reward needs at least one found thing");
                break;
            case PbPassMissionConfig mission:
                Need(mission.TargetLvs > 0, at, "targetLvs", "a mission needs at least one level");
                break;
            case PbStarTreasureChestConfig chest:
                Need(chest.TargetStars > 0, at, "targetStars", "a chest needs at least one star");
                break;
            case PbSignInEventConfig gifts:
                Need(gifts.Days.Count % 7 == 0 && gifts.Days.Count > 0, at, "days", "daily gifts come in whole weeks");
                Need(gifts.Days.All(day => day.Rewards.Count > 0), at, "days", "each day needs a gift");
                break;

            case PbExtendLevelConfig level:
                Need(content.HasLevel(level.LevelNumber), at, "levelNumber", $"there is no level \"{level.LevelNumber}\"");
                break;
            case PbChallengeLevelConfig level:
                Need(content.HasLevel(level.LevelNumber), at, "levelNumber", $"there is no level \"{level.LevelNumber}\"");
                break;

            case PbPurchaseConfig offer:
                Picture($"ui/images/icons/{offer.Icon}", at, "icon");
                if (offer.Type == "pack")
                {
                    Text($"pruchase.{offer.Uid}.title", at);
                    Text($"pruchase.{offer.Uid}.desc", at);
                    Pack(offer.Rewards, at);
                }
                Need(offer.Status == SPurchaseConfig.STATUS_OFF || offer.Rewards.Count > 0, at, "rewards", "an offer that is shown needs rewards");
                break;
            case PbPurchasesConfig offers:
                foreach (var offer in offers.Purchases.Values.Where(static offer => offer.Type == SPurchaseConfig.TYPE_DAILY).Skip(1))
                    Need(false, at, $"purchases/{offer.Uid}/type", "there is a daily offer already");
                break;
            case PbNoAdEventConfig pack:
                Product(pack.Sku, at, "sku");
                Pack(pack.Rewards, at);
                break;
            case PbVipPassEventConfig pass:
                Product(pass.Sku, at, "sku");
                break;
            case PbPassEventConfig pass:
                Product(pass.PremiumSku, at, "premiumSku");
                Need(pass is { Duration: > 0, CoinRounds: > 0 }, at, "duration", "a pass and the way to its coins take something");
                Need(pass.Lvs.Count > 0, at, "lvs", "a pass needs steps");
                for (var step = 1; step < pass.Lvs.Count; step++)
                    Need(pass.Lvs[step - 1].Quantity < pass.Lvs[step].Quantity, at, $"lvs/{step}", "each step of a pass needs more than the last");
                break;
            case PbDailyChallengeEventConfig calendar:
                // 2024 was a leap year.
                for (var month = 1; month <= 12; month++)
                    Need(calendar.Months.ElementAtOrDefault(month - 1)?.Days.Count >= STime.MonthDays(2024, month), at, $"months/{month - 1}/days", $"month {month} has fewer days than the calendar");
                break;
            case PbThemeCollectConfig:
                Album(at);
                break;
            case PbThemeCollectPoolUnitConfig unit:
                Need(album.Cards.ContainsKey(unit.Uid), at, "uid", $"the album has no card \"{unit.Uid}\"");
                break;
            case PbThemeCollectPackageConfig pack:
                Need(pack.MinCount <= pack.MinCardPool.Count, at, "minCount", "the pack holds more sure cards than their pool");
                Need(pack.TotalCount - pack.MinCount <= pack.NormalCardPool.Count, at, "totalCount", "the pack holds more cards than its pool");
                break;
            case PbHomeDecorationConfig:
                Home(at);
                break;
            case PbServerConfig server:
                Server(server, at);
                break;
            case PbRecommendGuideConfig guide:
                Need(recommended.Contains(guide.Key), at, "key", $"there is no feature \"{guide.Key}\" to recommend");
                break;
        }
    }

    private void Game(SourceNode at)
    {
        Need(game.Version is { V: "", Num: > 0 }, at, "version", "the configuration needs a version with a number; its text is made here");
        Need(game.EventScheduleConfig is not null, at, "eventScheduleConfig", "the schedule of events is missing");
        Need(game.PurchasesConfig is not null, at, "purchasesConfig", "the offers are missing");
        Need(game.LifeMax > 0 && game.LifeRecoverDuration > 0, at, "lifeMax", "lives need a maximum and a time to recover");
        All(levelWalls, at, "walls", game.Walls.ContainsKey, "wall");

        Keys(game.Items, item => item.Id, at, "items");
        Keys(game.Avatars, avatar => avatar.Id, at, "avatars");
        Keys(game.Flags, flag => flag.Id, at, "flags");
        Keys(game.Walls, wall => wall.Uid, at, "walls");
        Keys(game.PurchasesConfig?.Purchases, offer => offer.Uid, at, "purchasesConfig/purchases");
    }

    private void Album(SourceNode at)
    {
        Keys(album.Packages, pack => pack.Uid, at, "packages");
        Keys(album.Cards, card => card.Uid, at, "cards");
        Keys(album.Boxes, box => box.Uid, at, "boxes");
        foreach (var (themeId, theme) in album.Themes)
        {
            foreach (var (setId, set) in theme.Childs)
            {
                Text($"themecollecthelp.{themeId}.child.{setId}", at, $"themes/{themeId}/childs/{setId}");
                Picture(AlbumPicture(themeId, set, set.Icon, $"img_avatar_{set.Uid}"), at, $"themes/{themeId}/childs/{setId}");
            }
        }
        foreach (var card in album.Cards.Values)
        {
            if (album.Themes.GetValueOrDefault(card.Theme)?.Childs.GetValueOrDefault(card.Sid) is { } set)
            {
                Text($"themecollecthelp.{card.Theme}.child.{card.Sid}.card.{card.Uid}", at, $"cards/{card.Uid}");
                Picture(AlbumPicture(card.Theme, set, card.Icon, $"card_worldtrip_{set.Uid}_{card.Id:00}"), at, $"cards/{card.Uid}");
            }
            else
            {
                Need(false, at, $"cards/{card.Uid}", $"the card \"{card.Uid}\" belongs to no set");
            }
        }
    }

    private static string AlbumPicture(int theme, PbThemeCollectChildConfig set, string icon, string otherwise) =>
        $"album/ThemeCollect/Cards/t{theme}/{set.Uid}/{(icon.Length > 0 ? icon : otherwise)}";

    private void Home(SourceNode at)
    {
        Keys(home.Rooms, room => room.Uid, at, "rooms");
        Keys(home.Furnitures, piece => piece.Uid, at, "furnitures");
        foreach (var room in home.Rooms.Values)
        {
            Text($"homedecoration.{room.Uid}", at, $"rooms/{room.Uid}");
            Need(room.PrevUid.Length == 0 || home.Rooms.ContainsKey(room.PrevUid), at, $"rooms/{room.Uid}", $"there is no room \"{room.PrevUid}\"");
            All(room.Positions.Values.Select(place => place.PrevUid).Where(uid => uid.Length > 0), at, $"rooms/{room.Uid}", room.Positions.ContainsKey, $"place in {room.Uid}");
        }
        foreach (var piece in home.Furnitures.Values)
        {
            var place = home.Rooms.GetValueOrDefault(piece.RoomUid)?.Positions.GetValueOrDefault(piece.PositionUid);
            Need(place is not null, at, $"furnitures/{piece.Uid}", $"\"{piece.Uid}\" has no place \"{piece.PositionUid}\" in a room \"{piece.RoomUid}\"");
            Picture($"home/{piece.Icon}", at, $"furnitures/{piece.Uid}");
        }
    }

    private void Server(PbServerConfig server, SourceNode at)
    {
        Need(server.LevelDifficultyDownTimes > 0, at, "levelDifficultyDownTimes", "must be 1 or more");
        Need(server.LevelScoreAverage > 0, at, "levelScoreAverage", "must be 1 or more");
        string[] packs = [server.HardLevelThemeCardPacakge, server.NormalLevelThemeCardPacakge, server.ChallengeLevelThemeCardPacakge];
        All(packs.Where(uid => uid.Length > 0), at, "hardLevelThemeCardPacakge", album.Packages.ContainsKey, "card pack");
    }

    /// <summary>What has a window of its own is priced by an offer that the shop doesn't show.</summary>
    private void Product(string sku, SourceNode at, string field) =>
        Need(game.PurchasesConfig?.Purchases.Values.Any(offer => offer.Sku == sku && offer.Status == SPurchaseConfig.STATUS_OFF) == true, at, field,
            $"no offer of status 0 sells \"{sku}\"");

    private void Pack(IEnumerable<PbReward> rewards, SourceNode at) =>
        Need(rewards.Count(static reward => reward.Type != 1) <= MostGoods, at, "rewards", $"a pack has room for {MostGoods} rewards besides its coins");

    private void Reward(PbReward reward, SourceNode at)
    {
        Need(reward.Amount > 0, at, "amount", "a reward needs an amount above 0");
        switch (reward.Type)
        {
            case 1 or 2 or 10 or 11:
                break;
            case 3:
                Need(game.Items.ContainsKey(reward.Id), at, "id", $"there is no item {reward.Id}");
                break;
            case 4:
                Need(reward.Id != 0 && Enum.IsDefined((EBuffId)reward.Id), at, "id", $"there is no buff {reward.Id}");
                break;
            case 8:
                Need(album.Packages.ContainsKey(reward.Uid), at, "uid", $"the album has no card pack \"{reward.Uid}\"");
                break;
            case 9:
                Need(album.Cards.ContainsKey(reward.Uid), at, "uid", $"the album has no card \"{reward.Uid}\"");
                break;
            default:
                Need(false, at, "type", $"{reward.Type} is no kind of reward");
                break;
        }
    }

    private void Picture(string key, SourceNode at, string field) => Need(content.HasPicture(key), at, field, $"there is no picture \"{key}\"");

    private void Text(string key, SourceNode at, string field = "") => Need(content.HasText(key), at, field, $"there is no text \"{key}\"");

    private void Keys<TKey, TValue>(IDictionary<TKey, TValue>? map, Func<TValue, TKey> own, SourceNode at, string path)
        where TKey : notnull
    {
        foreach (var (key, value) in map ?? new Dictionary<TKey, TValue>())
            Need(key.Equals(own(value)), at, $"{path}/{key}", $"the entry \"{key}\" calls itself \"{own(value)}\"");
    }

    private void All(IEnumerable<string> names, SourceNode at, string field, Func<string, bool> exists, string what)
    {
        foreach (var name in names)
            Need(exists(name), at, field, $"there is no {what} \"{name}\"");
    }

    /// <summary>Reports at the line to which the names between "/" lead, as far as the source has them.</summary>
    private void Need(bool right, SourceNode at, string path, string text)
    {
        if (right)
            return;
        foreach (var name in path.Split('/'))
            at = at.Members.FirstOrDefault(member => member.Name == name).Value ?? (int.TryParse(name, out var index) ? at.Items.ElementAtOrDefault(index) : null) ?? at;
        source.Report(at, text);
    }
}
