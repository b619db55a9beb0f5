using Google.Protobuf;
using Tern.Local;

namespace tern.Game;

/// <summary>The daily challenge: a calendar with a level for each day of the month, and chests for won days.</summary>
public sealed class SDailyChallengeEvent : SSingletonModel<SDailyChallengeEvent>, IPlayerFeature
{
    private SDailyChallengeMonth month = null!;

    // A level that was begun in it still counts for its day, and its chests wait until the next one is over.
    private SDailyChallengeMonth? before;

    /// <summary>The server has opened the month.</summary>
    public bool IsOpen { get; set; }

    /// <summary>Ends when the server has been told of the month's levels, as far as it must be.</summary>
    public Task Opening { get; private set; } = Task.CompletedTask;

    /// <summary>Changes with the UTC date, also while the game runs.</summary>
    public SDailyChallengeMonth CurrentMonth
    {
        get
        {
            var today = STime.NowDate();
            return Find(today.Year, today.Month) ?? Turn(today);
        }
    }

    /// <summary>What the calendar shows: the last month as long as it has chests to give, then the present one.</summary>
    public SDailyChallengeMonth ShownMonth => CurrentMonth is var current && Past is { GainCount: > 0 } past ? past : current;

    public List<SCondition> Conditions => SServerConfig.Inst.DailyChallengeEventConditions;

    public bool CanTake => IsOpen && SPlayer.Inst.CheckConditions(Conditions);

    private SDailyChallengeMonth? Past => before is { } ended && IsBefore(ended.Year, ended.Month, month) ? ended : null;

    public EEventId EventId => EEventId.OnlineDailyChallenge;

    // A closed calendar has nothing to lose: a login opens it also while commands wait, or it would stay away until the next
    // one.
    bool IPlayerFeature.IsOnline => !IsOpen;

    public PbLevelEvent? LevelEvent
    {
        get
        {
            if (!IsOpen) return null;
            if (!CanTake) return new PbLevelEvent { Status = 1 };
            var current = CurrentMonth;
            return new PbLevelEvent { Score = current.Score, Target = current.DayCount, StageInt = STime.NowDate().Day };
        }
    }

    /// <summary>The present month and the other one that is known; while the challenge is closed only one that is over.</summary>
    public PbDailyChallengeEvent? PbSave
    {
        get
        {
            var current = CurrentMonth;
            var other = month == current ? before : month;
            if (!IsOpen) return other != null && Number(other) < Number(current) ? Record(other) : null;
            var record = Record(current);
            if (other != null) record.MergeFrom(new PbPastChallenges { Past = Record(other) }.ToByteArray());
            return record;
        }
    }

    public bool IsActivate() => CanTake;

    public void Save(PbSave aSave) => aSave.DailyChallengeEvent = PbSave;

    public void Load(PbSave aSave) => Setup(aSave.DailyChallengeEvent);

    public void Setup(PbGameData aPbData) => Setup(aPbData.DailyChallengeEvent);

    /// <summary>Only a record of this very month opens the challenge; for testers any does.</summary>
    public void Setup(PbDailyChallengeEvent? aPbData)
    {
        if (aPbData == null) return;
        var (current, other) = (CurrentMonth, PbPastChallenges.Parser.ParseFrom(aPbData.ToByteArray()).Past);
        if (Number(aPbData) == Number(current))
        {
            current.Setup(aPbData.Month);
            (Opening = Open(current, Opening)).Forget();
            IsOpen = true;
            logger.Debug("Setup");
            SetupOther(other);
            return;
        }
        SetupOther(aPbData);
        // The clock has been set back since: the month that was over goes on.
        if (other != null && Number(other) == Number(current)) Setup(other);
        if (STester.Inst.EnableTester) IsOpen = true;
    }

    public void Reset() => Dispose();

    protected override void onInit()
    {
        var today = STime.NowDate();
        month = new SDailyChallengeMonth(today.Year, today.Month);
    }

