/*
 * Sends the ranking requests, pairing each method with its row in SRankingCommands and passing on
 * the part of the list that is wanted. The caches in SStarRankings call these methods to fetch,
 * and take a null result as no answer.
 */
namespace tern.Game;

// The rankings of a season.
public sealed partial class SCommandService
{
    public Task<PbPlayerStarRankingTopResponse?> LoadRankingPlayerTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.PlayerTop, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbPlayerStarRankingTopResponse?> LoadRankingPrevPlayerTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.PlayerPrev, new() { Skip = aSkip, Limit = aLimit });

    /// <summary>
    /// Skip and limit count seasons here, not players: SStarRankings passes its limit of seasons.
    /// </summary>
    public Task<PbPlayerStarRankingHistoryResponse?> LoadRankingPlayerHistory(int aSkip, int aLimit) =>
        Load(SRankingCommands.PlayerHistory, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbUnionStarRankingTopResponse?> LoadRankingUnionTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.UnionTop, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbUnionStarRankingTopResponse?> LoadRankingPrevUnionTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.UnionPrev, new() { Skip = aSkip, Limit = aLimit });
}
