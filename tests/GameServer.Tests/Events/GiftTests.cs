/*
 * Plays the daily gifts, missions, star chests and hunt through the game's own models, and
 * compares the player with the server's by AssertSame. One test lives through forty days, one
 * sends requests for what is not due straight to the server, and one changes the configuration
 * between claims. Claims are made in the game first; the server learns of them when the line is
 * served by Send or Pass, so a test sends before it relies on what the server knows.
 */
using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.GameServer.Tests;

/// <summary>Daily gifts, missions, star chests and the treasure hunt: the game pays them itself, and the server pays alike.</summary>
public sealed class GiftTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each begins with its own player at
    /// level 41, and Dispose ends that game.
    /// </summary>
    private readonly OnlineGame game = new(static player => (player.Lv, player.WinLv) = (41, 40));

    /// <summary>
    /// This and the next three read Inst anew at each use, so that no model is held across a
    /// game.Start().
    /// </summary>
    private static SSignInEvent Gifts => SSignInEvent.Inst;

    private static SPassMissionEvent Missions => SPassMissionEvent.Inst;

    private static SStarTreasureChestEvent Chests => SStarTreasureChestEvent.Inst;

    private static SItemCollectEvent Hunt => SItemCollectEvent.Inst;

    public void Dispose() => game.Dispose();

    /// <summary>Through the end of a month, with a missed day and one without a connection.</summary>
    [Fact]
    public void Forty_days_leave_both_sides_with_the_same_player()
    {
        const int Missed = 11;
        const int Offline = 24;
        // The gift index expected next, the hunt rounds seen so far, and the closing time of the
        // latest one.
        var (due, rounds, ends) = (0, 0, 0L);
        for (var day = 1; day <= 40; day++)
        {
            // Nothing is claimed on this day, so the row of gifts begins again: day 12 expects
            // index 0 and day 13 index 1.
            if (day == Missed)
            {
                game.Test.Clock.Shift(TimeSpan.FromDays(1));
                due = 0;
                continue;
            }
            // Far more failures than one day has requests, so the line stays dead until it is
            // cleared below.
            if (day == Offline) game.Line.Next(TestLine.NoServer, times: 100_000);
            // There is no save before this start, so what the days before brought must already be
            // on the disk.
            if (day % 5 == 0) game.Start();
            // The tuple is evaluated from left to right: the index is read before the first claim
            // moves it, and the second claim on the same day must fail.
            Assert.Equal((due, true, false), (Gifts.CurrentDayIndex, Gifts.Claim(), Gifts.Claim()));
            due = (due + 1) % Gifts.TotalDays;

            Hunt.Check();
            // A new closing time means a new round. Forty days are thirteen rounds of three days
            // and one day more, so 14 are seen; the single missed day hides no whole round.
            if (Hunt.CloseAt != ends) (rounds, ends) = (rounds + 1, Hunt.CloseAt);
            // The second argument is (3 * day) % 30, which gives 27 on day 9 and 0 on day 10.
            for (var wins = 0; wins < 3; wins++) Wins.Win(1 + wins, 3 * day % 30);
            // The count is read once, before the claims use it up, and each claim that it promises
            // must succeed.
            for (var claims = Missions.GainCount; claims > 0; claims--) Assert.True(Missions.Claim(day % 2 == 0));
            for (var claims = Chests.GainCount; claims > 0; claims--) Assert.True(Chests.Claim(day % 3 == 0));
            // Results are ignored here, since some missions may not be reached yet; the check
            // below shows that nothing due was left.
            for (var i = 0; i < Hunt.Missions.Count; i++) Hunt.Claim(i);
            Assert.Equal((0, 0, 0), (Missions.GainCount, Chests.GainCount, Hunt.GainCount));
            if (SPassEvent.Inst.Instance == null) SPassEvent.Inst.Join().Forget();
            else SPassEvent.Inst.Settle();
            // Day 24 is also a multiple of eight, so the comparison follows at once and covers all
            // that had to wait for the line.
            if (day == Offline) game.Line.Clear();
            if (day % 8 == 0) game.AssertSame();
            else game.Pass(2);
            game.Test.Clock.Shift(TimeSpan.FromDays(1));
        }
        // A round lasts three days.
        Assert.Equal(14, rounds);
        game.AssertSame();
    }

    /// <summary>What a changed game or a second device may ask for.</summary>
    [Fact]
    public void What_is_not_due_changes_nothing_and_is_refused_with_its_reason()
    {
        // These claims succeed and are sent, so that the same ones in the table below come a
        // second time.
        Assert.True(Gifts.Claim());
        Hunt.Check();
        Wins.Win(3, 3);
        Wins.Win(3);
        Assert.True(Missions.Claim(false) && Chests.Claim(true) && Hunt.Claim(0));
        // Index 1 of the missions is asked for twice: power 1 is refused as not completed, power 3
        // for its condition, so the power is judged first.
        game.Send();
        (IMessage Request, string Path, ECode Code)[] refused =
        [
            (new PbSignInEventClaimRequest { Day = 0, RewardSalt = 5 }, SCommand.CMD_SIGNIN_EVENT_CLAIM, ECode.Claimed),
            (new PbSignInEventClaimRequest { Day = 1, RewardSalt = 5 }, SCommand.CMD_SIGNIN_EVENT_CLAIM, ECode.InvalidDay),
            (new PbPassMissionEventClaimRequest { Index = 0, Power = 1 }, SCommand.CMD_PASSMISSION_EVENT_CLAIM, ECode.Claimed),
            (new PbPassMissionEventClaimRequest { Index = 1, Power = 1 }, SCommand.CMD_PASSMISSION_EVENT_CLAIM, ECode.MissionNotCompoeted),
            (new PbPassMissionEventClaimRequest { Index = 1, Power = 3 }, SCommand.CMD_PASSMISSION_EVENT_CLAIM, ECode.ConditionNotMet),
            (new PbStarTreasureChestEventClaimRequest { Index = 1, Power = 2 }, SCommand.CMD_STARTREASURECHEST_EVENT_CLAIM, ECode.NotCompleted),
            (new PbStarTreasureChestEventClaimRequest { Index = 9, Power = 1 }, SCommand.CMD_STARTREASURECHEST_EVENT_CLAIM, ECode.ConditionNotMet),
            (new PbItemCollectEventTakeRequest { ItemUid = Hunt.ItemUid }, SCommand.CMD_ITEMCOLLECT_EVENT_TAKE, ECode.InEvent),
            (new PbItemCollectEventClaimRequest { ItemUid = Hunt.ItemUid, MissionIndex = 0 }, SCommand.CMD_ITEMCOLLECT_EVENT_CLAIM, ECode.Received),
            (new PbItemCollectEventClaimRequest { ItemUid = Hunt.ItemUid, MissionIndex = 1 }, SCommand.CMD_ITEMCOLLECT_EVENT_CLAIM, ECode.MissionNotCompoeted),
            (new PbItemCollectEventClaimRequest { ItemUid = "moon", MissionIndex = 1 }, SCommand.CMD_ITEMCOLLECT_EVENT_CLAIM, ECode.CollectItemNotExist),
        ];
        // The requests go out without the game's own checks, and the comparison afterwards shows
        // that no refusal left a trace.
        foreach (var (request, path, code) in refused) game.AssertRefused(path, request, code);
        game.AssertSame();
    }

    /// <summary>What was taken stays taken, and the rest costs and pays what is new.</summary>
    [Fact]
    public void A_new_configuration_counts_on_both_sides_at_once()
    {
        Assert.True(Gifts.Claim());
        Hunt.Check();
        for (var i = 0; i < 4; i++) Wins.Win(3, 3);
        Assert.True(Hunt.Claim(0));
        game.Send();
        // A clone is changed, so the server keeps its old configuration until Publish; the higher
        // number marks the new one.
        var config = game.Server.World.Content.Game.Clone();
        config.Version = new() { V = "9.0.0", Num = config.Version.Num + 1 };
        config.PassMissionEvent.PassMissions[0].TargetLvs = 3;
        config.PassMissionEvent.PassMissions[0].Rewards[0].Amount = 1000;
        config.ItemCollectEvent.Collects[0].Missions[1].Rewards[0] = new() { Type = (int)ERewardType.Coin, Amount = 1000 };

        // The server's models are made anew from it, the game's have been there before.
        game.RestartServer();
        game.Server.Publish(config);
        // The game gets the configuration with a reply, so something has to be sent before the
        // claims.
        SCommandService.Inst.CmdPause();
        game.Send();
        var coins = SPlayer.Inst.Coins;
        Assert.Equal((false, false), (Gifts.Claim(), Hunt.Claim(0)));
        Assert.True(Missions.Claim(false) && Hunt.Claim(1));
        // Four wins less the new target of 3 leave 1, and the mission and the hunt pay 1000 coins
        // each.
        Assert.Equal((1, coins + 2000), (Missions.Lvs, SPlayer.Inst.Coins));
        game.AssertSame();
    }
}
