/*
 * Supplies DriftPlays.All with weighted moves in the events, through which the drift and kill runs
 * reach them. Where steps exclude each other, the result of the first decides whether the next is
 * tried.
 */
using Quill.Common;
using tern.Game;

namespace Tern.Tests;

/// <summary>What players do in the events that levels feed. The rules refuse what is not due.</summary>
internal static class EventPlays
{
    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        new("daily gift", 2, static (_, _) => SSignInEvent.Inst.Claim()),
        new("star chest", 2, static (_, random) => SStarTreasureChestEvent.Inst.Claim(random.Next(2) == 0)),
        new("mission", 2, static (_, random) => SPassMissionEvent.Inst.Claim(random.Next(2) == 0)),
        new("hunt", 3, static (_, random) =>
        {
            // Claims only when Take returns false; the index runs from 0 to 5, whether or not such
            // a mission is due.
            if (!SItemCollectEvent.Inst.Take()) SItemCollectEvent.Inst.Claim(random.Next(6));
        }),
        new("pass", 4, static (_, random) =>
        {
            // One step for each draw: join while there is no pass, else settle, and only when that
            // returns false ask for rewards, with 1 to 11.
            if (SPassEvent.Inst.Instance == null) SPassEvent.Inst.Join().Forget();
            else if (!SPassEvent.Inst.Settle()) SPassEvent.Inst.ReceiveRewards(random.Next(1, 12));
        }),
        new("come back after days", 2, static (game, random) =>
        {
            SCommandService.Inst.CmdPause();
            // 20 hours can end on the same day, while 89 pass at least three midnights.
            game.Test.Clock.Shift(TimeSpan.FromHours(random.Next(20, 90)));
            SPlayer.Inst.Tick();
            SCommandService.Inst.CmdResume();
        }),
        new("race", 3, static (_, _) =>
        {
            if (!SLevelRaceEvent.Inst.Settle()) SLevelRaceEvent.Inst.Join().Forget();
        }),
        new("tower", 4, static (_, random) =>
        {
            SLevelTimeEvent.Inst.Check();
            SLevelTimeEvent.Inst.Receive(random.Next(4));
        }),
        new("cups", 4, static (_, random) =>
        {
            ICup cup = random.Next(2) == 0 ? SStarRankingEvent.Inst : SWinStreakRankingEvent.Inst;
            SPlayLevel.EnableEvent(cup.EventId);
            // The load is not awaited, so the claim below may run before its reply has come.
            cup.Load().Forget();
            cup.Claim();
        }),
    ];
}
