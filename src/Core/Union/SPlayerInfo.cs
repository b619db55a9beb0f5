namespace tern.Game;

// What players see of others in unions and albums.

/// <summary>Another player.</summary>
public sealed class SPlayerInfo
{
    public long AccountId { get; set; }
    public string Name { get; set; } = "";
    public string Avatar { get; set; } = "";
    public int Lv { get; set; }

    /// <summary>Won levels: the level that members are ordered by.</summary>
    public int WinLv { get; set; }

    /// <summary>The name stands there in all colours.</summary>
    public bool ColorName { get; set; }

    public void Setup(PbPlayerInfo? aPbData)
    {
        if (aPbData is null) return;
        (AccountId, Name, Avatar) = (aPbData.AccountId, aPbData.Name, aPbData.Avatar);
        (Lv, WinLv, ColorName) = (aPbData.Lv, aPbData.WinLv, aPbData.ColorName);
    }
}

/// <summary>A union.</summary>
public sealed class SUnionInfo
{
    public int UnionId { get; set; }
    public string Name { get; set; } = "";

    /// <summary>The id of its flag.</summary>
    public int Badge { get; set; }

    public int MemberCount { get; set; }
    public int MemberMaxCount { get; set; }

    public void Setup(PbUnionInfo? aPbData)
    {
        if (aPbData is null) return;
        (UnionId, Name, Badge) = (aPbData.UnionId, aPbData.Name, aPbData.Badge);
        (MemberCount, MemberMaxCount) = (aPbData.MemberCount, aPbData.MemberMaxCount);
    }
}
