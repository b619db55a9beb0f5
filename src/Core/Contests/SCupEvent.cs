namespace tern.Game;

/// <summary>A cup as its windows show it.</summary>
public interface ICup : ILevelEvent
{
    bool Open { get; }
    List<SCondition> Conditions { get; }

    /// <summary>When it ends for the player; for who has not joined, when it would.</summary>
    long OwnEndAt { get; }

    /// <summary>The player's group; none before their first win in it.</summary>
    SCupInstance? Group { get; }

    /// <summary>What each place wins now.</summary>
    IReadOnlyList<SCupPrize> Prizes { get; }

    bool IsActivate();

    /// <summary>Asks for the ranking as it stands.</summary>
    Task Load();

    /// <summary>Once a second: asks for the next window when the last one is over.</summary>
    Task Tick();

    /// <summary>Takes the prize and leaves the group. None while it is not due.</summary>
    SRewardPackage? Claim();
}

/// <summary>
/// A cup: players collect points until it ends, and each rank has its prize. Who has chosen to take part is in with the next
/// win.
/// </summary>
public abstract class SCupEvent<TSelf, TInstance, TWindow, TMessage> : SOnlineEvent<TSelf, TInstance, TWindow, TMessage>, ICup
    where TSelf : SCupEvent<TSelf, TInstance, TWindow, TMessage>, new()
    where TInstance : SCupInstance, IEventInstance<TMessage>, new()
    where TWindow : class, IEventWindow
    where TMessage : class, ICupInstance, new()
{
    public override SEventProgress? Progress =>
        Instance == null || !IsActivate() ? null : new(Instance.TimeLeft, Instance.IsEnded ? 1 : 0, 0);

    public SCupInstance? Group => Instance;

    public abstract IReadOnlyList<SCupPrize> Prizes { get; }

    /// <summary>Seconds from one window to the next.</summary>
    protected abstract long Round { get; }

    public override long EndOf(long aJoinedAt) => SCupInstance.EndOf(aJoinedAt, EndAt, Round);

    public SRewardPackage? Claim()
    {
        if (Instance is not { IsClaimable: true } instance) return null;
        return Settle(SRewardPackage.NewSalt) ? instance.RewardPackage : null;
    }

    protected abstract bool Settle(uint aSalt);

    /// <summary>The next win counts. After the end no win moves a rank.</summary>
    protected bool Counts => Instance != null ? IsTaking : SPlayLevel.IsEventEnable(EventId) && CheckJoin() == ECode.Succ;

    /// <summary>The first win that counts makes the group.</summary>
    protected TInstance? GroupOf(PbLevelCode aLevel)
    {
        if (aLevel.EventIds.Contains((int)EventId) && IsActivate()) Begin();
        return Instance;
    }

    protected override PbLevelEvent Standing(TInstance aInstance) => new() { Score = aInstance.Score };
}
