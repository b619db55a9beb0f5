namespace Tern.GameServer.People;

/// <summary>What somebody won in a span of time.</summary>
public readonly record struct Tally(int Wins, int Stars, int StreakPoints);

/// <summary>
/// A simulated neighbour. The whole life in the game follows from the number: every level of every day can be listed again
/// at any time. So nothing ticks, nothing is stored, no score ever falls, and every contest sees the same person.
/// </summary>
public sealed partial class Person
{
    /// <summary>Account ids of people begin here, far from real accounts.</summary>
    public const long FirstAccount = 2_000_000_000;

    private const int FormDays = 28, ColourOfNames = 17;
    private const double FormSpread = 0.3;

    // What the draws are for; none may share its seed with another.
    private const int Traits = 1, Form = 2, Games = 3, Times = 4;

    private History history = new(0, 0, default);

    internal Person(int id, string name, string avatar, double utc, PeopleUnion? union)
    {
        (Id, Name, Avatar, Utc, Union) = (id, name, $"a{avatar}", utc, union);
        var dice = new Dice(id, 0, Traits);
        var temper = union is null ? 1 : union.IsBusy ? 1.2 : 0.85;
        Pace = Math.Clamp(2.6 * temper * Math.Exp(0.9 * dice.Bell()), 0.4, 32);
        Skill = 0.97 - 0.2 * dice.Roll() * dice.Roll();
        Rest = 0.03 + 0.25 * Math.Exp(-Pace / 4);
        Wake = 6 + 3.5 * dice.Roll();
        Bed = 22 + 3 * dice.Roll();
        Lean = 0.7 + 0.7 * dice.Roll();
        FirstLevel = Math.Max(union?.RequireLevel ?? 0, 21) + (int)(Pace * 4 * Math.Exp(4.2 * dice.Roll()));
        Kindness = 0.2 + 0.6 * dice.Roll();
    }

    /// <summary>The number in the list of names: the seed of everything.</summary>
    public int Id { get; }

    public long AccountId => FirstAccount + Id;

    public string Name { get; }

    public string Avatar { get; }

    public bool HasColourName => Id % ColourOfNames == 0;

    /// <summary>None for who is in no union.</summary>
    public PeopleUnion? Union { get; }

    /// <summary>Hours of the own clock before UTC's.</summary>
    public double Utc { get; }

    /// <summary>Levels won on a mean day.</summary>
    public double Pace { get; }

    /// <summary>The chance to win a try.</summary>
    public double Skill { get; }

    /// <summary>The own hour of getting up.</summary>
    public double Wake { get; }

    /// <summary>The level on the server's first day.</summary>
    public int FirstLevel { get; }

    /// <summary>Lives given to the union for each level won.</summary>
    public double Kindness { get; }

    /// <summary>Share of days without a game.</summary>
    private double Rest { get; }

    /// <summary>The own hour of going to bed, which may lie past midnight.</summary>
    private double Bed { get; }

    /// <summary>High for who plays early in the day, low for who plays late.</summary>
    private double Lean { get; }

    /// <summary>The chance that a further star is earned, twice for each win.</summary>
    private double StarChance => 2 * Skill - 1.25;

    /// <summary>Levels won a day in the form of that time.</summary>
    public double WinsADay(long time)
    {
        var dice = new Dice(Id, Windows.At(time, FormDays * Windows.Day).Begin, Form);
        return Pace * Math.Exp(FormSpread * dice.Bell() - FormSpread * FormSpread / 2);
    }

    public double StarsADay(long time) => WinsADay(time) * (1 + 2 * StarChance);

    public bool IsAwake(long time)
    {
        var hour = ((double)time / Windows.Hour + Utc + 24) % 24;
        return hour >= Wake && hour < Bed || hour + 24 < Bed;
    }

    /// <summary>The level now, on a server that has run since its first day.</summary>
    public int Level(long firstDay, long now) => FirstLevel + CountSince(firstDay, now).Wins;

    /// <summary>The head of a row that shows this person.</summary>
    public PbRankingPlayer Row(long firstDay, long now)
    {
        var level = Level(firstDay, now);
        return new PbRankingPlayer { Name = Name, Avatar = Avatar, Lv = level, WinLv = level - 1, ColorName = HasColourName };
    }

    // A server runs for years: what lies before last midnight is counted once.
    private Tally CountSince(long first, long now)
    {
        var midnight = now / Windows.Day * Windows.Day;
        if (now <= first) return default;
        if (midnight <= first) return Count(first, now);
        var known = Volatile.Read(ref history);
        if (known.First != first || known.Until > midnight) known = new History(first, first, default);
        if (known.Until < midnight)
        {
            known = new History(first, midnight, Sum(known.Tally, Count(known.Until, midnight)));
            Volatile.Write(ref history, known);
        }
        return Sum(known.Tally, Count(midnight, now));
    }

    private static Tally Sum(Tally a, Tally b) => new(a.Wins + b.Wins, a.Stars + b.Stars, a.StreakPoints + b.StreakPoints);

    private sealed record History(long First, long Until, Tally Tally);
}
