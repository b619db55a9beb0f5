namespace tern.Game;

// Who stands where in a ranking: of a cup, of a season's players or unions.

/// <summary>A place in a ranking.</summary>
public sealed class SRankingMember
{
    /// <summary>The account of a player, the number of a union.</summary>
    public long MemberKey { get; set; }

    public int Rank { get; set; }
    public int Score { get; set; }

    public PbRankingMember PbData => new() { MemberKey = MemberKey, Rank = Rank, Score = Score };

    public void Setup(PbRankingMember? aPbData)
    {
        if (aPbData is not null)
            (MemberKey, Rank, Score) = (aPbData.MemberKey, aPbData.Rank, aPbData.Score);
    }
}

/// <summary>A player as rankings show them.</summary>
public sealed class SRankingPlayer
{
    public string Name { get; set; } = "";
    public string Avatar { get; set; } = "";
    public int Lv { get; set; }
    public int WinLv { get; set; }

    /// <summary>The name stands there in all colours.</summary>
    public bool ColorName { get; set; }

    public SRankingUnion? Union { get; set; }

    public PbRankingPlayer PbData => new() { Name = Name, Avatar = Avatar, Lv = Lv, WinLv = WinLv, ColorName = ColorName, Union = Union?.PbData };

    /// <summary>A message without a union leaves the one known.</summary>
    public void Setup(PbRankingPlayer? aPbData)
    {
        if (aPbData is null) return;
        (Name, Avatar, Lv, WinLv, ColorName) = (aPbData.Name, aPbData.Avatar, aPbData.Lv, aPbData.WinLv, aPbData.ColorName);
        if (aPbData.Union is { } union) (Union = new()).Setup(union);
    }
}

/// <summary>A union as rankings show it.</summary>
public sealed class SRankingUnion
{
    public int UnionId { get; set; }
    public string Name { get; set; } = "";

    /// <summary>The id of its flag.</summary>
    public int Badge { get; set; }

    public int MemberCount { get; set; }
    public int MemberMaxCount { get; set; }
    public int HelpTimes { get; set; }
    public int WeekHelpTimes { get; set; }

    public PbRankingUnion PbData => new()
    {
        UnionId = UnionId,
        Name = Name,
        Badge = Badge,
        MemberCount = MemberCount,
        MemberMaxCount = MemberMaxCount,
        HelpTimes = HelpTimes,
        WeekHelpTimes = WeekHelpTimes,
    };

    public void Setup(PbRankingUnion? aPbData)
    {
        if (aPbData is null) return;
        (UnionId, Name, Badge) = (aPbData.UnionId, aPbData.Name, aPbData.Badge);
        (MemberCount, MemberMaxCount) = (aPbData.MemberCount, aPbData.MemberMaxCount);
        (HelpTimes, WeekHelpTimes) = (aPbData.HelpTimes, aPbData.WeekHelpTimes);
    }
}
