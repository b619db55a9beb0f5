namespace tern.Game;

/// <summary>
/// The pass: won levels fill a bar with gifts, a free and a premium one on each step. The server opens it, but it begins and
/// goes on also without a connection. It lives in no save: each login brings it.
/// </summary>
public sealed class SPassEvent : SSingletonModel<SPassEvent>, IPlayerFeature, ILevelEvent, IPremiumPass
{
    // The command that joined the present pass; 0 when a login has brought it.
    private long joinIndex;
    private int settledId;

    public long AccountId { get; private set; }
    public long PrevEndAt { get; private set; }

    /// <summary>The server opens the event for this player.</summary>
    public bool Open { get; private set; }
    public SPassEventConfig Config { get; } = SGameConfig.Inst.PassEventConfig;

    /// <summary>None before the player has joined.</summary>
    public SPassEventInstance? Instance { get; private set; }

    public bool IsTaking => Instance != null;
    public EEventId EventId => EEventId.OnlinePassEvent;

    public SReward Shown(int aScore) => new SRewardEventScore(EventId, aScore);
    bool IPlayerFeature.IsOnline => true;
    string IPlayerFeature.Commands => "/api/tern/passEvent/";
    string IPremiumPass.PassUid => Instance?.Uid ?? "";
    string IPremiumPass.PremiumSku => Instance?.Sku ?? "";
    long IPremiumPass.PassEndAt => Instance?.EndAt ?? 0;
    bool IPremiumPass.IsPremium => Instance?.Premium == true;

    public PbPassEvent PbData => new() { AccountId = AccountId, PrevEndAt = PrevEndAt, Open = Open, Config = Config.PbData };

    public bool IsActivate() => Open && Config is { Duration: > 0, Lvs.Count: > 0 } && SPlayer.Inst.CheckConditions(Config.Conditions);

    public void Score(SLevelWin aWin, SLevelLog aLog) => aLog.PassEventScore = Instance == null ? 0 : aWin.Multiple;

    public int Win(PbLevelCode aLevel, PbLevelLog aLog)
    {
        Instance?.AddScore(aLog.PassEventScore);
        return aLog.PassEventScore;
    }

    /// <summary>Ends a pass that is over and has nothing left to give, and joins the next one at once.</summary>
    public void Check()
    {
        if (Instance is { IsEnded: true, GainCount: 0 }) Settle();
        if (Instance == null && IsActivate()) Join().Forget();
    }

    void IPlayerFeature.CheckRound() => Check();

    void IPremiumPass.EnablePremium() => Instance?.EnablePremium();

    /// <summary>The pass begins at once. Ends when the server knows it.</summary>
    public async Task<SPassEventInstance?> Join()
    {
        if (Instance == null) await SCommandService.Inst.CmdPassEventJoin();
        return Instance;
    }

    /// <param name="aLv">Counted from 1.</param>
    public bool ReceiveRewards(int aLv) => SCommandService.Inst.CmdPassEventReceiveRewards(aLv, SRewardPackage.NewSalt);

    /// <param name="aLv">Counted from 1.</param>
    public bool ReceivePremiumRewards(int aLv) => SCommandService.Inst.CmdPassEventReceivePremiumRewards(aLv, SRewardPackage.NewSalt);

    /// <summary>Ends the pass and pays its coins.</summary>
    public bool Settle() => SCommandService.Inst.CmdPassEventSettle();

    public void Setup(PbGameData aPbData)
    {
        Setup(aPbData.PassEvent);
        SetupInstance(aPbData.PassEventInstance);
    }

    public void Setup(PbPassEvent? aPbData)
    {
        if (aPbData == null) return;
        (AccountId, PrevEndAt, Open) = (aPbData.AccountId, aPbData.PrevEndAt, aPbData.Open);
        if (Open) Config.Setup(aPbData.Config);
    }

    /// <summary>Takes the server's instance over the one that was joined here. A settled one never returns.</summary>
    public void SetupInstance(PbPassEventInstance? aPbData)
    {
        if (aPbData == null || aPbData.Settled || (aPbData.InstanceId == settledId && settledId > 0)) return;
        if (Instance is not { } instance || (!instance.IsLocal && instance.InstanceId != aPbData.InstanceId))
            (Instance, joinIndex) = (new SPassEventInstance(Config), 0);
        Instance.Setup(aPbData);
    }

    public void Reset() => Dispose();

    public bool CorrectDates()
    {
        if (Instance is not { } pass || STime.Ahead(pass.BeginAt, STime.ServerNowAt()) is not (> 0 and var ahead)) return false;
        pass.Setup(pass.AccountId, pass.BeginAt - ahead, pass.EndAt - ahead);
        return true;
    }

    internal ECode CheckJoin() => !Open ? ECode.EventNotOpen : IsActivate() ? ECode.Succ : ECode.ConditionNotMet;

    internal void OnJoin(long aCmdIndex)
    {
        if (Instance != null) return;
        var now = STime.ServerNowAt();
        (Instance, joinIndex) = (new SPassEventInstance(Config), aCmdIndex);
        Instance.Setup(AccountId, now, now + Config.Duration);
    }

    /// <summary>The reply may come when that pass is over and the next one runs.</summary>
    internal void OnJoined(long aCmdIndex, PbPassEventInstance? aPbData)
    {
        if (Instance != null && joinIndex != aCmdIndex) return;
        SetupInstance(aPbData);
        joinIndex = aCmdIndex;
    }

    internal ECode CheckReceive(int aLv, bool aPremium)
    {
        if (Instance == null) return ECode.NotInEvent;
        if (Instance.GetLv(aLv) is not { } lv) return ECode.ConditionNotMet;
        if (!lv.IsReached) return ECode.NotCompleted;
        if (aPremium && !Instance.Premium) return ECode.EventNotActivate;
        return (aPremium ? lv.PremiumGift : lv.Gift).Received ? ECode.Received : ECode.Succ;
    }

    internal void OnReceived(int aLv, bool aPremium, int aSalt)
    {
        var lv = Instance!.GetLv(aLv)!;
        (aPremium ? lv.PremiumGift : lv.Gift).Receive(aSalt);
    }

    /// <summary>A premium side that has been paid for and is on its way still belongs to this pass, with its coins.</summary>
    internal ECode CheckSettle() => Instance == null ? ECode.NotInEvent
        : Instance.IsEnded && !SCommandService.Inst.IsWaiting(SCommand.CMD_PASS_EVENT_PREMIUM) ? ECode.Succ : ECode.EventNotFinish;

    internal void OnSettle()
    {
        var instance = Instance!;
        if (instance.HasCoins) SPlayer.Inst.AddCoin(instance.Coins);
        (Instance, settledId, PrevEndAt) = (null, instance.InstanceId, instance.EndAt);
    }

    internal void OnSettled(long aCmdIndex, PbPassEvent? aPbData)
    {
        Setup(aPbData);
        // After a restart in between, the reply to its joining has brought it once more.
        if (joinIndex < aCmdIndex) Instance = null;
    }
}
