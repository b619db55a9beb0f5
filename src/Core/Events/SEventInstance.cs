namespace tern.Game;

/// <summary>The player's own part in one run of an event.</summary>
public abstract class SEventInstance
{
    /// <summary>None until something is known of it; empty while only this device knows of it.</summary>
    public string? Uid { get; set; }

    /// <summary>0 while only this device knows of it.</summary>
    public int InstanceId { get; set; }

    public bool IsLocal { get; set; } = true;

    public bool IsSame(SEventInstance? aInstance) =>
        aInstance != null && aInstance.Uid == Uid && (InstanceId == 0 || aInstance.InstanceId == InstanceId);
}

/// <summary>A part in a contest that the server runs. It ends by the server's clock.</summary>
public abstract class SOnlineEventInstance : SEventInstance
{
    // Both clocks tell whole seconds: what was over at the player's may still run for a moment at the server's.
    protected const int Rounding = 3;

    public long AccountId { get; set; }
    public long BeginAt { get; set; }
    public long EndAt { get; set; }

    /// <summary>At the end itself it still runs.</summary>
    public bool IsEnded => STime.ServerNowAt() > EndAt;

    public int TimeLeft => (int)Math.Max(EndAt - STime.ServerNowAt(), 0);

    /// <summary>It may be settled now.</summary>
    internal virtual bool IsDue => IsDueAt(STime.ServerNowAt());

    /// <summary>Begins on this device; the server confirms it later.</summary>
    internal void Begin(long aAccountId, long aBeginAt, long aEndAt) =>
        (Uid, InstanceId, IsLocal, AccountId, BeginAt, EndAt) = ("", 0, true, aAccountId, aBeginAt, aEndAt);

    /// <summary>Takes over who and when it is, and nothing of how it stands.</summary>
    internal void Confirm(IEventInstance aPbData) =>
        (Uid, InstanceId, IsLocal, AccountId, BeginAt, EndAt) =
        (aPbData.Uid, aPbData.InstanceId, false, aPbData.AccountId, aPbData.BeginAt, aPbData.EndAt);

    internal bool CorrectDates()
    {
        var ahead = STime.Ahead(BeginAt, STime.ServerNowAt());
        (BeginAt, EndAt) = (BeginAt - ahead, EndAt - ahead);
        return ahead > 0;
    }

    protected bool IsDueAt(long aTime) => aTime + Rounding > EndAt;

    /// <summary>What a win adds: nothing any more once it is over by both clocks.</summary>
    protected int Counted(int aScore) => STime.ServerNowAt() > EndAt + Rounding ? 0 : aScore;

    /// <summary>Pays what it has won.</summary>
    internal abstract void Pay(int aSalt);
}

/// <summary>An instance that is told of by that message.</summary>
public interface IEventInstance<TMessage> where TMessage : IEventInstance
{
    /// <summary>As it stands. Rivals are left out: the server always knows them.</summary>
    TMessage PbData { get; }

    void Setup(TMessage? aPbData);
}
