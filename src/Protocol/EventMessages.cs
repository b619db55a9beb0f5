using Google.Protobuf;

namespace Tern.Pbs;

// What the messages of all contests have in common. Times are those of the server, in Unix seconds.

/// <summary>When a contest runs for the player.</summary>
public interface IEventWindow : IMessage
{
    long AccountId { get; set; }
    long PrevEndAt { get; set; }
    bool Open { get; set; }
    long BeginAt { get; set; }
    long EndAt { get; set; }

    /// <summary>It brings the rules as well.</summary>
    bool HasConfig { get; }
}

/// <summary>The player's own part in a contest.</summary>
public interface IEventInstance : IMessage
{
    string Uid { get; set; }
    int InstanceId { get; set; }
    long AccountId { get; set; }
    long BeginAt { get; set; }
    long EndAt { get; set; }
    bool Settled { get; set; }
}

/// <summary>A group of players who are ranked by their score.</summary>
public interface ICupInstance : IEventInstance
{
    int Score { get; set; }

    /// <summary>In the order of the ranks.</summary>
    void Add(PbRankingMember aMember, PbRankingPlayer aPlayer);
}

public sealed partial class PbLevelRaceEvent : IEventWindow
{
    public bool HasConfig => Config != null;
}

public sealed partial class PbLevelRaceEventInstance : IEventInstance
{
    /// <summary>A group that has been settled.</summary>
    public const int Over = 2;

    bool IEventInstance.Settled
    {
        get => Status == Over;
        set => Status = value ? Over : 0;
    }
}

public sealed partial class PbLevelTimeEvent : IEventWindow
{
    public bool HasConfig => Config != null;
}

public sealed partial class PbLevelTimeEventInstance : IEventInstance;

public sealed partial class PbStarRankingEvent : IEventWindow
{
    public bool HasConfig => Config != null;
}

public sealed partial class PbStarRankingEventInstance : ICupInstance
{
    public void Add(PbRankingMember aMember, PbRankingPlayer aPlayer) => Members.Add(new PbStarRankingMember { Member = aMember, Player = aPlayer });
}

public sealed partial class PbWinStreakRankingEvent : IEventWindow
{
    public bool HasConfig => Config != null;
}

public sealed partial class PbWinStreakRankingEventInstance : ICupInstance
{
    public void Add(PbRankingMember aMember, PbRankingPlayer aPlayer) => Members.Add(new PbWinStreakRankingMember { Member = aMember, Player = aPlayer });
}
