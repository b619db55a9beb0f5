namespace Tern.GameServer.People;

// The days of a person: how often they play, when, and what comes of it.
public sealed partial class Person
{
    private const int MostTries = 200, MostSittings = 16, LongestStreak = 5;
    private const long StarCup = 7 * Windows.Day, StreakCup = 3 * Windows.Day;

    private double LongestSitting => 3 + 1.5 * Math.Sqrt(Pace);

    /// <summary>What was won after one moment and up to another. The streak begins with the span, as it does in the cup.</summary>
    public Tally Count(long after, long until) => Count(after, until, int.MaxValue, out _);

    /// <summary>When so many levels were won, or <see cref="long.MaxValue"/>.</summary>
    public long Reach(int wins, long after, long until)
    {
        Count(after, until, wins, out var reached);
        return reached;
    }

    private Tally Count(long after, long until, int target, out long reached)
    {
        var tally = new Tally();
        var streak = 0;
        reached = long.MaxValue;
        Span<long> times = stackalloc long[MostTries];
        var utc = (long)(Utc * Windows.Hour);
        // A day may reach past midnight, so the one before counts too.
        for (var day = (after + utc) / Windows.Day - 1; day * Windows.Day - utc <= until; day++)
        {
            var midnight = day * Windows.Day - utc;
            var dice = new Dice(Id, day, Games);
            var (usual, rush) = PlanTries(ref dice, day, midnight);
            // The hours matter only at the ends of the span: this makes a season cheap.
            var isWhole = midnight >= after && midnight + 30 * Windows.Hour <= until;
            if (!isWhole) PlanTimes(day, midnight, usual, rush, times);
            for (var i = 0; i < usual + rush; i++)
            {
                var luck = dice.Roll() / Skill;
                if (!isWhole && times[i] <= after) continue;
                if (!isWhole && times[i] > until) return tally;
                streak = luck < 1 ? streak + 1 : 0;
                if (streak == 0) continue;
                var stars = luck < StarChance * StarChance ? 3 : luck < StarChance * (2 - StarChance) ? 2 : 1;
                tally = new Tally(tally.Wins + 1, tally.Stars + stars, tally.StreakPoints + Math.Min(streak, LongestStreak));
                if (tally.Wins != target) continue;
                if (isWhole) PlanTimes(day, midnight, usual, rush, times);
                reached = times[i];
                return tally;
            }
        }
        return tally;
    }

    /// <summary>How often this person plays on a day, and how often more because a cup ends in the evening.</summary>
    private (int Usual, int Rush) PlanTries(ref Dice dice, long day, long midnight)
    {
        if (dice.Roll() < Rest) return default;
        var isWeekend = (day + 4) % 7 is 0 or 6;
        var mood = Math.Exp(0.35 * dice.Bell() - 0.06) * (isWeekend ? 1.15 : 0.85);
        var tries = WinsADay(midnight) / Skill / (1 - Rest);
        var usual = Math.Min((int)(tries * mood + dice.Roll()), MostTries * 2 / 3);
        var end = Windows.Evening(midnight);
        var chance = Windows.At(end, StarCup).Begin == end ? 0.3 : Windows.At(end, StreakCup).Begin == end ? 0.15 : 0;
        var comesBack = dice.Roll() < chance && IsAwake(end - Windows.Hour);
        return (usual, comesBack ? Math.Min((int)(tries * 1.5 * dice.Roll() + dice.Roll()), MostTries / 3) : 0);
    }

    /// <summary>When each try of a day ends.</summary>
    private void PlanTimes(long day, long midnight, int usual, int rush, Span<long> times)
    {
        var dice = new Dice(Id, day, Times);
        Span<(long Start, int Tries)> sittings = stackalloc (long, int)[MostSittings];
        var count = 0;
        for (var left = usual; left > 0; left -= sittings[count++].Tries)
            sittings[count].Tries = count == MostSittings - 2 ? left : Math.Min(left, 1 + (int)(dice.Roll() * LongestSitting));
        // One night in twelve is an hour or more longer.
        var awake = Bed - Wake + 3 * Math.Pow(dice.Roll(), 12);
        for (var i = 0; i < count; i++)
        {
            var part = Math.Pow((i + dice.Roll()) / count, Lean);
            // Half of the games lie in the last two fifths of the day.
            sittings[i].Start = midnight + (long)((Wake + awake * (part < 0.5 ? part * 1.2 : 0.2 + part * 0.8)) * Windows.Hour);
        }
        if (rush > 0)
            sittings[count++] = (Windows.Evening(midnight) - 600 - (long)(Math.Pow(dice.Roll(), 2) * 3 * Windows.Hour), rush);
        sittings = sittings[..count];
        sittings.Sort(static (a, b) => a.Start.CompareTo(b.Start));

        var (time, next) = (0L, 0);
        foreach (var (start, tries) in sittings)
        {
            time = Math.Max(time + 300, start);
            for (var i = 0; i < tries; i++)
                times[next++] = time += 80 + (long)(140 * dice.Roll());
        }
    }
}
