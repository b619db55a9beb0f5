namespace tern.Game;

/// <summary>
/// A contest that the server opens for a window of time. The player's own part in it stays until it is settled, also when
/// the next window runs already, and never comes back after that. Only the server keeps it: each login brings it, and each
/// reply to a level.
/// </summary>
public abstract class SOnlineEvent<TSelf, TInstance, TWindow, TMessage> : SSingletonModel<TSelf>, IPlayerFeature, ILevelEvent
    where TSelf : SOnlineEvent<TSelf, TInstance, TWindow, TMessage>, new()
    where TInstance : SOnlineEventInstance, IEventInstance<TMessage>, new()
    where TWindow : class, IEventWindow
    where TMessage : class, IEventInstance, new()
{
    private int settledId;
    private int askAgainAt;

    public long AccountId { get; private set; }
    public long PrevEndAt { get; private set; }

    // The window in which players may join.
    public long BeginAt { get; private set; }
    public long EndAt { get; private set; }

    /// <summary>When it ends for the player; for who has not joined, when it would.</summary>
    public long OwnEndAt => Instance?.EndAt ?? EndOf(STime.ServerNowAt());

    /// <summary>The player's part; none before they have joined and once it is settled.</summary>
    public TInstance? Instance
    {
        get;
        private set => Set(ref field, value);
    }

    /// <summary>It runs, or something of it still waits for the player.</summary>
    public bool Open => Instance != null || IsWindowOpen;

    /// <summary>The next win counts.</summary>
    public virtual bool IsTaking => Instance is { IsEnded: false };

    /// <summary>What the server keeps of it; after its end only that it is settled.</summary>
    public TMessage? PbData => Instance?.PbData ?? (settledId > 0 ? new TMessage { InstanceId = settledId, Settled = true } : null);

    public abstract EEventId EventId { get; }
    public abstract List<SCondition> Conditions { get; }
    public virtual SEventProgress? Progress => null;
    public virtual SReward? Shown(int aScore) => new SRewardEventScore(EventId, aScore);

    bool IPlayerFeature.IsOnline => true;
    string IPlayerFeature.Commands => CommandPath;
    PbLevelEvent? IPlayerFeature.LevelEvent =>
        !Open ? null : !IsActivate() ? new() { Status = 1 } : Instance == null ? new() { Status = 2 } : Standing(Instance);

    /// <summary>How the paths of its own commands begin.</summary>
    protected abstract string CommandPath { get; }

    private bool IsWindowOpen => STime.ServerNowAt() is var now && BeginAt <= now && now <= EndAt;

    /// <summary>When it ends for who joins at that moment.</summary>
    public virtual long EndOf(long aJoinedAt) => EndAt;

    /// <summary>The player has come far enough.</summary>
    public bool IsActivate() => SPlayer.Inst.CheckConditions(Conditions);

    public abstract void Score(SLevelWin aWin, SLevelLog aLog);

    public abstract int Win(PbLevelCode aLevel, PbLevelLog aLog);

    public virtual void ScoreAgain(SLevelLog aLog)
    {
    }

    public virtual void Loss()
    {
    }

    public abstract void Setup(PbGameData aPbData);

    public void SetupEvent(TWindow? aPbData)
    {
        if (aPbData == null) return;
        (AccountId, PrevEndAt) = (aPbData.AccountId, aPbData.PrevEndAt);
        // Without its rules a window doesn't count.
        if (!aPbData.HasConfig) return;
        SetupConfig(aPbData);
        SetWindow(aPbData.BeginAt, aPbData.EndAt);
        if (logger.IsDebugEnabled) logger.Debug($"Setup Event Config: BeginAt={STime.ToLocalString(BeginAt)}, EndAt={STime.ToLocalString(EndAt)}");
    }

    /// <summary>Takes the server's instance over the one that was joined here. A settled one never returns.</summary>
    public void SetupInstance(TMessage? aPbData)
    {
        if (aPbData == null) return;
        if (aPbData.Settled)
        {
            if (Instance == null || Instance.InstanceId == aPbData.InstanceId) (Instance, settledId) = (null, aPbData.InstanceId);
            return;
        }
        if (settledId > 0 && aPbData.InstanceId == settledId) return;
        if (Instance is not { } instance || (instance.InstanceId > 0 && instance.InstanceId != aPbData.InstanceId)) Instance = new TInstance();
        Instance!.Setup(aPbData);
        if (logger.IsDebugEnabled) logger.Debug($"Setup Instance: BeginAt={STime.ToLocalString(aPbData.BeginAt)}, EndAt={STime.ToLocalString(aPbData.EndAt)}");
    }

    /// <summary>Asks for the next window when the last one that is known is over; at most once a minute, for there may be a pause.</summary>
    public async Task Tick()
    {
        var now = STime.ServerNowAt();
        if (EndAt >= now || now < askAgainAt || !SPlayer.Inst.Connected) return;
        askAgainAt = now + STime.SEC_PER_MIN;
        await Load();
    }

    /// <summary>Asks for the present state.</summary>
    public abstract Task Load();

    public void Reset() => Dispose();

    bool IPlayerFeature.CorrectDates()
    {
        askAgainAt = 0;
        return Instance?.CorrectDates() ?? false;
    }

    internal void SetWindow(long aBeginAt, long aEndAt) => (BeginAt, EndAt) = (aBeginAt, aEndAt);

    /// <summary>Takes part from now on; the server confirms it later.</summary>
    internal void Begin()
    {
        if (Instance != null) return;
        var instance = new TInstance();
        CopyConfig(instance);
        instance.Begin(AccountId, BeginAt, OwnEndAt);
        Instance = instance;
    }

    /// <summary>The reply to a joining. While later commands wait, how it stands there is older than what the game holds.</summary>
    internal void OnJoined(string aPath, TMessage? aPbData)
    {
        if (aPbData == null) return;
        if (SServerState.CanTake(aPath)) SetupInstance(aPbData);
        else if (Instance is { IsLocal: true }) Instance.Confirm(aPbData);
    }

    /// <summary>Who takes part already gets the same instance again.</summary>
    internal ECode CheckJoin() =>
        Instance != null ? ECode.Succ : !IsWindowOpen ? ECode.EventNotOpen : IsActivate() ? ECode.Succ : ECode.ConditionNotMet;

    internal ECode CheckSettle() => Instance == null ? settledId > 0 ? ECode.Settled : ECode.NotInEvent : Instance.IsDue ? ECode.Succ : ECode.EventNotFinish;

    internal void OnSettle(int aSalt)
    {
        var instance = Instance!;
        instance.Pay(aSalt);
        (Instance, settledId) = (null, instance.InstanceId);
    }

    protected abstract void SetupConfig(TWindow aPbData);

    /// <summary>Gives the instance rules of its own: new ones never change a contest that runs.</summary>
    protected abstract void CopyConfig(TInstance aInstance);

    /// <summary>For the snapshot of a level.</summary>
    protected abstract PbLevelEvent Standing(TInstance aInstance);
}
