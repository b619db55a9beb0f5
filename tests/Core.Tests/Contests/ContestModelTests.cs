/*
 * Checks the timed contests (race, tower, star ranking and win streak) on the client's own models.
 * SetupEvent brings the window and rules of a contest, SetupInstance the round the player is in,
 * and joining, scoring and claiming then work on that round. The models are singletons reached
 * through the short properties, so a test has to set up the event before it joins. Times are set
 * relative to Now, which keeps each case just inside or outside its limits.
 */
using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Core.Tests;

public sealed class ContestModelTests : IDisposable
{
    /// <summary>
    /// The player's account number; in a race it also makes the member key, "a7".
    /// </summary>
    private const long Own = 7;
    private readonly ProgressHost host = new();

    private static int Now => STime.ServerNowAt();

    private static SLevelRaceEvent Race => SLevelRaceEvent.Inst;

    private static SLevelTimeEvent Tower => SLevelTimeEvent.Inst;

    private static SStarRankingEvent Stars => SStarRankingEvent.Inst;

    private static SWinStreakRankingEvent Streak => SWinStreakRankingEvent.Inst;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The comparison has a direction: a number of 0 on the left accepts any number under the same
    /// uid, but 7 on the left does not accept 0. Without a uid and a number nothing matches, not
    /// even another empty instance.
    /// </summary>
    [Theory]
    [InlineData("u", 0, "u", 7, true)]
    [InlineData("u", 7, "u", 0, false)]
    [InlineData("u", 7, "u", 7, true)]
    [InlineData("", 0, null, 0, false)]
    public void Instances_are_the_same_by_uid_and_number(string? uid, int id, string? otherUid, int otherId, bool same)
    {
        var (one, other) = (new SLevelTimeEventInstance { Uid = uid, InstanceId = id }, new SLevelTimeEventInstance { Uid = otherUid, InstanceId = otherId });
        Assert.Equal((same, false), (one.IsSame(other), one.IsSame(null)));
    }

    [Theory]
    [InlineData(1, 100, false)]
    [InlineData(0, 100, true)]
    [InlineData(-100, 0, true)]
    [InlineData(-100, -1, false)]
    public void A_window_includes_both_its_ends_and_who_takes_part_keeps_it_open(int begin, int end, bool open)
    {
        Race.SetupEvent(new PbLevelRaceEvent { BeginAt = Now + begin, EndAt = Now + end, Config = new() });
        Assert.Equal(open, Race.Open);
        // Without its rules a message tells of no window.
        Race.SetupEvent(new PbLevelRaceEvent { AccountId = 3, BeginAt = 1, EndAt = 2 });
        Assert.Equal((3, open), (Race.AccountId, Race.Open));
        // Even in the rows whose window is closed, having an instance is enough to make the
        // contest open.
        Race.SetupInstance(new PbLevelRaceEventInstance { InstanceId = 1 });
        Assert.True(Race.Open);
    }

    [Fact]
    public void The_server_fills_what_was_joined_here_and_replaces_another_one()
    {
        OpenTower(2, 5, 9);
        Tower.Join().Forget();
        var joined = Tower.Instance!;
        // A round joined locally has an empty uid until the server answers. Its target is the
        // value of the last node, 9.
        Assert.Equal(("", true, 3, 9), (joined.Uid, joined.IsLocal, joined.Nodes.Count, joined.TargetScore));
        // New rules are for the next one.
        OpenTower(1);
        Assert.Equal(3, joined.Nodes.Count);

        Tower.SetupInstance(new PbLevelTimeEventInstance { Uid = "e12", InstanceId = 12, Score = 6, EndAt = Now + 9, Nodes = { ["n1"] = new() { Received = true } } });
        // The local round is filled in place, so references to it stay valid. GainCount is 1
        // because node "n1", the first, arrives as received.
        Assert.Same(joined, Tower.Instance);
        Assert.Equal((false, 6, 1), (joined.IsLocal, joined.Score, joined.GainCount));
        // A different uid means another round, which replaces the object. Its end lies in the
        // past, so that Settle can close it.
        Tower.SetupInstance(new PbLevelTimeEventInstance { Uid = "e13", InstanceId = 13, EndAt = Now - 9 });
        Assert.NotSame(joined, Tower.Instance);

        Assert.True(Tower.Settle());
        // An answer that was long on its way.
        Tower.SetupInstance(new PbLevelTimeEventInstance { Uid = "e13", InstanceId = 13 });
        Assert.Null(Tower.Instance);
    }

