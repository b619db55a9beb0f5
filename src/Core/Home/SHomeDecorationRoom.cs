namespace tern.Game;

/// <summary>A room: locked, open, clean, furnished, complete.</summary>
public sealed class SHomeDecorationRoom : IComparable<SHomeDecorationRoom>
{
    private readonly int sort;
    private bool unlocked;
    private SRewardPackage? rewardPackage;

    public SHomeDecorationRoom(SHomeDecorationSystem aSystem, string aUid, SHomeDecorationRoomConfig aConfig)
    {
        (System, Uid, sort, unlocked) = (aSystem, aUid, aConfig.Sort, aConfig.PrevUid.Length == 0);
        if (aConfig.Status != EHomeDesorationRoomStatus.Normal) return;
        foreach (var (uid, position) in aConfig.Positions) Positions[uid] = new SHomeDecorationRoomPosition(this, uid, position.Sort);
    }

    public SHomeDecorationSystem System { get; }
    public string Uid { get; }

    /// <summary>None when the configuration has lost the room while the game runs: it counts as closed then.</summary>
    public SHomeDecorationRoomConfig? Config => SGameConfig.Inst.HomeDecorationConfig.Rooms.TryGetValue(Uid, out var config) ? config : null;

    /// <summary>The room has been opened at least once.</summary>
    public bool Entered { get; internal set; }
    public bool Cleaned { get; internal set; }

    /// <summary>Its reward has been paid.</summary>
    public bool Received { get; internal set; }
    public SDictionary<string, SHomeDecorationRoomPosition> Positions { get; } = new();

    public bool IsValid => Config?.Status == EHomeDesorationRoomStatus.Normal;
    public bool Completed => IsValid && Positions.Count > 0 && FurnitureCount == Positions.Count;
    public int FurnitureCount => Positions.Values.Count(static position => !position.IsEmpty);
    public int CleanPrice => Config?.CleanPrice ?? 0;

    /// <summary>The first room of a chain is open as soon as the player has come far enough.</summary>
    public bool Unlocked
    {
        get => Config is { } config && (config.PrevUid.Length > 0 ? unlocked : SPlayer.Inst.CheckConditions(config.Conditions));
        internal set => unlocked = value;
    }

    /// <summary>The player has come far enough for it.</summary>
    public bool Reached => Config is { } config && SPlayer.Inst.CheckConditions(config.Conditions);

    public bool Unlockable => Reached && (Previous?.Completed ?? Config!.PrevUid.Length == 0);

    /// <summary>The room to complete first.</summary>
    public SHomeDecorationRoom? Previous => Config is { PrevUid.Length: > 0 } config ? System.FindRoom(config.PrevUid) : null;

    public SRewardPackage RewardPackage => rewardPackage ??= SRewardPackage.Create(Config?.Rewards ?? []);

    // Each is one command. False when the rules or the disk refuse it, and then nothing has changed.

    public bool Unlock() => SCommandService.Inst.CmdHomeDecorationUnlockRoom(Uid);

    public bool Enter() => SCommandService.Inst.CmdHomeDecorationEnterRoom(Uid);

    public bool Clean() => SCommandService.Inst.CmdHomeDecorationCleanRoom(Uid);

    public bool Receive() => SCommandService.Inst.CmdHomeDecorationClaimRoomReward(Uid, SRewardPackage.NewSalt);

    public int CompareTo(SHomeDecorationRoom? aOther) => sort.CompareTo(aOther?.sort ?? int.MinValue);

    internal void Setup(PbHomeDecorationRoom aPbData)
    {
        (unlocked, Entered, Cleaned, Received) = (aPbData.Unlocked, aPbData.Entered, aPbData.Cleaned, aPbData.Received);
        foreach (var (uid, position) in Positions) position.Setup(aPbData.Positions.TryGetValue(uid, out var stored) ? stored : new PbHomeDecorationRoomPosition());
    }

    internal void Save(PbHomeDecorationRoom aInto)
    {
        (aInto.Unlocked, aInto.Entered, aInto.Cleaned, aInto.Received) = (Unlocked, Entered, Cleaned, Received);
        foreach (var (uid, position) in Positions)
            aInto.Positions[uid] = new PbHomeDecorationRoomPosition { Entered = position.Entered, FurnitureUid = position.FurnitureUid };
    }
}
