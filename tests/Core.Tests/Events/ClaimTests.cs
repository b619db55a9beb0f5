using Google.Protobuf;
using tern.Game;
using Tern.Pbs;

namespace Tern.Core.Tests;

public sealed class ClaimTests : IDisposable
{
    private readonly ProgressHost host = new();

    private static SPlayer Player => ProgressHost.Player;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Gifts_come_once_a_day_and_begin_anew_after_a_missed_day_or_the_last()
    {
        Assert.Equal((true, false), (SSignInEvent.Inst.Claim(), SSignInEvent.Inst.Claim()));
        foreach (var (days, coins) in ((double, int)[])[(0.5, 11), (1, 111), (1, 112), (2, 113), (1, 123)])
        {
            host.Wait(days);
            Assert.True(SSignInEvent.Inst.IsClaimable && SSignInEvent.Inst.Claim());
            Assert.Equal((coins, false), (Player.Coins, SSignInEvent.Inst.IsClaimable));
            ProgressHost.Reread();
        }
        Assert.Equal((1, 6), (SSignInEvent.Inst.CurrentDayIndex, SCommandService.Inst.GetCommands(99).Count(static command => command.Cmd == SSignInEventCommands.Claim.Path)));
    }

    [Fact]
    public void A_look_while_the_clock_was_ahead_costs_nobody_the_row()
    {
        SSignInEvent.Inst.Claim();
        host.Game.Clock.Shift(TimeSpan.FromDays(2));
        Assert.Equal((0, false), (SSignInEvent.Inst.CurrentDayIndex, SSignInEvent.Inst.CurrentDay!.Received));
        ProgressHost.Reread();
        host.Game.Clock.Shift(TimeSpan.FromDays(-1));
        Assert.Equal((1, true), (SSignInEvent.Inst.CurrentDayIndex, SSignInEvent.Inst.GetDay(0)!.Received));
    }

    [Theory]
    [InlineData(9, 0, 0)]
    [InlineData(30, 0, 2)]
    [InlineData(29, 0, 1)]
    [InlineData(45, 5, 2)]
    [InlineData(45, -5, 2)]
    public void A_chain_goes_on_with_its_last_gift(int count, int index, int claims)
    {
        var missions = SPassMissionEvent.Inst;
        missions.Setup(new PbGameData { PassMissionEvent = new() { Lvs = count, CurrentIndex = index } });
        Assert.Equal(claims, missions.GetPassMissionGainCount());
        for (; claims > 0; claims--) Assert.True(missions.Claim(false));
        Assert.False(missions.Claim(false));
    }

    [Fact]
    public void An_ad_pays_twice_and_costs_one_target()
    {
        SPassMissionEvent.Inst.AddProgress(31);
        Assert.True(SPassMissionEvent.Inst.Claim(true));
        ProgressHost.Reread();
        Assert.Equal((20, 21, 1), (Player.Coins, SPassMissionEvent.Inst.Lvs, SPassMissionEvent.Inst.CurrentIndex));
        Assert.Equal((0, null, false), (SStarTreasureChestEvent.Inst.GetIsCanGainBoxCount(), SStarTreasureChestEvent.Inst.Current, SStarTreasureChestEvent.Inst.Claim(false)));
    }

    [Theory]
    [InlineData(0, 3, ECode.ConditionNotMet)]
    [InlineData(2, 1, ECode.ConditionNotMet)]
    [InlineData(0, 1, ECode.Claimed)]
    [InlineData(1, 1, ECode.MissionNotCompoeted)]
    public void What_a_server_refuses_changes_nothing(int index, int power, ECode code)
    {
        SPassMissionEvent.Inst.AddProgress(15);
        SPassMissionEvent.Inst.Claim(false);
        var request = new PbPassMissionEventClaimRequest { Index = index, Power = power, RewardSalt = 5 };
        Assert.Equal(code, SPassMissionEventCommands.Claim.Apply(Player, request.ToByteString()));
        Assert.Equal((10, 5, 1), (Player.Coins, SPassMissionEvent.Inst.Lvs, SPassMissionEvent.Inst.CurrentIndex));
    }

    [Fact]
    public void A_hunt_waits_for_its_rewards_before_the_next_begins()
    {
        var hunt = SItemCollectEvent.Inst;
        hunt.Check();
        hunt.AddProgress(4);
        Assert.Equal(("egg", "egg", 1, false), (hunt.ItemUid, SPlayerFeatures.CollectedCard, hunt.GainCount, hunt.Claim(1)));
        host.Wait(3);
        hunt.Check();
        Assert.Equal(("egg", "", false), (hunt.ItemUid, SPlayerFeatures.CollectedCard, hunt.IsTaking));
        Assert.Equal((true, false), (hunt.Claim(0), hunt.Claim(0)));
        Assert.Equal(1 / 6f, hunt.Progress!.Fill, 0.001f);
        hunt.Check();
        ProgressHost.Reread();
        Assert.Equal(("trophy", 0, 5), (SItemCollectEvent.Inst.ItemUid, SItemCollectEvent.Inst.ItemCount, Player.Coins));
        // A clock that was set ahead must not stop the hunt for good.
        host.Game.Clock.Shift(TimeSpan.FromDays(-5));
        SItemCollectEvent.Inst.Check();
        Assert.Equal(("trophy", true), (SItemCollectEvent.Inst.ItemUid, SItemCollectEvent.Inst.IsTaking));
    }
}
