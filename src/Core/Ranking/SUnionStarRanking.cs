namespace tern.Game;

/// <summary>A union in the ranking of a season.</summary>
public sealed class SStarRankingUnion
{
    public SStarRankingUnion(PbStarRankingUnion aPbData)
    {
        Member.Setup(aPbData.Member);
        Union.Setup(aPbData.Union);
    }

    public SRankingMember Member { get; } = new();
    public SRankingUnion Union { get; } = new();
}

/// <summary>How the unions of a season stand.</summary>
public sealed class SUnionStarRanking : SeasonCache<PbUnionStarRanking, SStarRankingUnion>
{
    internal SUnionStarRanking(string aFile, Func<Task<PbUnionStarRanking?>> aFetch)
        : base(aFile, aFetch, static data => data.Unions.GroupBy(static row => row.Member?.MemberKey).Select(static rows => new SStarRankingUnion(rows.Last())))
    {
    }

    public int Index => Data.Index;
    public string Uid => Data.Uid;
    public long StartAt => Data.StartAt;

    /// <summary>Its last second; 0 while nothing is known.</summary>
    public long EndAt => Data.EndAt;

    public IReadOnlyList<SStarRankingUnion> Unions => Rows;

    /// <summary>The row of the player's own union, with rank 0 while it has no star; none without a union.</summary>
    public SStarRankingUnion? Self => Data.Self is { } self ? new(self) : null;

    /// <summary>The season that runs.</summary>
    public static Task<SUnionStarRanking> Current() => SStarRankings.Open(static all => all.Unions);

    /// <summary>The season before it.</summary>
    public static Task<SUnionStarRanking> Prev() => SStarRankings.Open(static all => all.PrevUnions);
}
