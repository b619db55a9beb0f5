/*
 * Declares the commands of the win streak cup as ids with their request and response types,
 * without a check or an effect. Load and LoadRanking, which has its own messages, go Direct;
 * Settle is Awaited.
 */
namespace tern.Game;

/// <summary>The cup of wins in a row.</summary>
public static class SWinStreakRankingEventCommands
{
    public static readonly SCommandRow<PbWinStreakRankingEventLoadRequest, PbWinStreakRankingEventLoadResponse> Load = new(SCommand.CMD_WINSTREAKRANKING_EVENT_LOAD) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbWinStreakRankingLoadInstanceRequest, PbWinStreakRankingLoadInstanceResponse> LoadRanking = new(SCommand.CMD_WINSTREAKRANKING_EVENT_LODRANKING) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbWinStreakRankingEventSettleRequest, PbWinStreakRankingEventSettleResponse> Settle = new(SCommand.CMD_WINSTREAKRANKING_EVENT_SETTLE) { Way = ECommandWay.Awaited };
}
