using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

public sealed class ContestTests : IDisposable
{
    private static readonly TimeSpan day = TimeSpan.FromDays(1);

    private readonly OnlineGame game = new(static player => (player.Lv, player.WinLv, player.Coins) = (61, 60, 500));

    private static SLevelRaceEvent Race => SLevelRaceEvent.Inst;

    private static SLevelTimeEvent Tower => SLevelTimeEvent.Inst;

    private static SStarRankingEvent Stars => SStarRankingEvent.Inst;

    private static SWinStreakRankingEvent Streak => SWinStreakRankingEvent.Inst;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Who_wins_enough_levels_while_the_race_runs_gets_the_chest_once()
    {
        Join();
        var race = Race.Instance!;
        Assert.Equal((5, 4, 0), (race.Members.Count, race.Members.Values.Count(static racer => racer.Robot && racer.Name.Length > 0), race.Self!.Score));
        Assert.False(Race.Settle());
        // Without a connection nobody hears that a rival has arrived meanwhile.
        game.Line.Next(TestLine.NoServer, times: 1000);
        for (var i = 0; i < 10; i++) Wins.Win(2);
        Assert.Equal((10, true, true), (race.Self.Score, race.IsOver, race.IsWin));
        game.Line.Clear();
        game.Send();
        Assert.True(Race.Instance is { IsWin: true } and { Members.Count: 5 });
        Assert.All(Race.Instance.Members.Values.Where(static racer => racer.Robot), static racer => Assert.InRange(racer.Score, 0, 9));
        var coins = SPlayer.Inst.Coins;
        Assert.Equal((true, false), (Race.Settle(), Race.Settle()));
        Assert.Equal(coins + 100, SPlayer.Inst.Coins);
        game.AssertSame();
        Assert.Null(Race.Instance);
        Join();
        Assert.Equal(0, Race.Instance!.Self!.Score);
    }

    [Fact]
    public void A_race_stands_still_after_its_end_and_pays_a_loser_a_little()
    {
        Join();
        Wins.Win(3);
        game.Send();
        var coins = SPlayer.Inst.Coins;
        game.Test.Clock.Shift(4 * day);
        game.Start();
        var race = Race.Instance!;
        var scores = race.Members.Values.Select(static racer => racer.Score).ToList();
        Wins.Win(3);
        Assert.Equal((true, false, 1), (race.IsOver, race.IsWin, race.Self!.Score));
        game.Send();
        game.Test.Clock.Shift(day);
        game.Start();
        Assert.Equal(scores, Race.Instance!.Members.Values.Select(static racer => racer.Score));
        Assert.InRange(scores.Max(), 0, 10);
        Assert.True(Race.Settle());
        game.AssertSame();
        Assert.Equal(coins + 20, SPlayer.Inst.Coins);
    }

    /// <summary>To a moment at which the race still ran, and to one at which nobody had joined it.</summary>
    [Theory]
    [InlineData(65)]
    [InlineData(100)]
    public void A_race_that_a_rival_has_won_stays_lost_when_the_clock_is_set_back(int hours)
    {
        Join();
        game.Test.Clock.Shift(TimeSpan.FromHours(70));
        game.Start();
        Assert.Equal((true, false), (Race.Instance!.IsDecided, Race.Instance.IsEnded));
        var coins = SPlayer.Inst.Coins;
        game.Test.Clock.Shift(-TimeSpan.FromHours(hours));
        Assert.True(Race.Settle());
        game.AssertSame();
        Assert.Equal(coins + 20, SPlayer.Inst.Coins);
    }

    /// <summary>Two levels in the last minutes must not win the first prize, and the hall promises the time that there is.</summary>
    [Theory]
    [InlineData(25, 0)]
    [InlineData(1, 7)]
    public void Who_joins_a_cup_on_its_last_day_plays_on_in_the_next_one(int hoursLeft, int moreDays)
    {
        var end = Stars.EndAt;
        game.Test.Clock.Shift(TimeSpan.FromSeconds(end - STime.ServerNowAt()) - TimeSpan.FromHours(hoursLeft));
        game.Start();
        var promised = Stars.OwnEndAt;
        Assert.Equal(end + moreDays * STime.SEC_PER_DAY, promised);
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        Wins.Win(3);
        game.Send();
        Assert.Equal((promised, false), (Stars.Instance!.EndAt, Stars.Instance.IsLocal));
    }

