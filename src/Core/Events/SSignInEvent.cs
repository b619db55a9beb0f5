namespace tern.Game;

/// <summary>The gift of one day.</summary>
public sealed class SSignInDay(SSignInDayConfig aConfig) : SGift(() => aConfig.Rewards);

/// <summary>
/// Daily gifts: one for each UTC day, in their order. A day without a claim, or the end of the row, begins it again.
/// </summary>
public sealed class SSignInEvent : SSingletonModel<SSignInEvent>, IPlayerFeature
{
    private SGifts<SSignInDay> days = Row();

    // Takes the place of a row that is over with its first claim. To look changes nothing: the server doesn't look, and a
    // clock may go back.
    private SGifts<SSignInDay> next = Row();

    // The day that was claimed last.
    private int currentDayIndex;

    private static SSignInEventConfig Config => SGameConfig.Inst.SignInEventConfig;

    /// <summary>How far the player must have come.</summary>
    public List<SCondition> Conditions => Config.Conditions;

    public int TotalDays => days.All.Length;

    /// <summary>The day that is due, or was claimed today.</summary>
    public int CurrentDayIndex => Due.Day;

    /// <summary>None without a configured day.</summary>
    public SSignInDay? CurrentDay => GetDay(CurrentDayIndex);

    /// <summary>The begin of the UTC day of the last claim; 0 before the first one of a row.</summary>
    public long PrevAt { get; private set; }

    /// <summary>When the next gift comes.</summary>
    public long NextAt => STime.ServerNextDayBeginAt();

    /// <summary>A gift waits to be taken.</summary>
    public bool IsClaimable => IsActivate() && CurrentDay is { Received: false };

    private (int Day, bool IsAnew) Due
    {
        get
        {
            if (PrevAt <= 0) return (currentDayIndex, false);
            return ((STime.ServerNowBeginAt() - PrevAt) / STime.SEC_PER_DAY) switch
            {
                < 1 => (currentDayIndex, false),
                1 when currentDayIndex + 1 < TotalDays => (currentDayIndex + 1, false),
                _ => (0, true),
            };
        }
    }

    public EEventId EventId => EEventId.LocalSignIn;

    public PbLevelEvent? LevelEvent => IsActivate() ? new PbLevelEvent { Score = CurrentDayIndex + 1, Target = TotalDays } : null;

    public SSignInDay? GetDay(int aDay) => aDay >= 0 && aDay < TotalDays ? (Due.IsAnew ? next : days).All[aDay] : null;

    public bool IsActivate() => SPlayer.Inst.CheckConditions(Conditions);

    public bool Claim() => SCommandService.Inst.CmdSignInEventClaim(CurrentDayIndex, SRewardPackage.NewSalt);

    public void Save(PbSave aSave) => aSave.SignInEventSave = new PbSignInEventSave
    {
        CurrentDayIndex = currentDayIndex,
        PrevAt = PrevAt,
        Days = { days.All.Select(static day => new PbSignInDaySave { Received = day.Received }) },
    };

    public void Load(PbSave aSave) => Setup(aSave.SignInEventSave);

    public void Setup(PbGameData aPbData) => Setup(aPbData.SignInEvent);

    public void Reset() => Dispose();

    public bool CorrectDates()
    {
        var ahead = STime.Ahead(PrevAt, STime.ServerNowBeginAt());
        PrevAt -= ahead;
        return ahead > 0;
    }

    internal ECode CheckClaim(int aDay)
    {
        if (!IsActivate()) return ECode.ConditionNotMet;
        return aDay != CurrentDayIndex || CurrentDay is not { } day ? ECode.InvalidDay : day.Received ? ECode.Claimed : ECode.Succ;
    }

    internal void OnClaimed(int aSalt)
    {
        (currentDayIndex, var isAnew) = Due;
        if (isAnew)
        {
            (days, next) = (next, days);
            next.Renew([]);
        }
        days.All[currentDayIndex].Receive(aSalt);
        PrevAt = STime.ServerNowBeginAt();
    }

    private static SGifts<SSignInDay> Row() => new(static () => Config.Days.Select(static day => new SSignInDay(day)));

    private void Setup(PbSignInEventSave? aPbData)
    {
        if (aPbData == null) return;
        // The row may have become shorter.
        (PrevAt, currentDayIndex) = (aPbData.PrevAt, Math.Clamp(aPbData.CurrentDayIndex, 0, Math.Max(TotalDays - 1, 0)));
        days.Renew(aPbData.Days.Select(static day => day.Received));
    }
}
