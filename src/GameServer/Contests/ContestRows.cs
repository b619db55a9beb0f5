using SQLite;
using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>Who competes with a player in one contest. Scores are never stored: they follow from the lives of the people.</summary>
[Table("contests")]
public sealed class ContestRow
{
    /// <summary>
    /// The number by which the game knows its part in the contest. It follows from whose it is and when it began: counted, a world that comes
    /// back from a copy might give the number of one that the game has settled, and never hears of again.
    /// </summary>
    [PrimaryKey]
    public int Id { get; set; }

    [Indexed]
    public long AccountId { get; set; }

    public int EventId { get; set; }

    public long BeginAt { get; set; }

    public long EndAt { get; set; }

    /// <summary>When somebody reached the finish, and the race stood still; 0 before.</summary>
    public long StoppedAt { get; set; }

    /// <summary>The numbers of the drawn people, in the order in which they came.</summary>
    public string People { get; set; } = "";
}

/// <summary>How much an account plays, by which its rivals are drawn: running means of a day, and what has been usual.</summary>
[Table("paces")]
public sealed class PaceRow
{
    private const double Memory = 7, LongMemory = 28, KnownAtFirst = 2;

    /// <summary>Somebody who plays less of late still meets people of nearly their usual pace.</summary>
    private const double LeastOfUsual = 0.9;

    /// <summary>Seconds in which nobody wins a level, let alone one after the other.</summary>
    private const int ShortestPlay = 10;

    /// <summary>Where a clock has been changed many levels may seem to come at one moment. They count all the same.</summary>
    private const int MostSpare = STime.SEC_PER_HOUR;

    [PrimaryKey]
    public long AccountId { get; set; }

    public double Wins { get; set; } = Rivals.MeanWins;

    public double Stars { get; set; } = Rivals.MeanStars;

    // The last weeks as sums, with the days that they tell of.
    public double UsualDays { get; set; } = KnownAtFirst;
    public double UsualWins { get; set; } = KnownAtFirst * Rivals.MeanWins;
    public double UsualStars { get; set; } = KnownAtFirst * Rivals.MeanStars;

    /// <summary>The last win; 0 before the first one.</summary>
    public long At { get; set; }

    /// <summary>Seconds that have passed and no win has needed yet.</summary>
    public long Spare { get; set; } = MostSpare;

    /// <summary>Somebody can have played another level by now.</summary>
    public bool HasTime(long now) => SpareAt(now) >= ShortestPlay;

    /// <summary>Levels and stars a day, as they are to be met now.</summary>
    public (double Wins, double Stars) Read(long now)
    {
        var (fading, usual) = (Fading(now), UsualDays > 0 ? LeastOfUsual / UsualDays : 0);
        return (Math.Max(Wins * fading, UsualWins * usual), Math.Max(Stars * fading, UsualStars * usual));
    }

    public void Add(long now, int wins, int stars)
    {
        var (fading, days) = (Fading(now), DaysSince(now));
        (Wins, Stars) = (Wins * fading + wins / Memory, Stars * fading + stars / Memory);
        // A longer time without any game is a break, and says nothing of how somebody plays.
        if (days > Memory) days = 0;
        var lasting = Math.Exp(-days / LongMemory);
        (UsualDays, UsualWins, UsualStars) = (UsualDays * lasting + days, UsualWins * lasting + wins, UsualStars * lasting + stars);
        Spare = SpareAt(now) - ShortestPlay;
        At = Math.Max(At, now);
    }

    private long SpareAt(long now) => Math.Min(Spare + (At == 0 ? 0 : Math.Max(now - At, 0)), MostSpare);

    private double DaysSince(long now) => At == 0 ? 0 : Math.Max(now - At, 0) / (double)STime.SEC_PER_DAY;

    private double Fading(long now) => Math.Exp(-DaysSince(now) / Memory);
}