    [Fact]
    public void A_race_promises_the_time_that_whoever_joins_has()
    {
        var promised = Race.OwnEndAt;
        Assert.Equal(3 * STime.SEC_PER_DAY, promised - STime.ServerNowAt());
        Join();
        Assert.InRange(Race.Instance!.EndAt, promised, promised + 60);
    }

    [Fact]
    public void The_first_win_of_somebody_who_wants_to_takes_part_in_a_cup()
    {
        Wins.Win(3);
        Assert.Null(Stars.Instance);
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        Wins.Win(3);
        Assert.Equal((3, true), (Stars.Instance!.Score, Stars.Instance.IsLocal));
        var held = Stars.Instance;
        game.Send();
        Assert.Same(held, Stars.Instance);
        Assert.Equal((3, false), (held.Score, held.IsLocal));
        CheckRanking(held);
        game.Test.Clock.Shift(day);
        game.Start();
        Assert.InRange(Stars.Instance!.Members.Count, 20, 50);
        CheckRanking(Stars.Instance);
        Assert.Null(Stars.Claim());
    }

    [Fact]
    public void Who_catches_up_with_a_neighbour_in_a_cup_stands_before_them()
    {
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        Wins.Win(1);
        game.Send();
        game.Test.Clock.Shift(day);
        game.Start();
        var ahead = Stars.Instance!.Members.Last(static member => member.Member.Score > Stars.Instance.Score).Member;
        while (Stars.Instance.Score < ahead.Score) Wins.Win(1);
        game.Send();
        game.Start();
        var (self, caught) = (Stars.Instance.Self!.Member, Stars.Instance.Members.First(member => member.Member.MemberKey == ahead.MemberKey).Member);
        Assert.Equal((caught.Score, true), (self.Score, self.Rank < caught.Rank));
    }

    [Theory]
    [InlineData(EEventId.OnlineStarRanking)]
    [InlineData(EEventId.OnlineWinStreakRanking)]
    public void A_cup_pays_the_last_rank_once_and_only_when_it_is_known(EEventId id)
    {
        var cup = (ICup)SLevelSettlement.Events.First(row => row.EventId == id);
        SPlayLevel.EnableEvent(id);
        for (var i = 0; i < 4; i++) Wins.Win(3);
        Assert.Equal(id == EEventId.OnlineStarRanking ? 12 : 1 + 2 + 3 + 4, cup.Group!.Score);
        game.Send();
        game.Test.Clock.Shift(9 * day);
        // The last ranking that the game has seen was another one.
        Assert.Null(cup.Claim());
        var score = cup.Group!.Score;
        Wins.Win(3);
        Assert.Equal(score, cup.Group.Score);
        game.Send();
        cup.Load().Forget();
        game.Pass(2);
        var group = cup.Group!;
        CheckRanking(group);
        var (prize, coins) = (group.SelfRewards.First(static reward => reward is SRewardCoin).Amount, SPlayer.Inst.Coins);
        Assert.NotNull(cup.Claim());
        Assert.Null(cup.Claim());
        Assert.Equal(coins + prize, SPlayer.Inst.Coins);
        game.AssertSame();
        Assert.Null(cup.Group);
    }

    /// <summary>The game has seen how the cup ends, then plays on in it with the clock set back and without a connection.</summary>
    [Fact]
    public void A_ranking_from_before_the_last_points_pays_nothing()
    {
        SPlayLevel.EnableEvent(EEventId.OnlineStarRanking);
        Wins.Win(1);
        game.Send();
        game.Test.Clock.Shift(9 * day);
        game.Start();
        game.Line.Next(TestLine.NoServer, times: 1000);
        game.Test.Clock.Shift(-9 * day);
        for (var i = 0; i < 40; i++) Wins.Win(3);
        game.Test.Clock.Shift(9 * day);
        Assert.Null(Stars.Claim());
        game.Line.Clear();
        game.AssertSame();
    }

