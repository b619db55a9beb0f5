namespace tern.Game;

public enum SLevelRaceStatus
{
    Racing = 0,
    Pending = 1,
    Over = 2,
}

/// <summary>A racer. Names and pictures are kept of the rivals; the player knows their own.</summary>
public sealed class SLevelRaceEventInstanceMember
{
    public int Score { get; private set; }
    public bool Robot { get; private set; }
    public string Name { get; private set; } = "";
    public string Avatar { get; private set; } = "";

    public void AddScore(int aScore) => Score += aScore;

    public void Setup(PbLevelRaceEventInstanceMember aPbData)
    {
        (Score, Robot) = (aPbData.Score, aPbData.Robot);
        if (Robot) (Name, Avatar) = (aPbData.Name, aPbData.Avatar);
    }
}

/// <summary>A race of the player and four others. It is over when somebody reaches the target, or the time is up.</summary>
public sealed class SLevelRaceEventInstance : SOnlineEventInstance, IEventInstance<PbLevelRaceEventInstance>
{
    private SGift? prize;

    public SLevelRaceStatus Status { get; private set; }

    /// <summary>By "a" and the account.</summary>
    public SDictionary<string, SLevelRaceEventInstanceMember> Members { get; } = new();
    public SLevelRaceEventConfig Config { get; } = new();
    public List<SReward> WinerRewards => Config.WinerRewards;
    public SRewardPackage RewardPackage => Prize.RewardPackage;

    /// <summary>None while the server has not told of the player.</summary>
    public SLevelRaceEventInstanceMember? Self => Members.GetValueOrDefault(Key(AccountId));

    public bool IsWin => HasFinished(Self);

    /// <summary>Somebody has reached the finish.</summary>
    public bool IsDecided => Members.Values.Any(HasFinished);

    public bool IsOver => IsEnded || IsDecided;

    public PbLevelRaceEventInstance PbData => new()
    {
        Uid = Uid ?? "",
        InstanceId = InstanceId,
        AccountId = AccountId,
        Status = (int)Status,
        BeginAt = BeginAt,
        EndAt = EndAt,
        Members = { [Key(AccountId)] = new PbLevelRaceEventInstanceMember { Score = Self?.Score ?? 0 } },
        Config = Config.PbData,
    };

    internal override bool IsDue => base.IsDue || IsOver;

    /// <summary>The chest for the winner, a few coins for the others.</summary>
    private SGift Prize => prize ??= new SGift(() => IsWin ? Config.WinerRewards : Config.LooserRewards);

    public static string Key(long aAccountId) => $"a{aAccountId}";

    /// <summary>Nobody drives beyond the finish.</summary>
    public void AddScore(int aScore)
    {
        if (Self is { } self) self.AddScore(Math.Clamp((int)Config.TargetScore - self.Score, 0, Counted(aScore)));
    }

    public void Setup(PbLevelRaceEventInstance? aPbData)
    {
        if (aPbData == null) return;
        Confirm(aPbData);
        Status = (SLevelRaceStatus)aPbData.Status;
        foreach (var (key, record) in aPbData.Members)
        {
            if (!Members.TryGetValue(key, out var member)) Members[key] = member = new SLevelRaceEventInstanceMember();
            member.Setup(record);
        }
        Config.Setup(aPbData.Config);
    }

    internal override void Pay(int aSalt)
    {
        Prize.Receive(aSalt);
        Status = SLevelRaceStatus.Over;
    }

    // A target of 0 is a race whose rules have not come yet.
    private bool HasFinished(SLevelRaceEventInstanceMember? member) => Config.TargetScore > 0 && member?.Score >= Config.TargetScore;
}
