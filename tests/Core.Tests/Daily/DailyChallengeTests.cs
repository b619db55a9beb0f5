/*
 * Checks the monthly calendar of daily levels: starting and winning a day, the chests that wins
 * open, and what happens when a month ends in between. The host's clock begins on 4 March 2026 and
 * Wait moves it by days, so the amounts are chosen to land just before or after the turn of a
 * month. OpenMonth makes the event ready, and Reread goes back to what was saved. Many assertions
 * call methods inside tuples; C# evaluates these from left to right, so their order is part of the
 * test.
 */
using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class DailyChallengeTests : IDisposable
{
    /// <summary>
    /// Empty messages shared by the tests, for calls where the content of level and log does not
    /// matter. Nothing here may change them.
    /// </summary>
    private static readonly PbLevelCode level = new();
    private static readonly PbLevelLog log = new();
    private readonly ProgressHost host = new();

    private static SDailyChallengeEvent Event => SDailyChallengeEvent.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_bar_leads_from_chest_to_chest()
    {
        host.Wait(28);
        var april = ProgressHost.OpenMonth();
        Assert.Equal((4, 30), (april.Month, april.Days.Count));
        // The bar runs in straight lines between 1 win at 18, 3 at 45, 10 at 72 and 30 at 100, cut
        // to whole numbers. Four wins give 45 + 27 / 7 = 48.86, shown as 48.
        foreach (var (won, progress) in ((int, int)[])[(0, 0), (1, 18), (2, 31), (3, 45), (4, 48), (10, 72), (20, 86), (29, 98), (30, 100)])
        {
            april.Setup(new PbDailyChallengeMonth { Days = { april.Days.Select(day => new PbDailyChallengeDay { Completed = day.Day <= won }) } });
            Assert.Equal((won, progress), (april.Score, april.Progress));
        }
    }

    [Fact]
    public void A_server_that_runs_on_into_a_leap_year_has_its_day_in_February()
    {
        host.Wait(365);
        Assert.Equal((2027, 31), (ProgressHost.OpenMonth().Year, ProgressHost.OpenMonth().Days.Count));
        // From 4 March 2027 another 359 days lead to 26 February 2028, within a leap year's
        // February.
        host.Wait(359);
        var february = ProgressHost.OpenMonth();
        Assert.Equal((2028, 2, 29), (february.Year, february.Month, february.Days.Count));
        // Index 28 is the 29th, which needs a level of its own as well.
        Assert.NotNull(february.Days[28].Level);
    }

    [Fact]
    public void Nobody_waits_for_a_server_beyond_the_end_of_the_game()
    {
        var told = new PbDailyChallengeEvent { CurrentYear = 2026, CurrentMonth = 3, Month = new() };
        for (var times = 0; times < 3; times++) Event.Setup(told);
        var last = Event.Opening;
        // Ends the game's tasks while the last opening still waits. The frames after it pass no
        // time; they only let the cancellation reach that task.
        STask.Dispose();
        for (var frames = 0; frames < 10; frames++) host.Wait(0);
        Assert.True(last.IsCanceled);
    }

    [Fact]
    public void A_day_is_won_once_and_a_chest_taken_once()
    {
        var month = ProgressHost.OpenMonth();
        var (today, tomorrow, chest) = (month.Today!, month.Days[4], month.Nodes[0]);
        // Today is 4 March: the 1st is no longer free, and the 5th, at index 4, cannot be started
        // yet.
        Assert.Equal((true, false, false), (today.IsFree, month.Days[0].IsFree, tomorrow.Start(level, false)));
        Assert.Equal((true, false), (today.Start(level, false), today.IsFree));
        // The first chest needs one win, so it gives nothing when the day has merely been started.
        Assert.Equal((false, false), (chest.Receive(), chest.Completed));
        Assert.Equal((true, false, false), (today.Win(level, log, null), today.Win(level, log, null), tomorrow.Win(level, log, null)));
        Assert.Equal((true, false, 7), (chest.Receive(), chest.Receive(), ProgressHost.Player.Coins));
        ProgressHost.Reread();
        // GainCount is 0 because it counts chests that are earned and not yet taken, and the only
        // earned one is gone.
        Assert.Equal((true, 1, 1, 0), (Event.CanTake, Event.CurrentMonth.Score, Event.CurrentMonth.Today!.Times, Event.CurrentMonth.GainCount));
    }

    [Fact]
    public void A_level_that_was_begun_before_the_month_turned_counts_for_its_day()
    {
        // This reaches 31 March; the further 0.2 days below cross into April.
        host.Wait(27.4);
        var march = ProgressHost.OpenMonth();
        var last = march.Today!;
        last.Start(level, false);
        host.Wait(0.2);
        Assert.Equal((4, 0, true), (Event.CurrentMonth.Month, Event.CurrentMonth.Score, Event.IsOpen));
        // A new start of the March day is refused, but the win of the one already begun is
        // accepted and credited to March, so April's score stays 0.
        Assert.Equal((false, true, true, 0), (last.Start(level, true), last.Win(level, log, null), last.Completed, Event.CurrentMonth.Score));
        Assert.Equal(4, Event.PbSave!.CurrentMonth);
        // Seen from April, February lies two months back and is refused, whereas March could still
        // be won above.
        Assert.Equal(ECode.InvalidDate, SDailyChallengeEventCommands.Win.Check(SPlayer.Inst, new PbDailyChallengeLevelWinRequest { Year = 2026, Month = 2, Day = 1 }));
    }

    [Fact]
    public void Chests_of_the_last_month_wait_through_every_restart_until_they_are_taken()
    {
        host.Wait(27.4);
        var march = ProgressHost.OpenMonth();
        // Marks 30 of the 31 days as won. The last is started here, since Start refuses it after
        // the month has turned, and won in April, which completes the fourth chest.
        march.Setup(new PbDailyChallengeMonth { Days = { march.Days.Select(static day => new PbDailyChallengeDay { Completed = day.Day < 31 }) } });
        march.Today!.Start(level, false);
        host.Wait(0.2);
        march.Days[30].Win(level, log, null);
        foreach (var opens in (bool[])[false, true])
        {
            // The first start of the month has not heard of the server yet.
            ProgressHost.Reread();
            if (opens) ProgressHost.OpenMonth();
            // While March has chests left it remains the month shown, although April is already
            // the current one.
            Assert.Equal((4, 3, 4), (Event.CurrentMonth.Month, Event.ShownMonth.Month, Event.ShownMonth.GainCount));
        }
        var chests = Event.ShownMonth.Nodes;
        foreach (var chest in chests) Assert.True(chest.Receive());
        ProgressHost.Reread();
        // Four chests at 7 coins make 28. With none left the view moves on to April, and an old
        // reference to a March chest pays nothing more.
        Assert.Equal((28, 4, false), (ProgressHost.Player.Coins, Event.ShownMonth.Month, chests[3].Receive()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_testers_need_no_record_of_this_month(bool tester)
    {
        STester.Inst.EnableTester = tester;
        // The record is for February while the clock says March. Its won day must not count for
        // March, so the score is 0 for testers too.
        Event.Setup(new PbDailyChallengeEvent { CurrentYear = 2026, CurrentMonth = 2, Month = new() { Days = { new PbDailyChallengeDay { Completed = true } } } });
        Assert.Equal((tester, 0), (Event.CanTake, Event.CurrentMonth.Score));
    }

    [Fact]
    public void A_server_that_has_slept_over_the_month_still_takes_what_happened_in_it()
    {
        ProgressHost.OpenMonth().Today!.Win(level, log, null);
        var save = Event.PbSave!;
        // Reset and Setup around the wait put the March record back only after April has begun, so
        // the event meets the new month without having seen the turn.
        Event.Reset();
        host.Wait(30);
        Event.Setup(save);
        var chest = new PbDailyChallengeReceiveNodeRequest { Year = 2026, Month = 3, RewardSalt = 1 };
        Assert.Equal(ECode.Succ, SDailyChallengeEventCommands.ReceiveNode.Apply(SPlayer.Inst, chest.ToByteString()));
        // The March chest is paid although the event is not open for April.
        Assert.Equal((false, 4, 7), (Event.IsOpen, Event.CurrentMonth.Month, ProgressHost.Player.Coins));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_challenge_takes_no_life_and_pays_nothing_for_a_level(bool wins)
    {
        var layout = PlayTests.Layout(boxes: 9, styles: 10, sets: 24, vacant: 5);
        layout.Version.Num = 9;
        SGameConfig.Inst.UpdateLevel("l1", layout);
        var (day, game, before) = (ProgressHost.OpenMonth().Today!, SGame.Inst, SPlayer.Inst.PbData);
        host.Game.Run(async () =>
        {
            var play = day.PlayLevel!;
            await play.Init();
            await game.Open(play, false);
            await game.Ready();
        });
        if (wins) host.Game.Run(game.ToWin);
        else game.ToLoss();
        (before.CmdIndex, before.ActiveAt) = (SPlayer.Inst.CmdIndex, SPlayer.Inst.ActiveAt);
        Assert.Equal((wins, before), (day.Completed, SPlayer.Inst.PbData));
    }

    [Fact]
    public void The_server_is_told_once_which_levels_the_game_holds()
    {
        ProgressHost.OpenMonth();
        host.Game.Frames(3);
        // Before the login there is nobody to tell.
        Assert.Equal(0, SCommandService.Inst.CommandCount());
        SNetwork.Status = ENetworkStatus.ViaLocalAreaNetwork;
        SPlayer.Inst.Connect(new PbGameData());
        host.Game.Run(static () => STask.WaitUntil(static () => Event.CurrentMonth.ConfirmLevelVersion == 1));
        // The server's answer confirms the same version, so the 50 frames that follow must not add
        // a second command; Assert.Single would fail on one.
        Event.Setup(new PbDailyChallengeEvent { CurrentYear = 2026, CurrentMonth = 3, Month = new() { ConfirmLevelVersion = 1 } });
        host.Game.Frames(50);
        Assert.Equal(SCommand.CMD_DAILYCHALLENGE_EVENT_OPEN, Assert.Single(SCommandService.Inst.GetCommands(9)).Cmd);
    }
}