    [Fact]
    public void Tower_and_pass_begin_without_the_server_and_are_the_ones_that_it_confirms()
    {
        var told = 0;
        SCommandService.Inst.WaitedLong += () => told++;
        game.Line.Next(TestLine.NoServer, times: 1000);
        var (joinTower, joinPass) = (Tower.Join(), SPassEvent.Inst.Join());
        var (tower, pass) = (Tower.Instance!, SPassEvent.Inst.Instance!);
        game.Pass(30);
        Assert.Equal((true, true, false, false), (tower.IsLocal, pass.IsLocal, joinTower.IsCompleted, joinPass.IsCompleted));
        game.Line.Clear();
        game.Send();
        Assert.Same(tower, game.Test.Run(() => joinTower));
        Assert.Same(pass, game.Test.Run(() => joinPass));
        // Nobody stands there and waits for it.
        Assert.Equal((false, false, 0), (tower.IsLocal, pass.IsLocal, told));
    }

    [Fact]
    public void A_lost_level_takes_the_player_back_to_the_ground_of_the_tower()
    {
        Tower.Check();
        var coins = SPlayer.Inst.Coins;
        Assert.False(Tower.Receive(0));
        Wins.Win(1);
        Wins.Win(1);
        Assert.Equal((true, false, true, false), (Tower.Receive(0), Tower.Receive(0), Tower.Receive(1), Tower.Receive(2)));
        Assert.Equal(coins + 1 + 3, SPlayer.Inst.Coins);
        game.Send();
        Assert.False(Tower.Instance!.IsLocal);
        Wins.Lose();
        Assert.Equal((0, false), (Tower.Instance.Score, Tower.Instance.Nodes[0].Received));
        Wins.Win(1);
        game.AssertSame();
        Assert.Equal((1, 1), (Tower.Instance!.Score, Tower.Instance.GainCount));

        // What waits is not lost with the time.
        game.Test.Clock.Shift(3 * day);
        Tower.Check();
        Wins.Win(1);
        Wins.Lose();
        game.AssertSame();
        Assert.Equal((1, 1), (Tower.Instance!.Score, Tower.Instance.GainCount));
        Assert.True(Tower.Receive(0));
        game.Send();
        Tower.Check();
        game.Send();
        Tower.Check();
        game.AssertSame();
        Assert.Equal((0, false), (Tower.Instance!.Score, Tower.Instance.IsEnded));
    }

    /// <summary>What a changed game or a second device may ask for.</summary>
    [Fact]
    public void What_is_not_due_changes_nothing_and_is_refused_with_its_reason()
    {
        Tower.Check();
        Wins.Win(1);
        Assert.True(Tower.Receive(0));
        game.Send();
        (IMessage Request, string Path, ECode Code)[] refused =
        [
            (new PbLevelRaceEventSettleRequest(), SCommand.CMD_LEVELRACE_EVENT_SETTLE, ECode.NotInEvent),
            (new PbLevelTimeEventClaimRequest { NodeIndex = 0, RewardSalt = 5 }, SCommand.CMD_LEVELTIME_EVENT_CLAIM, ECode.Received),
            (new PbLevelTimeEventClaimRequest { NodeIndex = 1, RewardSalt = 5 }, SCommand.CMD_LEVELTIME_EVENT_CLAIM, ECode.NotCompleted),
            (new PbLevelTimeEventClaimRequest { NodeIndex = 99, RewardSalt = 5 }, SCommand.CMD_LEVELTIME_EVENT_CLAIM, ECode.ConditionNotMet),
            (new PbLevelTimeEventSettleRequest(), SCommand.CMD_LEVELTIME_EVENT_SETTLE, ECode.EventNotFinish),
            (new PbStarRankingEventSettleRequest(), SCommand.CMD_STARRANKING_EVENT_SETTLE, ECode.NotInEvent),
        ];
        foreach (var (request, path, code) in refused) game.AssertRefused(path, request, code);
        game.AssertSame();
    }

    private static void CheckRanking(SCupInstance cup)
    {
        var members = cup.Members;
        Assert.Equal(Enumerable.Range(1, members.Count), members.Select(static member => member.Member.Rank));
        Assert.Equal(members.Select(static member => member.Member.Score).OrderDescending(), members.Select(static member => member.Member.Score));
        Assert.Equal(members.Count, members.Select(static member => member.Member.MemberKey).Distinct().Count());
        Assert.Equal((cup.Score, SPlayer.Inst.Name), (cup.Self!.Member.Score, cup.Self.Player.Name));
    }

    private void Join()
    {
        Race.Join().Forget();
        game.Send();
        Assert.NotNull(Race.Instance);
    }
}
