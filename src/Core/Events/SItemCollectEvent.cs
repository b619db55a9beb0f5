namespace tern.Game;

/// <summary>A reward of the hunt, for so many found things.</summary>
public sealed class SItemCollectMission(SItemCollectMissionConfig aConfig) : SGift(() => aConfig.Rewards)
{
    public int ItemCount { get; } = Math.Max(aConfig.ItemCount, 1);
}

/// <summary>
/// The treasure hunt: for some days levels hide a special thing among the goods. The next round looks for the next
/// configured one.
/// </summary>
public sealed class SItemCollectEvent : SSingletonModel<SItemCollectEvent>, IPlayerFeature, ILevelEvent, IItemCollect
{
    private readonly SGifts<SItemCollectMission> missions;
    private int takeTimes;

    public SItemCollectEvent() =>
        missions = new SGifts<SItemCollectMission>(() => ItemCollectConfig?.Missions.Select(static mission => new SItemCollectMission(mission)) ?? []);

    private static SItemCollectEventConfig Config => SGameConfig.Inst.ItemCollectEventConfig;

    private static List<SItemCollectConfig> Collects => Config.Collects;

    /// <summary>How far the player must have come.</summary>
    public List<SCondition> Conditions => Config.Conditions;

    /// <summary>What the last round looks for; empty before the first.</summary>
    public string ItemUid { get; private set; } = "";

    /// <summary>Found in this round.</summary>
    public int ItemCount { get; private set; }

    /// <summary>When the round began, by the device's clock.</summary>
    public long TakeAt { get; private set; }

    /// <summary>0 while there is no such round.</summary>
    public long CloseAt => ItemCollectConfig is { } collect ? TakeAt + collect.Duration : 0;

    public IReadOnlyList<SItemCollectMission> Missions => missions.All;
    public int TotalItemCount => Missions.Count == 0 ? 0 : Missions[^1].ItemCount;
    public SItemCollectConfig? ItemCollectConfig => Collects.Find(collect => collect.ItemUid == ItemUid);

    public bool IsTaking => IsTaked && !IsClose;
    public bool IsTaked => STime.NowAt() >= TakeAt;
    public bool IsClose => STime.NowAt() >= CloseAt;

    /// <summary>Rewards that wait to be taken, also after the round.</summary>
    public int GainCount => IsTaked ? Missions.Count(IsReached) : 0;

    public EEventId EventId => EEventId.LocalItemCollect;

    public SReward Shown(int aScore) => new SRewardCollectEventItem(SPlayerFeatures.CollectedKind, aScore);

    public string CollectedCard => IsTaking ? ItemUid : "";

    public SEventProgress? Progress
    {
        get
        {
            if (!IsActivate() || ItemUid.Length == 0) return null;
            // From the last reward that was taken to the next one.
            var from = Missions.TakeWhile(static mission => mission.Received).LastOrDefault()?.ItemCount ?? 0;
            var next = Missions.FirstOrDefault(static mission => !mission.Received);
            var fill = next == null ? 1 : Math.Clamp((float)(ItemCount - from) / (next.ItemCount - from), 0, 1);
            return new SEventProgress((int)Math.Max(CloseAt - STime.NowAt(), 0), GainCount, fill);
        }
    }

    public PbLevelEvent? LevelEvent => !IsActivate() ? null
        : IsTaking ? new PbLevelEvent { Score = ItemCount, Target = TotalItemCount, StageStr = ItemUid } : new PbLevelEvent { Status = 2 };

    // A round that has nothing to reach, or would be over at once, is none.
    private SItemCollectConfig? Next =>
        Collects.Count > 0 && Collects[takeTimes % Collects.Count] is { Duration: > 0, Missions.Count: > 0 } next ? next : null;

    public bool IsActivate() => SPlayer.Inst.CheckConditions(Conditions);

    public void AddProgress(int aProgress) => ItemCount += aProgress;

    public void Score(SLevelWin aWin, SLevelLog aLog) => aLog.ItemCollectEventScore = IsTaking ? aWin.CollectCount * aWin.Multiple : 0;

    public int Win(PbLevelCode aLevel, PbLevelLog aLog)
    {
        if (!IsTaking) return 0;
        AddProgress(aLog.ItemCollectEventScore);
        return aLog.ItemCollectEventScore;
    }

    /// <summary>Begins the next round once the last one is over and everything that it has earned is taken.</summary>
    public void Check()
    {
        if (!IsTaking && GainCount == 0) Take();
    }

    void IPlayerFeature.CheckRound() => Check();

    int IItemCollect.TimeLeft => (int)Math.Max(CloseAt - STime.NowAt(), 0);

    IReadOnlyList<SItemCollectGoal> IItemCollect.Goals =>
        [.. Missions.Select(static mission => new SItemCollectGoal(mission.ItemCount, mission.Received, mission.RewardPackage))];

    public bool Take() => Next is { } next
        && SCommandService.Inst.CmdItemCollectEventTake(next.ItemUid);

    public bool Claim(int aMissionIndex) => SCommandService.Inst.CmdItemCollectEventClaim(ItemUid, aMissionIndex, SRewardPackage.NewSalt);

    public void Save(PbSave aSave) => aSave.ItemCollectEventSave = new PbItemCollectEventSave
    {
        TakeTimes = takeTimes,
        ItemUid = ItemUid,
        ItemCount = ItemCount,
        TakeAt = TakeAt,
        Missions = { Missions.Select(static mission => new PbItemCollectMissionSave { Received = mission.Received }) },
    };

    public void Load(PbSave aSave) => Setup(aSave.ItemCollectEventSave);

    public void Setup(PbGameData aPbData) => Setup(aPbData.ItemCollectEvent);

    public void Reset() => Dispose();

    public bool CorrectDates()
    {
        var ahead = STime.Ahead(TakeAt, STime.NowAt());
        TakeAt -= ahead;
        return ahead > 0;
    }

    internal ECode CheckTake(string aItemUid)
    {
        if (!IsActivate()) return ECode.ConditionNotMet;
        return IsTaking ? ECode.InEvent : Next?.ItemUid == aItemUid ? ECode.Succ : ECode.CollectItemNotExist;
    }

    internal void OnTaken()
    {
        var next = Next!;
        takeTimes++;
        (ItemUid, ItemCount, TakeAt) = (next.ItemUid, 0, STime.NowAt());
        missions.Renew([]);
    }

    internal ECode CheckClaim(string aItemUid, int aMissionIndex)
    {
        if (!IsActivate()) return ECode.ConditionNotMet;
        if (ItemUid.Length == 0 || !IsTaked) return ECode.NotInEvent;
        if (aItemUid != ItemUid || aMissionIndex < 0 || aMissionIndex >= Missions.Count) return ECode.CollectItemNotExist;
        var mission = Missions[aMissionIndex];
        return mission.Received ? ECode.Received : IsReached(mission) ? ECode.Succ : ECode.MissionNotCompoeted;
    }

    internal void OnClaimed(int aMissionIndex, int aSalt) => Missions[aMissionIndex].Receive(aSalt);

    private bool IsReached(SItemCollectMission mission) => !mission.Received && ItemCount >= mission.ItemCount;

    private void Setup(PbItemCollectEventSave? aPbData)
    {
        if (aPbData == null) return;
        (takeTimes, ItemUid, ItemCount, TakeAt) = (Math.Max(aPbData.TakeTimes, 0), aPbData.ItemUid, aPbData.ItemCount, aPbData.TakeAt);
        missions.Renew(aPbData.Missions.Select(static mission => mission.Received));
    }
}
