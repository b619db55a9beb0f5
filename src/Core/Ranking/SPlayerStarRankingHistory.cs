namespace tern.Game;

/// <summary>The best players of a season that is over.</summary>
public sealed class SPlayerStarRankingHistory(PbPlayerStarRankingHistory aPbData)
{
    public int Index { get; } = aPbData.Index;
    public string Uid { get; } = aPbData.Uid;
    public long StartAt { get; } = aPbData.StartAt;

    /// <summary>Its last second.</summary>
    public long EndAt { get; } = aPbData.EndAt;

    public IReadOnlyList<SStarRankingPlayer> Players { get; } = [.. SStarRankingPlayer.List(aPbData.Players)];

    /// <summary>All known seasons, the latest first.</summary>
    public static async Task<IReadOnlyList<SPlayerStarRankingHistory>> Historys() => (await SStarRankings.Open(static all => all.Historys)).Seasons;
}

/// <summary>All seasons that are over. One that is known stays as it was, until somebody in it has gone for good.</summary>
public sealed class SPlayerStarRankingHistorys : SeasonCache<PbPlayerStarRankingHistorySave, SPlayerStarRankingHistory>
{
    internal SPlayerStarRankingHistorys(Func<Task<PbPlayerStarRankingHistorySave?>> aFetch)
        : base("playerStarRankingHistorys.dat", aFetch,
            static data => data.Historys.OrderByDescending(static season => season.Index).Select(static season => new SPlayerStarRankingHistory(season)))
    {
    }

    internal IReadOnlyList<SPlayerStarRankingHistory> Seasons => Rows;

    protected override PbPlayerStarRankingHistorySave? Merge(PbPlayerStarRankingHistorySave aFetched)
    {
        var news = aFetched.Historys.Where(season => !Data.Historys.Any(known => known.Uid == season.Uid && Keys(known).SequenceEqual(Keys(season)))).ToList();
        return news.Count == 0 ? null : new() { Historys = { Data.Historys.ExceptBy(news.Select(static season => season.Uid), static season => season.Uid), news } };
    }

    private static IEnumerable<long> Keys(PbPlayerStarRankingHistory season) => season.Players.Select(static player => player.Member.MemberKey);
}
