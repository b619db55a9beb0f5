namespace tern.Game;

/// <summary>A member of a union. The furthest come first, then who joined earlier.</summary>
public sealed class SUnionMember : IComparable<SUnionMember>
{
    /// <summary>The identity of who leads the union.</summary>
    public const int Leader = 1;

    public long accountId { get; private set; }
    public long joinAt { get; private set; }
    public int identity { get; private set; }

    /// <summary>Lives given to others.</summary>
    public int helpTimes { get; internal set; }

    public SPlayerInfo playerInfo { get; private set; } = new();

    public bool IsLeader => identity == Leader;

    public void Setup(PbUnionMember aPbData)
    {
        (accountId, joinAt, identity, helpTimes) = (aPbData.AccountId, aPbData.JoinAt, aPbData.Identity, aPbData.HelpTimes);
        playerInfo = new SPlayerInfo();
        playerInfo.Setup(aPbData.PlayerInfo);
    }

    public int CompareTo(SUnionMember? aTarget) =>
        aTarget is null ? -1 : (-playerInfo.WinLv, joinAt).CompareTo((-aTarget.playerInfo.WinLv, aTarget.joinAt));
}
