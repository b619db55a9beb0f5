namespace tern.Game;

/// <summary>A player in the ranking of a cup.</summary>
public abstract class SCupMember
{
    protected SCupMember(PbRankingMember? aMember, PbRankingPlayer? aPlayer)
    {
        Member.Setup(aMember);
        Player.Setup(aPlayer);
    }

    public SRankingMember Member { get; } = new();
    public SRankingPlayer Player { get; } = new();
}

/// <summary>
/// The group in which the player competes for a cup. It grows while it runs. What it pays follows from the rank after the
/// end, so the game must have seen that ranking first.
/// </summary>
public abstract class SCupInstance : SOnlineEventInstance
{
    private readonly List<SCupMember> members = [];
    private long rankedAt;
    private SGift? prize;

    /// <summary>The player's own points, as this device counts them.</summary>
    public int Score { get; private set; }

    /// <summary>In the server's order.</summary>
    public IReadOnlyList<SCupMember> Members => members;

    /// <summary>What each place wins.</summary>
    public abstract IReadOnlyList<SCupPrize> Prizes { get; }

    /// <summary>None while the server has not ranked the player.</summary>
    public SCupMember? Self => members.Find(member => member.Member.MemberKey == AccountId);

    public List<SReward> SelfRewards => Self is { } self && PrizeOf(self.Member.Rank) is { } place ? place.Rewards : [];

    public SRewardPackage RewardPackage => Prize.RewardPackage;

    /// <summary>The cup is over, and the player's last rank is known: a ranking that was on its way at the end is none.</summary>
    public bool IsClaimable => IsEnded && rankedAt > EndAt + Rounding && Self != null;

    internal override bool IsDue => base.IsDue && IsDueAt(rankedAt) && Self != null;

    private SGift Prize => prize ??= new SGift(() => SelfRewards);

    /// <summary>Who stands behind the last prize gets that one.</summary>
    /// <param name="aPlace">Counted from 1.</param>
    public SCupPrize? PrizeOf(int aPlace) => Prizes.Count == 0 ? null : Prizes[aPlace >= 1 && aPlace <= Prizes.Count ? aPlace - 1 : Prizes.Count - 1];

    /// <summary>
    /// When the group of somebody ends who joins a window. On its last day it runs to the end of the next one, or two levels in
    /// the last minutes would win the first prize.
    /// </summary>
    /// <param name="aJoinedAt">The moment of joining.</param>
    /// <param name="aWindowEnd">The end of the window that runs then.</param>
    /// <param name="aRound">From one window to the next.</param>
    public static long EndOf(long aJoinedAt, long aWindowEnd, long aRound) =>
        aWindowEnd - aJoinedAt < STime.SEC_PER_DAY ? aWindowEnd + aRound : aWindowEnd;

    /// <summary>Own points leave the ranking behind, also one from after the end that a clock set ahead has shown.</summary>
    public void AddScore(int aScore)
    {
        var counted = Counted(aScore);
        if (counted != 0) (Score, rankedAt) = (Score + counted, 0);
    }

    internal override void Pay(int aSalt) => Prize.Receive(aSalt);

    /// <summary>Takes the ranking place by place; nobody ever leaves a group.</summary>
    protected void SetupRanking(ICupInstance aPbData, List<SCupMember> aRanking)
    {
        Confirm(aPbData);
        Score = aPbData.Score;
        if (aRanking.Count > 0) (rankedAt, prize) = (STime.ServerNowAt(), null);
        members.RemoveRange(0, Math.Min(aRanking.Count, members.Count));
        members.InsertRange(0, aRanking);
    }

    protected void Write(ICupInstance aPbData)
    {
        (aPbData.Uid, aPbData.InstanceId, aPbData.AccountId) = (Uid ?? "", InstanceId, AccountId);
        (aPbData.BeginAt, aPbData.EndAt, aPbData.Score) = (BeginAt, EndAt, Score);
    }
}
