namespace tern.Game;

/// <summary>A player in the ranking of a season.</summary>
public sealed class SStarRankingPlayer
{
    public SStarRankingPlayer(PbStarRankingPlayer aPbData)
    {
        Member.Setup(aPbData.Member);
        Player.Setup(aPbData.Player);
    }

    public SRankingMember Member { get; } = new();
    public SRankingPlayer Player { get; } = new();

    /// <summary>In the order of a message. Of two rows of the same player the later one holds, in the place of the first.</summary>
    internal static IEnumerable<SStarRankingPlayer> List(IEnumerable<PbStarRankingPlayer> aRows) =>
        aRows.GroupBy(static row => row.Member?.MemberKey).Select(static rows => new SStarRankingPlayer(rows.Last()));
}

/// <summary>How the players of a season stand.</summary>
public sealed class SPlayerStarRanking : SeasonCache<PbPlayerStarRanking, SStarRankingPlayer>
{
    internal SPlayerStarRanking(string aFile, Func<Task<PbPlayerStarRanking?>> aFetch)
        : base(aFile, aFetch, static data => SStarRankingPlayer.List(data.Players))
    {
    }

    public int Index => Data.Index;
    public string Uid => Data.Uid;
    public long StartAt => Data.StartAt;

    /// <summary>Its last second; 0 while nothing is known.</summary>
    public long EndAt => Data.EndAt;

    public IReadOnlyList<SStarRankingPlayer> Players => Rows;

    /// <summary>The player's own row, with rank 0 while they have no star.</summary>
    public SStarRankingPlayer? Self => Data.Self is { } self ? new(self) : null;

    /// <summary>The season that runs.</summary>
    public static Task<SPlayerStarRanking> Current() => SStarRankings.Open(static all => all.Players);

    /// <summary>The season before it.</summary>
    public static Task<SPlayerStarRanking> Prev() => SStarRankings.Open(static all => all.PrevPlayers);

    protected override PbPlayerStarRanking Merge(PbPlayerStarRanking aFetched)
    {
        if (aFetched.Uid == Uid) aFetched.Self ??= Data.Self;
        return aFetched;
    }
}