    [Fact]
    public void A_join_reply_that_is_older_than_a_claim_takes_nothing_back()
    {
        OpenTower(1, 2);
        Tower.Join().Forget();
        // Remembers the index of the join command before the score and the claim move the player
        // on, so that the reply below can be marked as older than both.
        var join = ProgressHost.Player.CmdIndex;
        Tower.Instance!.AddScore(1);
        Assert.True(Tower.Receive(0));
        SLevelTimeEventCommands.Join.Take(ProgressHost.Player, new PbLevelTimeEventJoinRequest { CmdIndex = join }.ToByteString(),
            new PbLevelTimeEventJoinResponse { Instance = new() { Uid = "e1", InstanceId = 1, EndAt = Now + 99, Nodes = { ["n1"] = new() } } });
        // The reply supplies the number of the instance, but its score of 0 and its unclaimed node
        // do not overwrite the later local progress.
        Assert.Equal((1, 1, true), (Tower.Instance.InstanceId, Tower.Instance.Score, Tower.Instance.Nodes[0].Received));
    }

    /// <summary>
    /// The race ends as soon as anybody reaches 10, and only the own 10 is a win. An end equal to
    /// now still counts as running; one step earlier it is over.
    /// </summary>
    [Theory]
    [InlineData(9, 10, 0, false, true)]
    [InlineData(10, 9, 0, true, true)]
    [InlineData(9, 9, 0, false, false)]
    [InlineData(9, 9, -1, false, true)]
    public void A_race_is_over_at_the_finish_or_after_its_time(int own, int other, int end, bool win, bool over)
    {
        Race.SetupInstance(new PbLevelRaceEventInstance
        {
            InstanceId = 1,
            AccountId = Own,
            EndAt = Now + end,
            Config = new() { TargetScore = 10 },
            Members = { [$"a{Own}"] = new() { Score = own }, ["a8"] = new() { Score = other, Robot = true, Name = "Mia" } },
        });
        Assert.Equal((win, over), (Race.Instance!.IsWin, Race.Instance.IsOver));
        var log = new SLevelLog();
        Race.Score(new SLevelWin(null!, 3, 0, 2), log);
        // A win worth 2 is logged only while the race runs; once it is over the log stays at 0.
        Assert.Equal(over ? 0 : 2, log.LevelRaceEventScore);
    }

    [Theory]
    [InlineData(1, 100)]
    [InlineData(3, 1)]
    [InlineData(4, 1)]
    [InlineData(0, 1)]
    public void A_rank_has_its_prize_and_all_others_the_last_one(int rank, int coins)
    {
        var cup = new PbStarRankingEventInstance { InstanceId = 1, AccountId = Own, EndAt = Now - 9, Config = new() };
        // Prizes stand in order of rank: rank 1 takes 100 and rank 3 takes 1. Rank 4, beyond the
        // list, and rank 0 both get the last entry.
        foreach (var prize in (int[])[100, 10, 1]) cup.Config.Rankings.Add(new PbStarRankingConfig { Rewards = { ProgressHost.Coins(prize) } });
        // Without the own row there is no prize, and the group stays.
        Stars.SetupInstance(cup);
        Assert.Null(Stars.Claim());
        cup.Add(new PbRankingMember { MemberKey = Own, Rank = rank }, new PbRankingPlayer());
        Stars.SetupInstance(cup);
        Assert.NotNull(Stars.Claim());
        // A successful claim pays the coins and removes the group, unlike the refused one above.
        Assert.Equal((coins, null), (ProgressHost.Player.Coins, Stars.Instance));
    }

    [Fact]
    public void Wins_in_a_row_count_more_until_a_loss()
    {
        Streak.SetupInstance(new PbWinStreakRankingEventInstance { InstanceId = 1, EndAt = Now + 99, Config = new() { Multiples = { 1, 2, 3 } } });
        var gains = new List<int>();
        for (var i = 0; i < 4; i++) gains.Add(Win());
        Streak.Loss();
        gains.Add(Win());
        // Multiples are 1, 2, 3: the third entry holds for the fourth win too, and the loss leads
        // back to the first. The score is the sum, 1 + 2 + 3 + 3 + 1 = 10.
        Assert.Equal([1, 2, 3, 3, 1], gains);
        Assert.Equal(10, Streak.Instance!.Score);

        int Win()
        {
            var log = new SLevelLog();
            // Score gets the log first, and Win is then handed the data of the same log and
            // returns what the win was worth.
            Streak.Score(new SLevelWin(null!, 3, 0, 1), log);
            return Streak.Win(new PbLevelCode(), log.PbData);
        }
    }

    private static void OpenTower(params int[] values)
    {
        var config = new PbLevelTimeEventConfig();
        // Every node pays one coin. The values should rise, because the last one becomes the
        // target score.
        foreach (var value in values) config.Nodes.Add(new PbLevelTimeNodeConfig { Value = value, Rewards = { ProgressHost.Coins(1) } });
        Tower.SetupEvent(new PbLevelTimeEvent { AccountId = Own, BeginAt = Now - 1, EndAt = Now + 1000, Config = config });
    }
}
