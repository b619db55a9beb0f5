using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>Calendar and pass over weeks, on both sides.</summary>
public sealed class FortyDaysTests
{
    private static SDailyChallengeEvent Calendar => SDailyChallengeEvent.Inst;

    private static SPassEvent Pass => SPassEvent.Inst;

    [Fact]
    public void Forty_days_bring_a_new_month_and_three_passes_and_lose_nothing_on_the_way()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv) = (60, 59));
        // It is the fourth of March.
        var passes = new HashSet<string>();
        for (var day = 4; day < 44; day++)
        {
            Pass.Check();
            var (missed, offline) = (day == 9, day is 12 or 31);
            if (offline) game.Line.Next(TestLine.NoServer, times: 1000);
            else game.Send();
            if (Pass.Instance!.Uid.Length > 0) passes.Add(Pass.Instance.Uid);
            if (!missed)
            {
                Assert.True(Calendar.CurrentMonth.Today!.Start(new PbLevelCode(), false));
                Assert.True(Calendar.CurrentMonth.Today.Win(new PbLevelCode(), new PbLevelLog(), null));
                foreach (var chest in Calendar.CurrentMonth.Nodes) chest.Receive();
                WinLevel(day);
                foreach (var step in Pass.Instance.Lvs) Pass.ReceiveRewards(step.Index);
            }
            if (offline) game.Pass(5);
            game.Line.Clear();
            game.Test.Clock.Shift(TimeSpan.FromDays(1));
            SPlayer.Inst.Tick();
            if (day % 10 == 0) game.AssertSame();
            if (day == 31) Assert.Equal((4, 0), (Calendar.CurrentMonth.Month, Calendar.CurrentMonth.Score));
        }
        Assert.Equal((4, 12, 3), (Calendar.CurrentMonth.Month, Calendar.CurrentMonth.Score, Calendar.CurrentMonth.Nodes.Count(static chest => chest.Received)));
        Assert.Equal(3, passes.Count);
        game.AssertSame();
    }

    [Fact]
    public void A_new_month_opens_also_for_who_has_something_to_tell_first()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv) = (60, 59));
        Assert.True(Calendar.CurrentMonth.Today!.Win(new PbLevelCode(), new PbLevelLog(), null));
        game.Test.Clock.Shift(TimeSpan.FromDays(30));
        game.Start();
        Assert.Equal((true, 4), (Calendar.CanTake, Calendar.CurrentMonth.Month));
        game.AssertSame();
        // The chest of the last month still waits, also on another device, and is paid once.
        Assert.Equal((3, true), (Calendar.ShownMonth.Month, Calendar.ShownMonth.Nodes[0].Receive()));
        game.Send();
        game.RestartServer();
        game.Start(SPlayer.Reset);
        Assert.Equal(4, Calendar.ShownMonth.Month);
        game.AssertSame();
    }

    [Fact]
    public void The_server_refuses_what_is_not_due_and_changes_nothing()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv) = (60, 59));
        Pass.Check();
        game.Send();
        var coins = SPlayer.Inst.Coins;
        (string Path, IMessage Request, ECode Code)[] cases =
        [
            (SCommand.CMD_DAILYCHALLENGE_EVENT_START, new PbDailyChallengeLevelStartRequest { Year = 2026, Month = 3, Day = 5 }, ECode.InvalidDay),
            (SCommand.CMD_DAILYCHALLENGE_EVENT_START, new PbDailyChallengeLevelStartRequest { Year = 2026, Month = 5, Day = 1 }, ECode.InvalidDate),
            (SCommand.CMD_DAILYCHALLENGE_EVENT_WIN, new PbDailyChallengeLevelWinRequest { Year = 2026, Month = 3, Day = 32 }, ECode.InvalidDay),
            (SCommand.CMD_DAILYCHALLENGE_EVENT_RECEIVE_NODE, new PbDailyChallengeReceiveNodeRequest { Year = 2026, Month = 3, NodeIndex = 0 }, ECode.NotCompleted),
            (SCommand.CMD_DAILYCHALLENGE_EVENT_RECEIVE_NODE, new PbDailyChallengeReceiveNodeRequest { Year = 2026, Month = 3, NodeIndex = 9 }, ECode.BoxNotExist),
            (SCommand.CMD_PASS_EVENT_RECEIVE_REWARDS, new PbPassEventReceiveRewardsRequest { Lv = 9 }, ECode.NotCompleted),
            (SCommand.CMD_PASS_EVENT_RECEIVE_PREMIUM_REWARDS, new PbPassEventReceivePremiumRewardsRequest { Lv = 1 }, ECode.EventNotActivate),
            (SCommand.CMD_PASS_EVENT_SETTLE, new PbPassEventSettleRequest(), ECode.EventNotFinish),
        ];
        var account = game.Server.World.Accounts.Find(SPlayer.Inst.AccountId)!;
        foreach (var (path, request, code) in cases)
            Assert.Equal((path, code), (path, account.At(STime.NowAt(), STime.ServerNowAt(), () => SCommandTable.All[path].Apply(SPlayer.Inst, request.ToByteString()))));
        game.AssertSame();
        Assert.Equal(coins, SPlayer.Inst.Coins);
    }

    private static void WinLevel(int day)
    {
        var log = new PbLevelLog { PassEventScore = 1 };
        Assert.True(SCommandService.Inst.CmdLevelWin(new() { Guid = $"day{day}" }, log, 0));
    }
}
