/*
 * Declares the commands of the star cup as ids with their request and response types, without a
 * check or an effect. Load and LoadRanking go Direct; Settle, which ends the list, is Awaited.
 */
namespace tern.Game;

/// <summary>The cup of stars.</summary>
public static class SStarRankingEventCommands
{
    public static readonly SCommandRow<PbStarRankingEventLoadRequest, PbStarRankingEventLoadResponse> Load = new(SCommand.CMD_STARRANKING_EVENT_LOAD) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbStarRankingLoadInstanceRequest, PbStarRankingLoadInstanceResponse> LoadRanking = new(SCommand.CMD_STARRANKING_EVENT_LODRANKING) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbStarRankingEventSettleRequest, PbStarRankingEventSettleResponse> Settle = new(SCommand.CMD_STARRANKING_EVENT_SETTLE) { Way = ECommandWay.Awaited };
}
