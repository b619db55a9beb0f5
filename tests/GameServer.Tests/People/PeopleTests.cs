using tern.Game;
using Tern.GameServer;
using Tern.GameServer.People;

namespace Tern.Tests;

public sealed class PeopleTests
{
    private const int Hour = Windows.Hour, Day = Windows.Day;
    private static readonly long monday = new DateTimeOffset(2027, 3, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    [Fact]
    public void NoScoreEverFallsAndPartsAddUpToTheWhole()
    {
        foreach (var person in Neighbours.All.Where(static person => person.Id % 9 == 0))
        {
            var (before, sum) = (new Tally(), 0);
            for (var hours = 5; hours <= 24 * 12; hours += 7)
            {
                var (from, until) = (monday + (hours - 7) * Hour, monday + hours * Hour);
                var now = person.Count(monday, until);
                Assert.True(now.Wins >= before.Wins && now.Stars >= before.Stars && now.StreakPoints >= before.StreakPoints, $"{person.Name} fell after {hours} hours");
                sum += person.Count(Math.Max(monday, from), until).Wins;
                Assert.Equal(now.Wins, sum);
                if (now.Wins > 0) Assert.InRange(person.Reach(now.Wins, monday, until), person.Reach(1, monday, until), until);
                before = now;
            }
        }
    }

    [Fact]
    public void LevelIsTheSameInWhicheverOrderItIsAsked()
    {
        var person = Neighbours.All[4];
        long[] moments = [monday + 90 * Day, monday + 3 * Day + 7000, monday + 200 * Day, monday + 91 * Day, monday];
        foreach (var now in moments)
            Assert.Equal(person.FirstLevel + person.Count(monday, now).Wins, person.Level(monday, now));
    }

    /// <summary>Who plays 15 minutes a day should win about 38 of 100 races and end in the upper half of every second cup.</summary>
    [Fact]
    public void AnAveragePlayerWinsEveryThirdRaceAndReachesTheUpperHalfOfEverySecondCup()
    {
        var players = Neighbours.All.Where(static person => person.Pace is > 2.8 and < 4.6).ToList();
        var (contests, races, halves) = (0, 0, 0);
        foreach (var player in players)
        {
            // Somebody joins when about to play.
            var begin = player.Reach(1, monday + player.Id * 7 * Hour, long.MaxValue / 2) - 200;
            var own = player.Reach(10, begin, begin + 3 * Day);
            var racers = Rivals.ForRace(player.Id, begin, 10, player.WinsADay(begin));
            if (own <= begin + 3 * Day && racers.Min(rival => rival.Reach(10, begin, own)) > own) races++;
            var end = SCupInstance.EndOf(begin, Windows.At(begin, 7 * Day).End, 7 * Day);
            var stars = player.Count(begin, end).Stars;
            if (Rivals.ForStarCup(player.Id, begin, player.StarsADay(begin)).Count(rival => rival.Count(begin - 2 * Hour, end).Stars > stars) < 25) halves++;
            contests++;
        }
        Assert.InRange(races, contests * 0.28, contests * 0.48);
        Assert.InRange(halves, contests * 0.4, contests * 0.7);
    }

    /// <summary>Two weeks without a game are a break: the rivals are those of somebody who plays as before.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    [InlineData(14)]
    public void Who_comes_back_wins_no_more_cups_than_who_has_stayed(int daysAway)
    {
        var places = new List<int>();
        foreach (var player in Neighbours.All.Where(static person => person.Pace is > 2.5 and < 5))
        {
            var (pace, back) = (new PaceRow(), monday + player.Id * 7 * Hour);
            for (var day = back - (28 + daysAway) * Day; day < back - daysAway * Day; day += Day)
                if (player.Count(day, day + Day) is { Wins: > 0 } played) pace.Add(day + Day / 2, played.Wins, played.Stars);
            var begin = player.Reach(1, back, long.MaxValue / 2);
            pace.Add(begin, 1, player.Count(begin - 1, begin).Stars);
            var end = SCupInstance.EndOf(begin, Windows.At(begin, 7 * Day).End, 7 * Day);
            var stars = player.Count(begin - 1, end).Stars;
            places.Add(1 + Rivals.ForStarCup(player.Id, begin, pace.Read(begin).Stars).Count(rival => rival.Count(begin - 2 * Hour, end).Stars > stars));
        }
        Assert.InRange(places.Count, 200, 400);
        Assert.InRange(places.Count(static place => place == 1), 0, places.Count * 0.2);
        Assert.InRange(places.Count(static place => place <= 25), places.Count * 0.35, places.Count * 0.75);
    }

    [Theory]
    [InlineData("2027-03-07 19:59:59", 7 * Day, 0, "2027-02-28 20:00:00", "2027-03-07 20:00:00")]
    [InlineData("2027-03-07 20:00:00", 7 * Day, 0, "2027-03-07 20:00:00", "2027-03-14 20:00:00")]
    [InlineData("1970-01-05 21:00:00", Day, Day, "1970-01-04 20:00:00", "1970-01-05 20:00:00")]
    public void WindowsBeginOnSundayEvening(string now, long duration, long interval, string begin, string end) =>
        Assert.Equal((At(begin), At(end)), Windows.At(At(now), duration, interval));

    [Fact]
    public void UnionsHaveRoomForTheirMembersAndALeader()
    {
        Assert.Equal(900, Neighbours.All.Count);
        Assert.All(Neighbours.Unions, static union => Assert.InRange(union.Members.Count, 1, union.Size));
        Assert.All(Neighbours.All, static person => Assert.Same(person, Neighbours.Find(person.AccountId)));
        Assert.Null(Neighbours.Find(Person.FirstAccount));
        Assert.Null(Neighbours.Find(Person.FirstAccount + 901));
    }

    private static long At(string time) => DateTimeOffset.Parse(time + "Z", System.Globalization.CultureInfo.InvariantCulture).ToUnixTimeSeconds();
}
