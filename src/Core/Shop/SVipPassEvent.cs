namespace tern.Game;

/// <summary>A pass of some days: goods at once, no ads while it lasts, and a reward for each day, to be fetched by hand.</summary>
public sealed class SVipPassEvent : SSingletonModel<SVipPassEvent>, IPlayerFeature
{
    private readonly SDictionary<string, SVipPassDay> days = new();
    private SRewardPackage? rewardPackage;

    public long AccountId { get; private set; }
    public long BeginAt { get; private set; }
    public long EndAt { get; private set; }

    /// <summary>0 until a pass is bought.</summary>
    public long ActiveAt { get; private set; }

    /// <summary>One for each configured day. A day that the configuration adds or drops leaves the others as they are.</summary>
    public SDictionary<string, SVipPassDay> Days
    {
        get
        {
            for (var index = days.Count; index < Config.DayCount; index++) days[SVipPassDay.KeyOf(index)] = new SVipPassDay(this, index);
            while (days.Count > Config.DayCount) days.Remove(SVipPassDay.KeyOf(days.Count - 1));
            return days;
        }
    }

    public SVipPassEventConfig Config { get; } = SGameConfig.Inst.VipPassEventConfig;

    /// <summary>What the purchase gives at once, opened by it.</summary>
    public SRewardPackage RewardPackage => rewardPackage ??= SRewardPackage.Create(Config.Rewards);

    public PbVipPassEvent PbData
    {
        get
        {
            var data = new PbVipPassEvent { AccountId = AccountId, BeginAt = BeginAt, EndAt = EndAt, ActiveAt = ActiveAt };
            foreach (var day in Days.Values) data.Days[day.DayKey] = new PbVipPassDay { Received = day.Received };
            return data;
        }
    }

    /// <summary>The day that runs, from 0; it goes on past the last one.</summary>
    public int CurrentDayIndex() => ActiveAt < 1 ? 0 : (int)(STime.ServerNowAt() - ActiveAt) / STime.SEC_PER_DAY;

    public bool CheckConditions(bool aCheckBuff) =>
        !(aCheckBuff && SPlayer.Inst.IsBuffActivate(EBuffId.AdSettleX2)) && SPlayer.Inst.CheckConditions(Config.Conditions);

    /// <summary>It runs, or there is still a day to fetch.</summary>
    public bool IsActivated()
    {
        if (ActiveAt >= 1 && !IsAllClaimed()) return true;
        var now = STime.ServerNowAt();
        return now >= ActiveAt && EndAt >= now;
    }

    public bool IsAllClaimed() => ActiveAt < 1 || Days.Values.All(day => day.Received);

    public SVipPassDay? GetDay(string aDayKey) => Days.TryGetValue(aDayKey, out var day) ? day : null;

    public SVipPassDay? GetDay(int aDayIndex) => GetDay(SVipPassDay.KeyOf(aDayIndex));

    /// <summary>It is paid: begins a new pass.</summary>
    public bool Activate(uint aSalt)
    {
        rewardPackage = SRewardPackage.Create(Config.Rewards);
        rewardPackage.Unpack((int)aSalt);
        BeginAt = ActiveAt = STime.ServerNowAt();
        foreach (var day in Days.Values) day.Received = false;
        var duration = Config.DayCount * STime.SEC_PER_DAY;
        EndAt = BeginAt + duration;
        SPlayer.Inst.ActivateBuff(EBuffId.ExemptAd, duration);
        SPlayer.Inst.ClaimRewards(RewardPackage.TotalRewards);
        OnPropertyChanged(nameof(ActiveAt));
        return true;
    }

    /// <summary>Fetches the reward of a day; false when that day cannot be fetched now.</summary>
    public bool Claim(string aDayKey) => GetDay(aDayKey) is { } day && SCommandService.Inst.CmdVipPassEventClaim(day.DayIndex, SRewardPackage.NewSalt);

    internal ECode CheckClaim(int dayIndex)
    {
        if (ActiveAt < 1) return ECode.EventNotActivate;
        if (GetDay(dayIndex) is not { } day || dayIndex > CurrentDayIndex()) return ECode.InvalidDay;
        return day.Received ? ECode.Received : ECode.Succ;
    }

    internal void OnClaimed(int dayIndex, uint salt)
    {
        var day = GetDay(dayIndex)!;
        day.Open(salt);
        day.Receive();
        SPlayer.Inst.ClaimRewards(day.RewardPackage.TotalRewards);
        OnPropertyChanged(nameof(Days));
    }

    public void Setup(PbGameData? aPbData) => Setup(aPbData?.VipPassEvent);

    public void Setup(PbVipPassEvent? aPbData)
    {
        if (aPbData == null) return;
        (AccountId, BeginAt, EndAt, ActiveAt) = (aPbData.AccountId, aPbData.BeginAt, aPbData.EndAt, aPbData.ActiveAt);
        foreach (var (key, record) in aPbData.Days) GetDay(key)?.Setup(record);
        OnPropertyChanged(nameof(ActiveAt));
    }

    bool IPlayerFeature.IsOnline => true;

    string IPlayerFeature.Commands => "/api/tern/vipPassEvent/";

    void IPlayerFeature.Reset() => Dispose();

    bool IPlayerFeature.CorrectDates()
    {
        var ahead = STime.Ahead(ActiveAt, STime.ServerNowAt());
        (BeginAt, EndAt, ActiveAt) = (BeginAt - ahead, EndAt - ahead, ActiveAt - ahead);
        return ahead > 0;
    }
}
