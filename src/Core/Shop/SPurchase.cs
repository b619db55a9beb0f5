namespace tern.Game;

/// <summary>An offer with what the player has taken of it.</summary>
public sealed class SPurchase(string aUid) : IComparable<SPurchase>
{
    /// <summary>A day of the daily offer: 23 hours from its first claim, so that its hour may wander.</summary>
    private const int Period = STime.SEC_PER_DAY - STime.SEC_PER_HOUR;

    private const int Window = 3 * STime.SEC_PER_DAY;

    private SPurchaseConfig config = new();
    private int _dayTimes;
    private SRewardPackage? rewardPackage;

    public string Uid { get; private set; } = aUid;

    /// <summary>As it is configured now; the last one known, where the configuration has lost it.</summary>
    public SPurchaseConfig Config => config = SGameConfig.Inst.Purchases.GetValueOrDefault(Uid) ?? config;

    /// <summary>Purchases so far.</summary>
    public int Times { get; private set; }

    // The player's own window for a limited offer.
    public long BeginAt { get; private set; } = -1;
    public long EndAt { get; private set; } = -1;

    /// <summary>The first claim of the daily offer's present day, and the last one.</summary>
    public long DayAt { get; private set; } = -1;
    public long DayAdAt { get; private set; } = -1;

    /// <summary>No server has told of it yet.</summary>
    public bool IsLocal { get; private set; } = true;

    public bool IsDollar => Config.IsDollar;

    /// <summary>Claims of the daily offer's present day.</summary>
    public int DayTimes
    {
        get => IsNewDay ? 0 : _dayTimes;
        set => _dayTimes = value;
    }

    /// <summary>What it gives, opened by the last purchase.</summary>
    public SRewardPackage RewardPackage => rewardPackage ??= SRewardPackage.Create(Config.Rewards);

    /// <summary>When the daily offer can be taken again.</summary>
    public long NextDayAt
    {
        get
        {
            if (Config.Type != SPurchaseConfig.TYPE_DAILY || DayTimes == 0) return STime.ServerNowAt();
            return DayTimes < Config.AdLimit + 1 ? DayAdAt + Config.AdInterval : DayAt + Period;
        }
    }

    public bool Displayable
    {
        get
        {
            if (Config.Status == SPurchaseConfig.STATUS_OFF || !Config.IsVersionUsable) return false;
            if (Config.Status != SPurchaseConfig.STATUS_REVIEW)
            {
                if (IsLocal) return !Config.Trend && Config.Limit < 1;
                if (Config is { Trend: true, IsNewGift: false } && !IsInWindow) return false;
            }
            return IsWithinLimit;
        }
    }

    public bool IsWithinLimit => Config.Limit < 1 || Times < Config.Limit;

    public bool IsInWindow => STime.ServerNowAt() is var now && now >= BeginAt && now <= EndAt;

    private bool IsNewDay => STime.ServerNowAt() - DayAt > Period;

    /// <summary>Whether it can be bought now, by what the player has taken and by the clock.</summary>
    public ECode CheckBuy()
    {
        if (Config.Status == SPurchaseConfig.STATUS_OFF) return ECode.PurchaseNotExist;
        if (Config is { Trend: true, IsNewGift: false, Status: SPurchaseConfig.STATUS_ON } && !IsInWindow) return ECode.PurchaseExpired;
        if (!IsWithinLimit) return ECode.Limited;
        if (Config.Type != SPurchaseConfig.TYPE_DAILY || DayTimes == 0) return ECode.Succ;
        if (DayTimes > Config.AdLimit) return ECode.AdLimited;
        return NextDayAt > STime.ServerNowAt() ? ECode.InCd : ECode.Succ;
    }

    /// <summary>The server tells of a limited offer for the first time: from now on its time runs.</summary>
    /// <param name="aPresent">
    /// Now, also where a reply to something older tells of it. A window that would begin later comes from a clock that was ahead.
    /// </param>
    public void OpenWindow(long aPresent)
    {
        if (Config is not { Trend: true, IsNewGift: false, Status: SPurchaseConfig.STATUS_ON } || (BeginAt > 0 && BeginAt <= aPresent)) return;
        BeginAt = STime.ServerNowAt();
        EndAt = BeginAt + Window;
    }

    internal bool CorrectDates()
    {
        var ahead = STime.Ahead(Math.Max(DayAt, DayAdAt), STime.ServerNowAt());
        (DayAt, DayAdAt) = (DayAt - ahead, DayAdAt - ahead);
        return ahead > 0;
    }

    public void Setup(PbPurchase aPbData)
    {
        (Uid, Times, _dayTimes) = (aPbData.Uid, aPbData.Times, aPbData.DayTimes);
        (BeginAt, EndAt, DayAt, DayAdAt) = (aPbData.BeginAt, aPbData.EndAt, aPbData.DayAt, aPbData.DayAdAt);
        if (aPbData.Config is { } config) Config.Setup(config);
        IsLocal = false;
    }

    /// <summary>What the player has taken, without the offer itself.</summary>
    public PbPurchase PbData => new()
    {
        Uid = Uid,
        Times = Times,
        DayTimes = _dayTimes,
        BeginAt = BeginAt,
        EndAt = EndAt,
        DayAt = DayAt,
        DayAdAt = DayAdAt,
    };

    /// <summary>Unpacks what the offer gives today; game and server find the same cards with the same salt.</summary>
    public void Open(uint aSalt)
    {
        rewardPackage = SRewardPackage.Create(Config.Rewards);
        rewardPackage.Unpack((int)aSalt);
    }

    /// <summary>Counts a purchase that the server has agreed to, and grants its goods.</summary>
    public void Buy(uint aSalt)
    {
        Open(aSalt);
        Times++;
        if (Config.Type == SPurchaseConfig.TYPE_DAILY) CountDay();
        SPlayer.Inst.ClaimRewards(RewardPackage.TotalRewards);
    }

    public int CompareTo(SPurchase? other) => Config.Sort.CompareTo(other?.Config.Sort ?? int.MinValue);

    private void CountDay()
    {
        long now = STime.ServerNowAt();
        // The first ad of a new day is open at once.
        if (IsNewDay) (_dayTimes, DayAt, DayAdAt) = (1, now, now - Config.AdInterval);
        else (_dayTimes, DayAdAt) = (DayTimes + 1, now);
    }
}
