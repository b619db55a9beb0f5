namespace Tern.GameServer.People;

/// <summary>How people live in a union: who gives lives, who asks for them, who joins.</summary>
public static class UnionLife
{
    public const int HelpsForPlayer = 5, HelpsForMember = 4, MostJoiners = 14;

    /// <summary>A founded union draws people for so long.</summary>
    public const long JoiningFor = MostJoiners * MostJoiners * FirstJoinsAfter;

    private const int OpenFor = 4 * Windows.Hour;
    private const long FirstJoinsAfter = 40 * 60;

    /// <summary>Who answers a request for lives, and when: only while awake and within the four hours until the next request.</summary>
    public static List<(long At, Person Helper)> Helps(IEnumerable<Person> others, long asker, long askedAt, bool isBusy, int most = HelpsForPlayer)
    {
        var helps = new List<(long At, Person Helper)>();
        foreach (var person in others)
        {
            var dice = new Dice(person.Id, asker, askedAt);
            // Some look in within minutes, others only hours later.
            var at = askedAt + 90 + (long)(Math.Pow(Math.Log(1 - dice.Roll()), 2) * (isBusy ? 16 : 40) * Windows.Hour);
            if (at < askedAt + OpenFor && person.IsAwake(at)) helps.Add((at, person));
        }
        helps.Sort(static (a, b) => a.At.CompareTo(b.At));
        return helps.Count > most ? helps[..most] : helps;
    }

    /// <summary>Lives that somebody has given in all, and since a moment.</summary>
    public static (int All, int Lately) Given(Person person, long firstDay, long since, long now) =>
        ((int)(person.Level(firstDay, now) * person.Kindness), (int)(person.Count(since, now).Wins * person.Kindness));

    /// <summary>The members' own requests that are open now, and the lives that each has got. The fifth is left to a real player.</summary>
    public static List<(Person Asker, long AskedAt, List<(long At, Person Helper)> Helps)> Requests(IReadOnlyList<Person> members, long now, bool isBusy)
    {
        var open = new List<(Person, long, List<(long, Person)>)>();
        foreach (var person in members)
        {
            var utc = (long)(person.Utc * Windows.Hour);
            var midnight = (now + utc) / Windows.Day * Windows.Day - utc;
            var dice = new Dice(person.Id, midnight, 0);
            for (var half = 0; half < (isBusy ? 2 : 1); half++)
            {
                var at = midnight + (long)((person.Wake + 7 * half + 3 * dice.Roll()) * Windows.Hour);
                if (dice.Roll() < 0.5 && at <= now && now < at + OpenFor)
                    open.Add((person, at, [.. Helps(members.Where(member => member != person), person.Id, at, isBusy, HelpsForMember).TakeWhile(help => help.At <= now)]));
            }
        }
        return open;
    }

    /// <summary>Who joins a union that a player founded: people without one, quickly at first, then ever more slowly.</summary>
    public static IEnumerable<(long At, Person Person)> Joiners(int union, long foundedAt) =>
        Neighbours.All.Where(static person => person.Union is null).OrderBy(person => new Dice(union, person.Id, 0).Roll()).Take(MostJoiners)
            .Select((person, i) => (JoinedAt(foundedAt, i), person));

    /// <summary>Somebody joins in that time. Who it is takes longer to tell.</summary>
    public static bool HasJoiner(long foundedAt, long since, long until) =>
        Enumerable.Range(0, MostJoiners).Any(i => JoinedAt(foundedAt, i) is var at && at > since && at <= until);

    private static long JoinedAt(long foundedAt, int i) => foundedAt + (i + 1) * (i + 1) * FirstJoinsAfter;
}
