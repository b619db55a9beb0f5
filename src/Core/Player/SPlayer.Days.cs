namespace tern.Game;

// What counts for a day, and the tick that notices a new one.
public sealed partial class SPlayer
{
    // By the device's clock; none before the first tick since the player was loaded or told by a server.
    private long? tickedAt;

    /// <summary>The last day on which the player was here, "yyyyMMdd".</summary>
    public string ActiveDayKey { get => field.Length > 0 ? field : field = STime.DayKey(); private set; } = "";
    public int ActiveDays { get; private set; } = 1;

    /// <summary>Active days that followed an active day.</summary>
    public int CtActiveDays { get; private set; } = 1;

    /// <summary>The last tick, by the server's clock.</summary>
    public long ActiveAt { get; private set; }

    /// <summary>Doubled settlements of today.</summary>
    public int DayDoubleSettleTimes { get; private set; }
    public int DayDoubleSettleTimesMax => SServerConfig.Inst.SettleBuffDayTimes;

    // Rewarded ads of today.
    public SDictionary<string, int> DailyCounters { get; } = new();

    public int DailyGameReviveAdTimes { get => DailyCounters["gameReviveAd"]; set => DailyCounters["gameReviveAd"] = value; }
    public int DailyGameReviveAdTimesMax => SServerConfig.Inst.DailyGameReviveAdTimes;
    public int DailyGameUnimpasseAdTimes { get => DailyCounters["gameUnimpasseAd"]; set => DailyCounters["gameUnimpasseAd"] = value; }
    public int DailyGameUnimpasseAdTimesMax => SServerConfig.Inst.DailyGameUnimpasseAdTimes;
    public int DailyGameUnlockBoxAdTimes { get => DailyCounters["gameUnlockBoxAd"]; set => DailyCounters["gameUnlockBoxAd"] = value; }
    public int DailyGameUnlockBoxAdTimesMax => SServerConfig.Inst.DailyGameUnlockBoxAdTimes;
    public int DailyGameStartAdTimes { get => DailyCounters["gameStartAd"]; set => DailyCounters["gameStartAd"] = value; }
    public int DailyGameStartAdTimesMax => SServerConfig.Inst.DailyGameStartAdTimes;

    public void AddLevelDoubleSettleTimes() => DayDoubleSettleTimes++;
    public void AddGameReviveAd() => DailyGameReviveAdTimes++;
    public void AddGameUnimpasseAd() => DailyGameUnimpasseAdTimes++;
    public void AddGameUnlockBoxAd() => DailyGameUnlockBoxAdTimes++;
    public void AddGameStartAd() => DailyGameStartAdTimes++;

    public bool CheckDailyAdConditions() => CheckConditions(SServerConfig.Inst.DailyAdConditions);
    public bool CheckDailyGameStartConditions() => CheckConditions(SServerConfig.Inst.DailyGameStartAdConditions);

    /// <summary>Once a second while the game runs.</summary>
    public void Tick()
    {
        OnActive();
        CheckLifeUp();
        if (IsUnsaved)
        {
            SCommandService.Inst.SavePlayer();
            // Whether it is well again must be known at once.
            Save();
        }
        else if (isFileDue || SPlayerFile.Current.HasFailed) Save(SPlayerFile.Current.SaveLater);
    }

    /// <summary>
    /// Notices a new day and a clock that was changed: with each second, and before each command. The server does so when it
    /// answers one, and what is counted in the second after midnight must belong to the same day at both.
    /// </summary>
    internal void OnActive()
    {
        FollowClock();
        var now = STime.ServerNowAt();
        if (ActiveAt > 0 && now - ActiveAt > SServerConfig.Inst.LevelLessDifficultOfflineDuration)
            OnTriggerLevelLessDifficult();
        ActiveAt = now;
        if (!STime.IsToday(ActiveDayKey))
            OnDayActive();
    }

    /// <summary>Notices a clock that was ahead, also while nobody played. The server does so at the same moment.</summary>
    private void FollowClock()
    {
        var (now, before) = (STime.NowAt(), tickedAt);
        tickedAt = now;
        if (before <= now) return;
        var isBack = SPlayerFeatures.CorrectDates() || before > now;
        if (isBack && SCommandService.Inst.Initialized) SCommandService.Inst.CmdResume();
    }

    private void OnDayActive()
    {
        ActiveDays++;
        if (STime.PrevDayKey() == ActiveDayKey)
            CtActiveDays++;
        ForgetDay();
        ActiveDayKey = STime.DayKey();
        // The server sees by itself who is connected. Of any other day without play it would never hear.
        if (!Connected && SCommandService.Inst.Initialized) SCommandService.Inst.CmdResume();
    }

    /// <summary>What was counted on another day counts no more.</summary>
    private void ForgetDay()
    {
        DayDoubleSettleTimes = 0;
        DailyCounters.Clear();
    }
}
