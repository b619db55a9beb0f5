/*
 * Checks the life of a pass: gaining score, claiming rewards, ending, being confirmed by the
 * server and being reshaped by new settings. A test opens a pass through the host and calls Check,
 * which puts a running pass in Instance, then scores and claims on it. Later calls to Check decide
 * whether that pass stays or a fresh one follows, so tests hold on to the first instance to tell
 * the two apart.
 */
using Google.Protobuf;
using tern.Game;
using Tern.Pbs;

namespace Tern.Core.Tests;

public sealed class PassTests : IDisposable
{
    private readonly ProgressHost host = new();

    private static SPassEvent Pass => ProgressHost.Pass;

    private static SPlayer Player => ProgressHost.Player;

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(10, 15, 5)]
    [InlineData(25, 10, 10)]
    [InlineData(5, 10, 0)]
    [InlineData(10, 10, 0)]
    public void Score_beyond_the_last_step_turns_into_coins(int before, int score, int beyond)
    {
        // The last step lies at 20 points: 10 + 15 makes 25, so 5 are beyond it, while from 25 on
        // all 10 new points count.
        ProgressHost.OpenPass();
        Pass.Check();
        Pass.Instance!.AddScore(before);
        // Read after the first score, since a start of 25 has already added rounds of its own.
        var rounds = Pass.Instance.CoinRounds;
        Assert.Equal(beyond, Pass.Instance.AddScore(score));
        Assert.Equal((before + score, rounds + beyond), (Pass.Instance.Score, Pass.Instance.CoinRounds));
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 2003 + 80)]
    public void A_pass_ends_when_everything_is_taken_and_the_next_begins_at_once(bool premium, int coins)
    {
        ProgressHost.OpenPass();
        Pass.Check();
        var first = Pass.Instance!;
        first.AddScore(45);
        Assert.Equal((false, false), (Pass.ReceivePremiumRewards(2), Pass.Settle()));
        if (premium) first.EnablePremium();
        host.Wait(11);
        Pass.Check();
        // Its time is over, yet unclaimed rewards keep the same pass in place.
        Assert.Same(first, Pass.Instance);
        // Steps 1 to 3 pay once and refuse the second claim; step 4 does not exist.
        for (var lv = 1; lv <= 4; lv++) Assert.Equal((lv < 4, false), (Pass.ReceiveRewards(lv), Pass.ReceiveRewards(lv)));
        for (var lv = 2; lv <= 3; lv++) Assert.Equal(premium, Pass.ReceivePremiumRewards(lv));
        if (premium) Assert.True(first.HasCoins && Pass.Settle());
        Pass.Check();
        Assert.Equal((coins, 0, false), (Player.Coins, Pass.Instance!.Score, Pass.Instance.IsEnded));
    }

    [Fact]
    public void What_was_reached_and_claimed_stays_when_the_server_confirms_the_pass()
    {
        ProgressHost.OpenPass();
        Pass.Check();
        var pass = Pass.Instance!;
        var join = Player.CmdIndex;
        pass.AddScore(7);
        Pass.ReceiveRewards(2);
        // The answer names no score and an unclaimed lv2, so the 7 points and the claimed gift can
        // only come from the device.
        void Joined() => SPassEventCommands.Join.Take(Player, new PbPassEventJoinRequest { CmdIndex = join }.ToByteString(), new PbPassEventJoinResponse
        {
            Instance = new() { Uid = "p1", InstanceId = 1, EndAt = pass.EndAt, Lvs = { ["lv2"] = new() } },
        });
        Joined();
        Assert.Same(pass, Pass.Instance);
        Assert.Equal(("p1", 7, true, 1), (pass.Uid, pass.Score, pass.GetLv(2)!.Gift.Received, pass.GainCount));

        // It ends without a connection. What still comes of it doesn't touch the next one.
        Pass.ReceiveRewards(1);
        host.Wait(10);
        Pass.Check();
        // By now a new pass runs, and both late messages speak of the old one, so neither its id
        // nor its 7 points may arrive here.
        Pass.SetupInstance(new PbPassEventInstance { InstanceId = 1, Score = 7 });
        Joined();
        Assert.Equal((0, 0), (Pass.Instance!.InstanceId, Pass.Instance.Score));
    }

    [Fact]
    public void A_pass_that_gets_shorter_under_way_has_the_steps_that_are_left()
    {
        ProgressHost.OpenPass();
        Pass.Check();
        var pass = Pass.Instance!;
        pass.AddScore(45);
        Assert.Equal(3, pass.GainCount);
        var config = pass.PbData.Config.Clone();
        while (config.Lvs.Count > 2) config.Lvs.RemoveAt(2);
        // Both remaining steps are still reached by the 45 points and unclaimed, hence a count of
        // 2.
        pass.Setup(new PbPassEventInstance { Config = config });
        Assert.Equal((2, 2, null), (pass.GainCount, pass.PbData.Lvs.Count, pass.GetLv(3)));
    }

    [Fact]
    public void A_pass_without_steps_never_begins()
    {
        Pass.Setup(new PbPassEvent { Open = true, Config = new() { Duration = 10 } });
        Pass.Check();
        Pass.SetupInstance(new PbPassEventInstance { InstanceId = 3 });
        Assert.Equal((false, 0, 0), (Pass.IsActivate(), Pass.Instance!.GainCount, Pass.Instance.Coins));
    }
}
