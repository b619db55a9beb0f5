namespace tern.Game.Test;

public sealed class STimeTest : SceneComponent
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(STimeTest));

    private static readonly (string Label, Func<string> Key)[] keys =
    [
        ("week day", STime.WeekDayKey), ("prev week day", STime.PrevWeekDayKey), ("next week day", STime.NextWeekDayKey),
        ("week", STime.WeekKey), ("prev week", STime.PrevWeekKey), ("next week", STime.NextWeekKey),
        ("day", STime.DayKey), ("prev day", STime.PrevDayKey), ("next day", STime.NextDayKey),
        ("month", STime.MonthKey), ("prev month", STime.PrevMonthKey), ("next month", STime.NextMonthKey),
        ("year", STime.YearKey), ("prev year", STime.PrevYearKey), ("next year", STime.NextYearKey),
    ];

    protected override void OnStart()
    {
        logger.Debug("");
        foreach (var (label, key) in keys) logger.Debug($"{label} -> {key()}");
    }
}
