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

    /// <summary>While the challenge is closed only the month that has just ended; none without one.</summary>
    public PbDailyChallengeEvent? PbSave
    {
        get
        {
            // Also one that is long over: it runs on when the clock was ahead.
            var past = before is { } ended && Number(ended.Year, ended.Month) < Number(month.Year, month.Month) ? Record(ended) : null;
            if (!IsOpen) return past;
            var record = Record(month);
            if (past != null) record.MergeFrom(new PbPastChallenges { Past = past }.ToByteArray());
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
        var current = CurrentMonth;
        if (Number(aPbData.CurrentYear, aPbData.CurrentMonth) > Number(current.Year, current.Month))
        {
            // The clock was ahead, and a later month has begun. Both go on.
            (month, before) = (new SDailyChallengeMonth(aPbData.CurrentYear, aPbData.CurrentMonth), current);
            month.Setup(aPbData.Month);
            aPbData = PbPastChallenges.Parser.ParseFrom(aPbData.ToByteArray()).Past;
            if (aPbData == null) return;
        }
        if ((aPbData.CurrentYear, aPbData.CurrentMonth) == (current.Year, current.Month))
        {
            current.Setup(aPbData.Month);
            (Opening = Open(current, Opening)).Forget();
            IsOpen = true;
            logger.Debug("Setup");
            SetupPast(PbPastChallenges.Parser.ParseFrom(aPbData.ToByteArray()).Past);
        }
        else
        {
            SetupPast(aPbData);
            if (STester.Inst.EnableTester) IsOpen = true;
        }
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

    /// <summary>Nobody knows more of a month that is over than who played in it.</summary>
    private void SetupPast(PbDailyChallengeEvent? ended)
    {
        if (ended == null || Past != null || !IsBefore(ended.CurrentYear, ended.CurrentMonth, month)) return;
        before = new SDailyChallengeMonth(ended.CurrentYear, ended.CurrentMonth);
        before.Setup(ended.Month);
    }

    private static PbDailyChallengeEvent Record(SDailyChallengeMonth of) => new() { CurrentYear = of.Year, CurrentMonth = of.Month, Month = of.PbSave };

    private static async Task Open(SDailyChallengeMonth month, Task before)
    {
        await before.Settle();
        await month.Open();
    }

    private static int Number(int year, int month) => year * 12 + month;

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
        if (Number(today.Year, today.Month) < Number(month.Year, month.Month)) return before = next;
        (before, month) = (month, next);
        return next;
    }
}