    internal void OnOpened(int aYear, int aMonth, int aLevelVersion)
    {
        if (Find(aYear, aMonth) is { } told) told.ConfirmLevelVersion = aLevelVersion;
    }

    internal ECode CheckStart(int aYear, int aMonth, int aDay)
    {
        var current = CurrentMonth;
        if ((aYear, aMonth) != (current.Year, current.Month)) return ECode.InvalidDate;
        return FindDay(aYear, aMonth, aDay) is { Unlocked: true } ? ECode.Succ : ECode.InvalidDay;
    }

    internal ECode CheckWin(int aYear, int aMonth, int aDay)
    {
        var current = CurrentMonth;
        var isOver = IsBefore(aYear, aMonth, current);
        if (!isOver && (aYear, aMonth) != (current.Year, current.Month)) return ECode.InvalidDate;
        if (FindDay(aYear, aMonth, aDay) is not { } day || !(isOver || day.Unlocked)) return ECode.InvalidDay;
        return day.Completed ? ECode.Claimed : ECode.Succ;
    }

    internal ECode CheckReceive(int aYear, int aMonth, int aIndex)
    {
        if (FindNode(aYear, aMonth, aIndex) is not { } node) return ECode.BoxNotExist;
        return node.Received ? ECode.Received : node.Completed ? ECode.Succ : ECode.NotCompleted;
    }

    internal SDailyChallengeDay? FindDay(int aYear, int aMonth, int aDay) => Reach(aYear, aMonth)?.Days.ElementAtOrDefault(aDay - 1);

    internal SDailyChallengeNode? FindNode(int aYear, int aMonth, int aIndex) => Reach(aYear, aMonth)?.Nodes.ElementAtOrDefault(aIndex);

    /// <summary>
    /// A month that has just ended, or one that has begun while the clock was ahead. Nobody knows more of it than who played in it.
    /// </summary>
    private void SetupOther(PbDailyChallengeEvent? told)
    {
        if (told == null || Find(told.CurrentYear, told.CurrentMonth) != null) return;
        var isLater = Number(told) > Number(month);
        if (!isLater && !IsBefore(told.CurrentYear, told.CurrentMonth, month)) return;
        var other = new SDailyChallengeMonth(told.CurrentYear, told.CurrentMonth);
        other.Setup(told.Month);
        (month, before) = isLater ? (other, CurrentMonth) : (month, other);
    }

    private static PbDailyChallengeEvent Record(SDailyChallengeMonth of) => new() { CurrentYear = of.Year, CurrentMonth = of.Month, Month = of.PbSave };

    private static async Task Open(SDailyChallengeMonth month, Task before)
    {
        await before.Settle();
        await month.Open();
    }

    // Months in their order.
    private static int Number(SDailyChallengeMonth of) => of.Year * 12 + of.Month;

    private static int Number(PbDailyChallengeEvent of) => of.CurrentYear * 12 + of.CurrentMonth;

    private static bool IsBefore(int year, int number, SDailyChallengeMonth current) =>
        (year, number) == (current.Month > 1 ? (current.Year, current.Month - 1) : (current.Year - 1, 12));

    private SDailyChallengeMonth? Find(int year, int number) =>
        (month.Year, month.Month) == (year, number) ? month : (before?.Year, before?.Month) == (year, number) ? before : null;

    // The month that has just ended may come from a device that was offline, before anybody here knew of it.
    private SDailyChallengeMonth? Reach(int year, int number) =>
        Find(year, number) ?? (IsBefore(year, number, CurrentMonth) ? before = new SDailyChallengeMonth(year, number) : null);

    private SDailyChallengeMonth Turn(DateTime today)
    {
        var next = new SDailyChallengeMonth(today.Year, today.Month);
        // A clock that goes back by a month or more doesn't end the one that runs.
        if (Number(next) < Number(month)) return before = next;
        (before, month) = (month, next);
        return next;
    }
}
