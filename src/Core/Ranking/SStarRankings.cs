/*
 * Holds one cache for each ranking and joins their news into a single Updated event. The ranking
 * classes reach their cache through Open, which lets it refresh and then hands it over. When the
 * player goes, Reset empties the caches but keeps the objects, so subscriptions to them stay
 * valid.
 */
namespace tern.Game;

/// <summary>All rankings of stars. They go with the player, or the next one would see a stranger's rank as their own.</summary>
public sealed class SStarRankings : SSingleton<SStarRankings>, IPlayerFeature
{
    private const int MostRows = 400, MostSeasons = 128;

    public SStarRankings()
    {
        // The property initialisers have run before this body, so All already holds the finished
        // caches.
        foreach (var cache in All) cache.Updated += () => Updated?.Invoke();
    }

    /// <summary>The server has told something new of one of them.</summary>
    public event Action? Updated;

    private static SCommandService Server => SCommandService.Inst;

    internal SPlayerStarRanking Players { get; } =
        new("playerStarRanking.dat", static async () => (await Server.LoadRankingPlayerTop(0, MostRows))?.Ranking);

    internal SPlayerStarRanking PrevPlayers { get; } =
        new("prevPlayerStarRanking.dat", static async () => (await Server.LoadRankingPrevPlayerTop(0, MostRows))?.Ranking);

    internal SUnionStarRanking Unions { get; } =
        new("unionStarRanking.dat", static async () => (await Server.LoadRankingUnionTop(0, MostRows))?.Ranking);

    internal SUnionStarRanking PrevUnions { get; } =
        new("prevUnionStarRanking.dat", static async () => (await Server.LoadRankingPrevUnionTop(0, MostRows))?.Ranking);

    /// <summary>
    /// Without a reply the result is null rather than an empty message, so the cache keeps the
    /// seasons it knows.
    /// </summary>
    internal SPlayerStarRankingHistorys Historys { get; } = new(static async () =>
        await Server.LoadRankingPlayerHistory(0, MostSeasons) is { } reply ? new() { Historys = { reply.Historys } } : null);

    /// <summary>
    /// Waits for the server only while the cache knows nothing. If no answer comes, the cache is
    /// returned all the same, with no rows.
    /// </summary>
    internal static async Task<T> Open<T>(Func<SStarRankings, T> aWhich) where T : ISeasonCache
    {
        var cache = aWhich(Inst);
        await cache.Open();
        return cache;
    }

    /// <summary>
    /// A cache missing here would neither report its news nor be forgotten with the player.
    /// </summary>
    private ISeasonCache[] All => [Players, PrevPlayers, Unions, PrevUnions, Historys];

    void IPlayerFeature.Reset()
    {
        foreach (var cache in All) cache.Forget();
    }
}
