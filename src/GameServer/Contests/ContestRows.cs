using SQLite;
using Tern.GameServer.People;

namespace Tern.GameServer;

/// <summary>Who competes with a player in one contest. Scores are never stored: they follow from the lives of the people.</summary>
[Table("contests")]
public sealed class ContestRow
{
    /// <summary>The number by which the game knows its part in the contest.</summary>
    [PrimaryKey, AutoIncrement]
    public int Id { get; set; }

    [Indexed]
    public long AccountId { get; set; }

    public int EventId { get; set; }

    public long BeginAt { get; set; }

    public long EndAt { get; set; }

    /// <summary>When the player reached the finish, and the race stood still; 0 before.</summary>
    public long StoppedAt { get; set; }

    /// <summary>The numbers of the drawn people, in the order in which they came.</summary>
    public string People { get; set; } = "";
}

/// <summary>How much an account plays: running means of a day, by which its rivals are drawn.</summary>
[Table("paces")]
public sealed class PaceRow
{
    private const double Memory = 7;

    [PrimaryKey]
    public long AccountId { get; set; }

    public double Wins { get; set; } = Rivals.MeanWins;

    public double Stars { get; set; } = Rivals.MeanStars;

    /// <summary>The last win; 0 before the first one.</summary>
    public long At { get; set; }

    /// <summary>Who has not played for a while is met by slower people.</summary>
    public double Fading(long now) => At == 0 ? 1 : Math.Exp(-Math.Max(now - At, 0) / (Memory * STime.SEC_PER_DAY));

    public void Add(long now, int wins, int stars)
    {
        var fading = Fading(now);
        (Wins, Stars, At) = (Wins * fading + wins / Memory, Stars * fading + stars / Memory, Math.Max(At, now));
    }
}
