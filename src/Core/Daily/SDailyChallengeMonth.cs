namespace tern.Game;

/// <summary>How the player does in the challenges of one calendar month.</summary>
public sealed class SDailyChallengeMonth
{
    // Where the chests stand on the bar, in percent.
    private static readonly int[] places = [18, 45, 72, 100];
    private static readonly ILog logger = LogManager.GetLogger(typeof(SDailyChallengeMonth));

    public SDailyChallengeMonth(int aYear, int aMonth)
    {
        (Year, Month) = (aYear, aMonth);
        Days = [.. Enumerable.Range(1, Config?.Days.Count ?? 0).Select(day => new SDailyChallengeDay(this, day))];
        Nodes = [.. Enumerable.Range(0, Config?.Nodes.Count ?? 0).Select(index => new SDailyChallengeNode(this, index))];
    }

    public int Year { get; }

    /// <summary>1 to 12.</summary>
    public int Month { get; }
    public IReadOnlyList<SDailyChallengeDay> Days { get; }
    public IReadOnlyList<SDailyChallengeNode> Nodes { get; }

    /// <summary>The level version that the server knows of; -1 before the first.</summary>
    public int ConfirmLevelVersion { get; internal set; } = -1;

    public SDailyChallengeMonthConfig? Config => SGameConfig.Inst.DailyChallengeEventConfig.Months.ElementAtOrDefault(Month - 1);
    public int DayCount => STime.MonthDays(Year, Month);

    /// <summary>None when it is another month now, or this one has no such day.</summary>
    public SDailyChallengeDay? Today =>
        STime.NowDate() is var now && (now.Year, now.Month) == (Year, Month) ? Days.ElementAtOrDefault(now.Day - 1) : null;

    /// <summary>Won days.</summary>
    public int Score => Days.Count(static day => day.Completed);

    /// <summary>Chests that wait to be taken.</summary>
    public int GainCount => Nodes.Count(static node => node.IsClaimable);

    /// <summary>How far the bar of the chests is filled, in percent.</summary>
    public int Progress
    {
        get
        {
            var (score, reached) = (Score, Math.Min(Nodes.Count, places.Length) - 1);
            while (reached >= 0 && Nodes[reached].NeedScore > score) reached--;
            if (reached < 0) return 0;
            var place = places[reached];
            if (reached + 1 >= Math.Min(Nodes.Count, places.Length)) return place;
            var (from, to) = (Nodes[reached].NeedScore, Nodes[reached + 1].NeedScore);
            return place + (score - from) * (places[reached + 1] - place) / (to - from);
        }
    }

    public PbDailyChallengeMonth PbSave => new()
    {
        Days = { Days.Select(static day => new PbDailyChallengeDay { Times = day.Times, Completed = day.Completed }) },
        Nodes = { Nodes.Select(static node => new PbDailyChallengeNode { Received = node.Received }) },
    };

    /// <summary>Takes a stored month. Days and chests that it doesn't name stay as they are.</summary>
    public void Setup(PbDailyChallengeMonth? aPbData)
    {
        if (aPbData == null) return;
        foreach (var (day, record) in Days.Zip(aPbData.Days)) (day.Times, day.Completed) = (record.Times, record.Completed);
        foreach (var (node, record) in Nodes.Zip(aPbData.Nodes)) node.Received = record.Received;
        ConfirmLevelVersion = aPbData.ConfirmLevelVersion;
        foreach (var (number, level) in aPbData.Levels)
            if (SGameConfig.Inst.UpdateLevel(number, level))
                logger.DebugFormat("Update Level: {0} -> {1}({2}) At: {3}", number, level.Version.Num, level.Version.V, STime.ToLocalString(level.Version.At));
    }

    /// <summary>Days that were won and chests that were taken, whoever knows of them.</summary>
    internal void Add(PbDailyChallengeMonth? aPbData)
    {
        if (aPbData == null) return;
        foreach (var (day, told) in Days.Zip(aPbData.Days)) day.Completed |= told.Completed;
        foreach (var (node, told) in Nodes.Zip(aPbData.Nodes)) node.Received |= told.Received;
    }

    /// <summary>Tells the server which version of the month's levels this game holds, when it knows of another.</summary>
    public async Task Open()
    {
        // Before the login nobody knows what the server has been told, and a command that waits would keep back what it brings. At
        // the server this never goes on.
        await STask.WaitUntil(static () => SPlayer.Inst.Connected && SCommandService.Inst.Initialized);
        var version = await GetLevelVersion();
        // The player may be another one by now.
        if (SDailyChallengeEvent.Inst.CurrentMonth != this) return;
        if (version == ConfirmLevelVersion || Today is not { } today) return;
        logger.DebugFormat("Confirm Level Version: {0} -> {1}", ConfirmLevelVersion, version);
        SCommandService.Inst.CmdDailyChallengeEventOpen(Year, Month, today.Day, version);
    }

    /// <summary>The highest version among the month's levels, -1 when none is there.</summary>
    public async Task<int> GetLevelVersion()
    {
        var best = -1;
        foreach (var day in Config?.Days.ToArray() ?? [])
            if (day.Level is { } level && await SGameConfig.Inst.FindLevel(level.levelNumber) is { } config)
                best = Math.Max(best, config.version.Num);
        return best;
    }
}
