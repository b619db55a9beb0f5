using Google.Protobuf;
using Tern.Local;

namespace tern.Game;

/// <summary>The daily challenge: a calendar with a level for each day of the month, and chests for won days.</summary>
public sealed class SDailyChallengeEvent : SSingletonModel<SDailyChallengeEvent>, IPlayerFeature
{
    private const int MostMonths = 4;

    // The latest that are known. In one that is over a level still counts for its day, and its chests wait until the next one is
    // over, too. A later one than the present has begun when the clock was ahead, or before commands came that had waited.
    private readonly SortedList<int, SDailyChallengeMonth> months = [];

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
            return Know(today.Year, today.Month);
        }
    }

    /// <summary>What the calendar shows: the last month as long as it has chests to give, then the present one.</summary>
    public SDailyChallengeMonth ShownMonth => CurrentMonth is var current && Past is { GainCount: > 0 } past ? past : current;

    public List<SCondition> Conditions => SServerConfig.Inst.DailyChallengeEventConditions;

    public bool CanTake => IsOpen && SPlayer.Inst.CheckConditions(Conditions);

    private SDailyChallengeMonth? Past => months.GetValueOrDefault(Number(CurrentMonth) - 1);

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

    /// <summary>The present month and the others that are known; while the challenge is closed only one that is over.</summary>
    public PbDailyChallengeEvent? PbSave
    {
        get
        {
            var current = CurrentMonth;
            if (!IsOpen) return Past is { } ended ? Record(ended) : null;
            var record = Record(current);
            record.MergeFrom(new PbPastChallenges { Past = { months.Values.Where(month => month != current).Select(Record) } }.ToByteArray());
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
        foreach (var other in PbPastChallenges.Parser.ParseFrom(aPbData.ToByteArray()).Past.Append(aPbData))
        {
            if (Number(other) == Number(current))
            {
                current.Setup(other.Month);
                (Opening = Open(current, Opening)).Forget();
                IsOpen = true;
                logger.Debug("Setup");
            }
            // What either side knows of another month counts.
            else if (months.TryGetValue(Number(other), out var known)) known.Add(other.Month);
            else Know(other.CurrentYear, other.CurrentMonth).Setup(other.Month);
        }
        if (STester.Inst.EnableTester) IsOpen = true;
    }

    public void Reset() => Dispose();

    internal void OnOpened(int aYear, int aMonth, int aLevelVersion)
    {
        if (Find(aYear, aMonth) is { } told) told.ConfirmLevelVersion = aLevelVersion;
    }

    internal ECode CheckStart(int aYear, int aMonth, int aDay)
    {
        var current = CurrentMonth;
        if ((aYear, aMonth) != (current.Year, current.Month)) return ECode.InvalidDate;
        return FindDay(aYear, aMonth, aDay) is { HasCome: true } ? ECode.Succ : ECode.InvalidDay;
    }

    internal ECode CheckWin(int aYear, int aMonth, int aDay)
    {
        var current = CurrentMonth;
        var isOver = IsBefore(aYear, aMonth, current);
        if (!isOver && (aYear, aMonth) != (current.Year, current.Month)) return ECode.InvalidDate;
        if (FindDay(aYear, aMonth, aDay) is not { } day || !(isOver || day.HasCome)) return ECode.InvalidDay;
        return day.Completed ? ECode.Claimed : ECode.Succ;
    }

    internal ECode CheckReceive(int aYear, int aMonth, int aIndex)
    {
        if (FindNode(aYear, aMonth, aIndex) is not { } node) return ECode.BoxNotExist;
        return node.Received ? ECode.Received : node.Completed ? ECode.Succ : ECode.NotCompleted;
    }

    internal SDailyChallengeDay? FindDay(int aYear, int aMonth, int aDay) => Reach(aYear, aMonth)?.Days.ElementAtOrDefault(aDay - 1);

    internal SDailyChallengeNode? FindNode(int aYear, int aMonth, int aIndex) => Reach(aYear, aMonth)?.Nodes.ElementAtOrDefault(aIndex);

    private static PbDailyChallengeEvent Record(SDailyChallengeMonth of) => new() { CurrentYear = of.Year, CurrentMonth = of.Month, Month = of.PbSave };

    private static async Task Open(SDailyChallengeMonth month, Task before)
    {
        var run = STask.CancelSource.Token;
        await before.Settle();
        // What has ended the wait before this one ends this one, too: in the next run it would find another player, or none yet.
        run.ThrowIfCancellationRequested();
        await month.Open();
    }

    // Months in their order.
    private static int Number(int year, int number) => year * 12 + number;

    private static int Number(SDailyChallengeMonth of) => Number(of.Year, of.Month);

    private static int Number(PbDailyChallengeEvent of) => Number(of.CurrentYear, of.CurrentMonth);

    private static bool IsBefore(int year, int number, SDailyChallengeMonth current) =>
        (year, number) == (current.Month > 1 ? (current.Year, current.Month - 1) : (current.Year - 1, 12));

    private SDailyChallengeMonth? Find(int year, int number) => months.GetValueOrDefault(Number(year, number));

    // The month that has just ended may come from a device that was offline, before anybody here knew of it.
    private SDailyChallengeMonth? Reach(int year, int number) =>
        Find(year, number) ?? (IsBefore(year, number, CurrentMonth) ? Know(year, number) : null);

    private SDailyChallengeMonth Know(int year, int number)
    {
        if (Find(year, number) is { } known) return known;
        var month = new SDailyChallengeMonth(year, number);
        if (months.Count == MostMonths) months.RemoveAt(0);
        months.Add(Number(month), month);
        return month;
    }
}
