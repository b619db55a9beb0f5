namespace tern.Game;

/// <summary>A step of a chain of gifts.</summary>
/// <param name="aTarget">What the step needs. Nothing is not enough, whatever a server says: the chain would never end.</param>
/// <param name="aRewards">What it pays.</param>
public abstract class SChainStep(int aTarget, List<SReward> aRewards) : SGift(() => aRewards)
{
    public int Target { get; } = Math.Max(aTarget, 1);
}

/// <summary>Gifts that are earned one after the other, as its screens see it. The last one repeats for ever.</summary>
public interface IChainEvent : ILevelEvent
{
    /// <summary>How far the player must have come.</summary>
    List<SCondition> Conditions { get; }

    /// <summary>Gathered for the current step; it may be enough for several.</summary>
    int Count { get; }

    /// <summary>Claims made so far.</summary>
    int CurrentIndex { get; }

    /// <summary>None without a configured step.</summary>
    SChainStep? Current { get; }

    /// <summary>Claims that can be made one after the other now.</summary>
    int GainCount { get; }

    bool IsActivate();

    bool IsClaimable();

    /// <summary>Takes the current gift; with an ad it pays twice. False when that is not possible now.</summary>
    bool Claim(bool aAdModel);
}

/// <summary>A chain of gifts: the missions count won levels, the chests their stars.</summary>
public abstract class SChainEvent<TSelf> : SSingletonModel<TSelf>, IChainEvent, IPlayerFeature where TSelf : SChainEvent<TSelf>, new()
{
    private readonly SGifts<SChainStep> steps;

    protected SChainEvent() => steps = new SGifts<SChainStep>(() => Configured);

    public abstract List<SCondition> Conditions { get; }

    public int Count { get; protected set; }
    public int CurrentIndex { get; protected set => field = Math.Max(value, 0); }
    public SChainStep? Current => StepAt(CurrentIndex);
    public bool IsTaking => IsActivate();

    public abstract EEventId EventId { get; }

    /// <summary>What is refused while the count is too low.</summary>
    protected abstract ECode NotReached { get; }

    public int GainCount
    {
        get
        {
            var (left, claims) = (Count, 0);
            while (StepAt(CurrentIndex + claims) is { } step && left >= step.Target)
            {
                left -= step.Target;
                claims++;
            }
            return claims;
        }
    }

    public PbLevelEvent? LevelEvent =>
        IsActivate() ? new PbLevelEvent { Score = Count, Target = Current?.Target ?? 0, StageInt = CurrentIndex + 1 } : null;

    public bool IsActivate() => SPlayer.Inst.CheckConditions(Conditions);

    public bool IsClaimable() => Count >= Current?.Target;

    public void AddProgress(int aProgress) => Count += aProgress;

    public abstract void Score(SLevelWin aWin, SLevelLog aLog);

    public abstract int Win(PbLevelCode aLevel, PbLevelLog aLog);

    // Here, or those of an event that needs them would never be called.
    public virtual SEventProgress? Progress => null;

    public virtual SReward? Shown(int aScore) => null;

    public virtual void ScoreAgain(SLevelLog aLog)
    {
    }

    public virtual void Loss()
    {
    }

    public abstract bool Claim(bool aAdModel);

    public abstract void Save(PbSave aSave);

    public abstract void Load(PbSave aSave);

    public abstract void Setup(PbGameData aPbData);

    public void Reset() => Dispose();

    protected abstract IEnumerable<SChainStep> Configured { get; }

    protected int Add(int aScore)
    {
        AddProgress(aScore);
        return aScore;
    }

    internal ECode CheckClaim(int aIndex, int aPower)
    {
        if (!IsActivate() || aIndex > CurrentIndex || aPower is not (1 or 2)) return ECode.ConditionNotMet;
        return aIndex < CurrentIndex ? ECode.Claimed : IsClaimable() ? ECode.Succ : NotReached;
    }

    internal void OnClaimed(int aPower, int aSalt)
    {
        var step = Current!;
        step.Pay(aSalt, aPower);
        Count -= step.Target;
        CurrentIndex++;
    }

    private SChainStep? StepAt(int index) => steps.All is { Length: > 0 } all ? all[Math.Min(index, all.Length - 1)] : null;
}
