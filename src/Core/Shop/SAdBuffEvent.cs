namespace tern.Game;

/// <summary>The ad before a level that doubles what the next ones settle. It is offered once a server has told its rules.</summary>
public sealed class SAdBuffEvent : SSingletonModel<SAdBuffEvent>, IPlayerFeature
{
    public long AccountId { get; private set; }

    // The last opening of the offer.
    public long BeginAt { get; private set; }
    public long EndAt { get; private set; }

    /// <summary>The day of the last ad, and the ads of that day.</summary>
    public string DayKey { get; private set; } = "";
    public int DayTimes { get; private set; }

    public SAdBuffEventConfig? Config { get; private set; }

    public int TodayTimes => STime.IsToday(DayKey) ? DayTimes : 0;
    public int DayTimesMax => SServerConfig.Inst.SettleBuffDayTimes;
    public bool IsOpened => STime.ServerNowAt() is var now && BeginAt <= now && now <= EndAt;

    /// <summary>The offer stands, the last one is used up and there is an ad to watch.</summary>
    public bool IsReady => CheckConditons() && !SPlayer.Inst.IsBuffActivate(EBuffId.AdSettleX2) && SMax.Inst.IsRewardedAdReady();

    public PbAdBuffEvent PbData => new() { AccountId = AccountId, BeginAt = BeginAt, EndAt = EndAt, DayKey = DayKey, DayTimes = DayTimes };

    /// <summary>A server has told the rules, and the player has come far enough.</summary>
    public bool CheckConditons() => Config != null && SPlayer.Inst.CheckConditions(Config.Conditions);

    /// <summary>The ad has been watched.</summary>
    public void Activate(double aRevenue) =>
        SCommandService.Inst.CmdAdBuffEventActivate(aRevenue);

    public void Open() => SCommandService.Inst.CmdAdBuffEventOpen();

    internal ECode CheckRules() => CheckConditons() ? ECode.Succ : ECode.ConditionNotMet;

    internal void OnOpened()
    {
        BeginAt = STime.ServerNowAt();
        EndAt = BeginAt + (Config?.AdDuration ?? 0);
    }

    internal void OnActivated()
    {
        SPlayer.Inst.ActivateBuff(EBuffId.AdSettleX2, Config?.BuffDuration ?? 0);
        DayTimes = TodayTimes + 1;
        DayKey = STime.DayKey();
        OnPropertyChanged(nameof(DayTimes));
    }

    public void Setup(PbGameData? aPbData) => Setup(aPbData?.AdBuffEvent);

    public void Setup(PbAdBuffEvent? aPbData)
    {
        if (aPbData == null) return;
        (AccountId, BeginAt, EndAt) = (aPbData.AccountId, aPbData.BeginAt, aPbData.EndAt);
        (DayKey, DayTimes) = (aPbData.DayKey, aPbData.DayTimes);
        Setup(aPbData.Config);
        OnPropertyChanged(nameof(Config));
    }

    /// <summary>Takes the rules; absent ones change nothing.</summary>
    public void Setup(PbAdBuffEventConfig? aPbData)
    {
        if (aPbData != null) (Config ??= new SAdBuffEventConfig()).Setup(aPbData);
    }

    bool IPlayerFeature.IsOnline => true;

    string IPlayerFeature.Commands => "/api/tern/adBuffEvent/";

    void IPlayerFeature.Reset() => Dispose();
}
