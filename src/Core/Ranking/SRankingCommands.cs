/*
 * Describes the ranking requests: each row binds a command to its request and response types, and
 * SCommandService sends them by it. The running and the previous season share their message types,
 * so the compiler won't notice if their commands are swapped. All of them go the Direct way.
 */
namespace tern.Game;

/// <summary>The rankings of a season.</summary>
public static class SRankingCommands
{
    public static readonly SCommandRow<PbPlayerStarRankingTopRequest, PbPlayerStarRankingTopResponse> PlayerTop = new(SCommand.CMD_RANKING_PLAYER_TOP) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbPlayerStarRankingTopRequest, PbPlayerStarRankingTopResponse> PlayerPrev = new(SCommand.CMD_RANKING_PLAYER_PREV) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbPlayerStarRankingHistoryRequest, PbPlayerStarRankingHistoryResponse> PlayerHistory = new(SCommand.CMD_RANKING_PLAYER_HISTORY) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbUnionStarRankingTopRequest, PbUnionStarRankingTopResponse> UnionTop = new(SCommand.CMD_RANKING_UNION_TOP) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbUnionStarRankingTopRequest, PbUnionStarRankingTopResponse> UnionPrev = new(SCommand.CMD_RANKING_UNION_PREV) { Way = ECommandWay.Direct };
}
