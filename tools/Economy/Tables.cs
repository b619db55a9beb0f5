using System.Globalization;

namespace Tern.Economy;

/// <summary>The lives of many players as tables in Markdown.</summary>
internal static class Tables
{
    private const int FirstDays = 14;

    /// <summary>All are told for a day.</summary>
    private static readonly (string Name, Func<Diary, double> Of)[] rows =
    [
        ("Levels won", static life => life.Won[^1]),
        ("**Coins in**", static life => life.In(EStock.Coins)),
        ("levels", static life => life.In(EStock.Coins, PlayerLife.Level)),
        ("daily gifts and free coins", static life => life.In(EStock.Coins, Errands.Gifts, Errands.FreeCoins)),
        ("to-do list and star chests", static life => life.In(EStock.Coins, Errands.Missions, Errands.Chests)),
        ("shop pass", static life => life.In(EStock.Coins, Errands.Pass)),
        ("race, tower, cups", static life => life.In(EStock.Coins, Errands.Race, Errands.Tower, Errands.Cups)),
        ("house, album, hunt, calendar", static life => life.In(EStock.Coins, Errands.House, Errands.Album, Errands.Hunt, Errands.Calendar)),
        ("bought", static life => life.In(EStock.Coins, Errands.Store)),
        ("**Coins out**", static life => life.Out(EStock.Coins)),
        ("boosters", static life => life.Out(EStock.Coins, PlayerLife.Help)),
        ("one more minute", static life => life.Out(EStock.Coins, PlayerLife.More)),
        ("**Coins kept**", static life => life.In(EStock.Coins) - life.Out(EStock.Coins)),
        ("Boosters used", static life => life.Out(EStock.Boosters)),
        ("bought for coins", static life => life.In(EStock.Boosters, PlayerLife.Help)),
        ("Lives lost", static life => life.Out(EStock.Lives)),
        ("Furniture points", static life => life.In(EStock.FurniturePoints)),
        ("Tickets", static life => life.In(EStock.Tickets)),
        ("Cards", static life => life.In(EStock.Cards)),
    ];

    private static readonly (string Name, Func<IReadOnlyList<Diary>, string> Of)[] ways =
    [
        ("Rooms 1 to 6", static lives => Days(lives, Goal.Rooms)),
        ("Card sets 1 to 6", static lives => Days(lives, Goal.CardSets)),
        ("All designed levels, then the loop", static lives => Days(lives, [Goal.Loop])),
        ("Shop passes with all steps reached in time", static lives => $"{lives.Sum(static life => life.Passes.Count(static isWhole => isWhole))} of {lives.Sum(static life => life.Passes.Count())}"),
    ];

    public static IEnumerable<string> Print(IReadOnlyList<(Habit Habit, IReadOnlyList<Diary> Lives)> players, int days)
    {
        yield return $"## A day in numbers (simulated: mean of {days} days, no ads watched)";
        foreach (var line in Compare(players, rows, (lives, of) => Number(lives.Average(of) / days))) yield return line;
        var paid = players.Where(static player => player.Habit.Pays).SelectMany(static player => player.Lives).Average(static life => life.Paid);
        yield return "";
        yield return $"Paying = ${Number(paid / 100)} in {days} days: beginner bundle, a VIP pass, the premium side of each shop pass.";
        yield return "";
        yield return $"## How long things take (simulated: day on which they are done; - is later than day {days})";
        foreach (var line in Compare(players, ways, static (lives, of) => of(lives))) yield return line;
        yield return "";
        var (habit, first) = players[0];
        yield return $"## The first two weeks (simulated: {habit.Name})";
        yield return "| Day | Levels won | New |";
        yield return "|---|---|---|";
        for (var day = 1; day <= Math.Min(FirstDays, days); day++)
        {
            var news = Goal.All.Where(goal => DayOf(first, goal) == day).Select(static goal => goal.Name);
            yield return $"| {day} | {Median(first.Select(life => life.Won[day - 1]))} | {string.Join(", ", news)} |";
        }
    }

    /// <summary>A column for each kind of player.</summary>
    private static IEnumerable<string> Compare<T>(
        IReadOnlyList<(Habit Habit, IReadOnlyList<Diary> Lives)> players, IEnumerable<(string Name, T Of)> rows, Func<IReadOnlyList<Diary>, T, string> cell)
    {
        yield return $"| | {string.Join(" | ", players.Select(static player => player.Habit.Name))} |";
        yield return $"|---|{string.Concat(players.Select(static _ => "---|"))}";
        foreach (var (name, of) in rows) yield return $"| {name} | {string.Join(" | ", players.Select(player => cell(player.Lives, of)))} |";
    }

    private static string Number(double value) => value.ToString(value < 10 ? "0.#" : "0", CultureInfo.InvariantCulture);

    private static string Days(IReadOnlyList<Diary> lives, IReadOnlyList<Goal> goals) =>
        string.Join(", ", goals.Select(goal => DayOf(lives, goal)?.ToString(CultureInfo.InvariantCulture) ?? "-"));

    /// <summary>None when most of them have not come there.</summary>
    private static int? DayOf(IReadOnlyList<Diary> lives, Goal goal) =>
        Median(lives.Select(life => life.DayOf(goal) ?? int.MaxValue)) is < int.MaxValue and var day ? day : null;

    private static int Median(IEnumerable<int> values) => values.Order().ToList() is var all ? all[all.Count / 2] : 0;
}
