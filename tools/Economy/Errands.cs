using Quill.Common;
using tern.Game;
using Tern.GameServer.Tests;

namespace Tern.Economy;

/// <summary>
/// What a player does in the hall, in this order. The rules refuse what is not due, and what the server has to answer is there
/// when the player comes back.
/// </summary>
internal static class Errands
{
    public const string Gifts = "daily gifts", FreeCoins = "free coins", Chests = "star chests", Missions = "to-do list", Hunt = "treasure hunt", Pass = "shop pass",
        Race = "race", Tower = "tower", Cups = "cups", Calendar = "calendar", House = "house", Album = "album", Store = "store";

    public static IReadOnlyList<(string Name, Action Do)> All { get; } =
    [
        (Gifts, static () => SSignInEvent.Inst.Claim()),
        (FreeCoins, static () =>
        {
            // The others of the day cost an ad.
            if (SPurchaseMgr.Inst.GetPurchase("daily") is { DayTimes: 0 }) ShopGame.Buy("daily").Forget();
        }),
        (Chests, static () => Repeat(static () => SStarTreasureChestEvent.Inst.Claim(false))),
        (Missions, static () => Repeat(static () => SPassMissionEvent.Inst.Claim(false))),
        (Hunt, static () =>
        {
            var hunt = SItemCollectEvent.Inst;
            for (var i = 0; i < hunt.Missions.Count; i++) hunt.Claim(i);
            hunt.Check();
        }),
        (Pass, static () =>
        {
            foreach (var step in SPassEvent.Inst.Instance?.Lvs ?? [])
            {
                if (step.IsClaimable) SPassEvent.Inst.ReceiveRewards(step.Index);
                if (step.IsPremiumClaimable) SPassEvent.Inst.ReceivePremiumRewards(step.Index);
            }
            // The coins of a premium pass come with its end.
            if (SPassEvent.Inst.Instance is { IsEnded: true }) SPassEvent.Inst.Settle();
            SPassEvent.Inst.Check();
        }),
        (Race, static () =>
        {
            SLevelRaceEvent.Inst.Settle();
            SLevelRaceEvent.Inst.Join().Forget();
        }),
        (Tower, static () =>
        {
            var tower = SLevelTimeEvent.Inst;
            foreach (var floor in tower.Instance?.Nodes ?? [])
                if (floor.IsClaimable) tower.Receive(floor.Index);
            tower.Check();
        }),
        (Cups, static () =>
        {
            foreach (var cup in (ICup[])[SStarRankingEvent.Inst, SWinStreakRankingEvent.Inst])
            {
                cup.Claim();
                // The prize waits for the last ranking.
                if (cup.Group is { IsEnded: true }) cup.Load().Forget();
                SPlayLevel.EnableEvent(cup.EventId);
            }
        }),
        (Calendar, static () =>
        {
            foreach (var chest in SDailyChallengeEvent.Inst.ShownMonth.Nodes)
                if (chest.IsClaimable) chest.Receive();
        }),
        (Album, static () =>
        {
            var album = SThemeCollectSystem.Inst;
            foreach (var set in album.Themes.SelectMany(static theme => theme.Childs))
                if (set is { Completed: true, Received: false }) set.Receive();
            album.ConvertibleCards2Ticket();
            // The dearest box is worth the wait.
            Repeat(() => album.OpenBox(SGameConfig.Inst.ThemeCollectConfig.SortBoxs.Count - 1) != null);
        }),
        (House, Furnish),
        (Store, static () =>
        {
            if (SPurchaseMgr.Inst.BeginnerBundle is { } bundle) ShopGame.Buy(bundle.Uid).Forget();
            else if (SVipPassEvent.Inst is { ActiveAt: < 1 } vip && vip.CheckConditions(false)) ShopGame.Buy("vipPassEvent").Forget();
            else if (SPassEvent.Inst.Instance is { Premium: false, Uid.Length: > 0 }) ShopGame.Buy("passEvent").Forget();
            foreach (var day in SVipPassEvent.Inst.Days.Keys.ToList()) SVipPassEvent.Inst.Claim(day);
        }),
    ];

    /// <summary>The cheapest piece for each empty place, room after room; then all the others.</summary>
    private static void Furnish()
    {
        var house = SHomeDecorationSystem.Inst;
        foreach (var room in house.SortRooms)
        {
            if (room is { Unlockable: true, Unlocked: false }) room.Unlock();
            if (room is { Unlocked: true, Cleaned: false }) room.Clean();
            Repeat(() => room.Positions.Values.Where(static place => place is { IsEmpty: true, IsOpen: true })
                .Select(static place => place.Furnitures.MinBy(static piece => piece.Price)!).MinBy(static piece => piece.Price)?.Buy() == true);
            if (room is { Completed: true, Received: false }) room.Receive();
        }
        if (house.SortRooms.Exists(static room => room is { IsValid: true, Completed: false })) return;
        Repeat(() => house.Furnitures.Values.Where(static piece => !piece.Owned).MinBy(static piece => piece.Price)?.Buy() == true);
    }

    private static void Repeat(Func<bool> step)
    {
        while (step())
        {
        }
    }
}
