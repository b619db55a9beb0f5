/*
 * Plays small boards through SGame and checks what moves, items, pauses and the clock leave
 * behind. A test makes a TestHost, puts its own flow or stage into SBoardStage.Current if it needs
 * one, and only then opens the board, since an opening can already call the stage. Pairs such as
 * (1, 0) name a shelf and a slot, both counted from 0, and host.Pass lets game time go by. The
 * nested flow and stage classes record or fail what the game asks of them, while Check holds the
 * flags of the cards against the pools and slots.
 */
using System.Numerics;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Trials;

namespace Tern.Tests;

public sealed class BoardRulesTests
{
    /// <summary>
    /// The first move makes 111 on shelf 0 and leaves a lone 0 on shelf 1; the second takes that 0
    /// to shelf 2 for 000. The status is Win at once, but the flow hears of it only after the wait.
    /// </summary>
    [Fact]
    public void The_lesson_is_won_with_two_moves_and_settled_a_second_later()
    {
        using var host = new TestHost();
        var flow = new Flow();
        SBoardStage.Current.Flow = flow;
        var game = BoardFixture.Open(host, "11", "10", "00");
        Assert.True(BoardFixture.Move(game, (1, 0), (0, 2)));
        Assert.Equal(3, game.MatchedCardCount);
        Assert.True(BoardFixture.Move(game, (1, 1), (2, 2)));
        Assert.Equal(EPlayStatus.Win, game.Status);
        Assert.Equal((1, 2, 3), (game.LevelLog.Result, game.LevelLog.MoveStep, game.LevelLog.Stars));
        Assert.Empty(flow.Heard);
        host.Pass(1.1);
        Assert.Equal(["win"], flow.Heard);
    }

    [Fact]
    public void A_level_begins_also_when_the_seconds_for_its_clock_cannot_be_shown()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new BrokenStage();
        // The streak has to be there before the opening, as it earns the extra seconds whose
        // animation fails here. The move at the end proves that the level got ready all the same.
        SPlayer.Inst.AddWinStreak(2);
        var game = BoardFixture.Open(host, "11", "10", "00");
        Assert.True(BoardFixture.Move(game, (1, 0), (0, 2)));
    }

    [Fact]
    public void A_gain_that_cannot_be_shown_still_counts_and_is_reported()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new BrokenStage();
        var game = BoardFixture.Open(host, "11", "10", "00");
        Assert.True(BoardFixture.Move(game, (1, 0), (0, 2)));
        host.Pass(1);
        Assert.True(game.Power > 0);
        // The failed animation ends as a log entry and does not reach the caller. Assert.Single
        // also fails if it is reported twice.
        Assert.Single(SLogService.Inst.CacheLogs, static log => log.Name == "catchError");
    }

    [Theory]
    [InlineData(false, 1)] // it turns: the 5 goes behind the three others
    [InlineData(true, 0)] // the hand has taken the 5 away meanwhile: the row behind it comes forward and stays there
    public void A_turntable_turns_after_a_match_elsewhere_but_no_row_that_was_emptied(bool takeAway, int behind)
    {
        using var host = new TestHost();
        var stage = new PacedStage();
        SBoardStage.Current.Stage = stage;
        var game = BoardFixture.Open(host, "5|789 T", "11", "13", "66");
        var table = game.Boxes[0];
        // The 1 from shelf 2 completes 111 on shelf 1, the match that sets the turntable going.
        Assert.True(BoardFixture.Move(game, (2, 0), (1, 2)));
        host.Pass(0.3);
        if (takeAway)
        {
            // The drag calls get default positions; the slot under the hand is named through
            // Finger.
            stage.Finger = table.FrontSlots[0];
            Assert.True(game.OnBeginDrag(default));
            host.Pass(2);
            // A card in the hand still belongs to its slot, so the row may neither turn nor be
            // refilled during these two seconds.
            Assert.Equal("5", BoardFixture.Front(table));
            // The slot that the moved 1 left empty takes the 5.
            stage.Finger = game.Boxes[2].FrontSlots[0];
            Assert.True(game.OnEndDrag(default));
        }
        host.Pass(3);
        // Sorted, because it matters here which cards are in front, not in which slots.
        Assert.Equal("789", string.Concat(BoardFixture.Front(table).Order()));
        Assert.Equal(behind, table.BackCardCount);
        Assert.True(table.Dragable);
    }

    [Fact]
    public void A_slot_of_a_cold_shelf_that_nothing_refills_takes_no_card_until_a_shuffle()
    {
        using var host = new TestHost();
        var game = BoardFixture.Open(host, "01 C", "23", "45");
        var slot = game.Boxes[0].FrontSlots[0];
        // The cold shelf has no back row, so nothing can follow the 0 that leaves, and its slot
        // freezes.
        Assert.True(BoardFixture.Move(game, (0, 0), (1, 2)));
        Assert.True(slot is { Freezed: true, Setable: false });
        // A card that is let go over it lands beside it.
        Assert.True(BoardFixture.Move(game, (2, 0), (0, 0)));
        // The two cards are the 1 that stayed and the 4 that was aimed at slot 0.
        Assert.Equal((true, 2), (slot.IsEmpty, game.Boxes[0].FrontCardCount));
        Assert.True(host.Run(game.UseItemGameCardShuffle));
        Assert.False(slot.Freezed);
    }

    [Fact]
    public void A_full_board_ends_the_play_and_a_paid_shuffle_leaves_a_move()
    {
        using var host = new TestHost();
        var flow = new Flow();
        SBoardStage.Current.Flow = flow;
        // Twelve cards fill all twelve slots and no shelf holds a set, so there is no free slot to
        // move into.
        var game = BoardFixture.Open(host, "012", "345", "012", "345");
        // The first touch starts the clock, also when the card goes back.
        Assert.True(BoardFixture.Move(game, (0, 0), (0, 0)));
        host.Pass(1.1);
        Assert.Equal((EPlayStatus.Impasse, "impasse"), (game.Status, string.Join(",", flow.Heard)));
        // The ordinary remove item is refused in an impasse; the revive shuffle is accepted and
        // brings the play back to Playing.
        Assert.False(host.Run(game.UseItemGameCardRemove));
        Assert.True(host.Run(game.UseItemReviveCardShuffle));
        Assert.Equal((EPlayStatus.Playing, false), (game.Status, game.IsImpasse));
        Assert.Contains(game.Boxes, static box => box.OptimumSlotId >= 0);
    }

    /// <summary>Whatever a deal keeps back, so that no set lies there complete, has no back row to wait in.</summary>
    [Theory]
    [InlineData(3, 2, 2)]
    [InlineData(5, 3, 4)]
    public void A_board_without_back_rows_is_won_also_after_a_shuffle(int shelves, int styles, int sets)
    {
        // Thirty seeds give thirty trials, each with a host of its own.
        for (var seed = 1; seed <= 30; seed++)
        {
            using var host = new TestHost(seed);
            // Both rows of data come to 3 here, 3 * (3 - 2) and 3 * (5 - 4): the slots that the
            // sets leave free.
            var layout = PlayTests.Layout(shelves, styles, sets, 3 * (shelves - sets));
            // The player is in a hurry from the start.
            layout.Duration = 15;
            // Without back rows a card that is kept back could wait only in the stock, so the
            // stock has to be empty in the callback and again after the shuffle.
            foreach (var box in layout.Boxes) box.HasBack = false;
            var level = new SLevelConfig();
            level.Setup(layout);
            var help = new ShuffleHelp();
            var end = LevelTrial.Play(SPlayLevel.Create(level), PlayerHabits.Careful, false, static game => Assert.Equal(0, game.PoolCardCount), aHelp: help).End;
            // Waiting is null until Hurry has run, so the 0 also proves that the shuffle took
            // place.
            Assert.Equal((ETrialEnd.Win, 0), (end, help.Waiting));
        }
    }

    [Fact]
    public void What_a_paid_shuffle_takes_off_a_full_board_comes_back_when_a_shelf_is_empty()
    {
        using var host = new TestHost();
        var game = BoardFixture.Open(host, "012", "345", "012", "345", "012", "345");
        Assert.True(BoardFixture.Move(game, (0, 0), (0, 0)));
        host.Pass(1.1);
        Assert.True(host.Run(game.UseItemReviveCardShuffle));
        // Eighteen cards filled the six shelves; the shuffle takes one into the stock, which frees
        // a slot.
        Assert.Equal((17, 1), (game.FrontCards.Count, game.PoolCardCount));
        // 17 is no multiple of three, so the board can be won only when the card in the stock has
        // come back. The limit of 100 moves ends a play that gets stuck, and the status check then
        // fails.
        for (var moves = 0; game.IsGameing && moves < 100; moves++)
        {
            PlayTests.Step(game);
            host.Pass(1);
        }
        Assert.Equal(EPlayStatus.Win, game.Status);
    }

    [Fact]
    public void A_row_that_came_complete_out_of_sight_is_sold_when_it_rolls_in()
    {
        using var host = new TestHost();
        var game = BoardFixture.Open(host, "34", "56", "778 R");
        // Dealt as 778 and made 777 by hand, so the set comes about without a move while the
        // shelf, which starts at X -12, is still out of sight.
        game.Boxes[2].FrontSlots[2].Card!.SetCardStyle(7);
        host.Pass(1);
        Assert.Equal(0, game.MatchedCardCount);
        host.Pass(5);
        Assert.Equal(3, game.MatchedCardCount);
    }

    [Fact]
    public void The_clock_stands_in_pauses_and_under_a_time_lock()
    {
        using var host = new TestHost();
        var game = BoardFixture.Open(host, "34", "56", "012");
        host.Pass(5);
        // The clock waits for the first touch: five seconds go by and all 100 remain.
        Assert.Equal(100, game.TimeLeft);
        Assert.True(BoardFixture.Move(game, (2, 0), (1, 2)));
        host.Pass(10);
        Assert.Equal(90, game.TimeLeft);
        Assert.True(host.Run(game.UseItemGameTimeLock));
        host.Pass(7);
        game.Pause();
        // The date jumps back 300 days during the pause; neither count may depend on it.
        host.Clock.Shift(TimeSpan.FromDays(-300));
        host.Pass(50);
        game.Resume();
        // The lock gives 20 seconds and 7 were used before the pause, so 13 remain; the 50 paused
        // seconds take nothing.
        Assert.Equal((90, 13), (game.TimeLeft, game.LockTimeLeft));
        host.Pass(15);
        // The lock uses 13 of these 15 seconds and the clock the other 2, so about 88 remain; the
        // range allows a second either way.
        Assert.InRange(game.TimeLeft, 87, 89);
    }

    [Fact]
    public void Whoever_stops_the_clock_again_and_again_gains_no_time()
    {
        using var host = new TestHost();
        var game = BoardFixture.Open(host, "34", "56", "012");
        Assert.True(BoardFixture.Move(game, (2, 0), (1, 2)));
        // 25 rounds of 0.8 seconds make 20, so 80 of 100 remain. If a pause threw away the second
        // that had begun, the clock would stay at 100, since no round lasts a whole one.
        for (var i = 0; i < 25; i++)
        {
            host.Pass(0.8);
            game.Pause();
            game.Resume();
        }
        Assert.Equal(80, game.TimeLeft);
    }

    /// <summary>The lesson has no pause screen of its own to come back to, but the player may have opened one.</summary>
    [Theory]
    [InlineData(false, EPlayStatus.Playing)]
    [InlineData(true, EPlayStatus.Pause)]
    public void The_lesson_goes_on_when_the_player_is_back_unless_they_had_stopped_it(bool stopped, EPlayStatus then)
    {
        using var host = new TestHost();
        var game = BoardFixture.Open(host, "34", "56", "012");
        Assert.True(BoardFixture.Move(game, (2, 0), (1, 2)));
        if (stopped) game.Pause();
        game.OnPause();
        // A window that is put away tells of it twice.
        game.OnPause();
        // The second OnPause finds the level already paused by the first. It must not take that
        // for the player's own pause, or OnResume would leave the lesson standing.
        Assert.Equal(EPlayStatus.Pause, game.Status);
        game.OnResume();
        Assert.Equal(then, game.Status);
    }

    [Fact]
    public void A_guide_that_comes_up_while_an_item_works_keeps_the_level_waiting()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new PacedStage();
        var game = BoardFixture.Open(host, "11", "12", "34");
        Assert.True(BoardFixture.Move(game, (1, 0), (0, 2)));
        host.Pass(0.3);
        // Started but not awaited, while 111 is still being sold, so that Pause comes in the
        // middle of the item's work.
        var item = game.UseItemGameTimeLock();
        game.Pause();
        host.Run(() => item);
        // The item has ended and let go of its lock, yet the level stays paused, because that
        // Pause has had no Resume.
        Assert.Equal((EPlayStatus.Pause, false), (game.Status, game.IsLock));
        game.Resume();
        Assert.Equal(EPlayStatus.Playing, game.Status);

        // Now pause and resume both come while the item works. The level stays in Pause until the
        // item is done and then goes on by itself.
        Assert.True(BoardFixture.Move(game, (1, 1), (2, 2)));
        item = game.UseItemGameTimeLock();
        game.Pause();
        game.Resume();
        Assert.Equal(EPlayStatus.Pause, game.Status);
        host.Run(() => item);
        Assert.Equal(EPlayStatus.Playing, game.Status);
    }

    /// <summary>The seconds of a win streak are still on their way to the clock.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_card_that_is_held_while_the_level_gets_ready_is_lifted_when_it_begins(bool released)
    {
        using var host = new TestHost();
        var stage = new PacedStage();
        SBoardStage.Current.Stage = stage;
        var game = BoardFixture.Open(host, "34", "56", "012");
        // ReOpen without Ready leaves the level between the two, where a touch can come too early.
        host.Run(() => game.ReOpen(false));
        stage.Finger = game.Boxes[2].FrontSlots[0];
        // Both calls accept the touch, but DragCard stays null until the level is ready.
        Assert.True(game.OnBeginDrag(default) && game.OnDrag(default, default));
        if (released) game.OnEndDrag(default);
        Assert.Null(game.DragCard);
        host.Run(game.Ready);
        // A card still held is lifted by Ready and counts as the first touch, so the status is
        // Playing. If it was let go, the level waits in Ready.
        Assert.Equal((released ? null : stage.Finger.Card, released ? EPlayStatus.Ready : EPlayStatus.Playing), (game.DragCard, game.Status));
    }

    [Fact]
    public void Goods_that_are_being_sold_are_nothing_to_spend_an_item_on()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new PacedStage();
        var game = BoardFixture.Open(host, "11", "12", "22");
        Assert.True(game.CanUse(EItemId.GameCardChange) && game.CanUse(EItemId.GameCardShuffle));
        Assert.True(BoardFixture.Move(game, (1, 0), (0, 2)));
        // With 111 on its way out, 2 and 22 are left, three cards of one style: changing or
        // shuffling is refused, removing is still allowed.
        Assert.Equal((false, false, true), (game.CanUse(EItemId.GameCardChange), game.CanUse(EItemId.GameCardShuffle), game.CanUse(EItemId.GameCardRemove)));
    }

    [Fact]
    public void A_second_time_lock_loses_nothing_of_the_first_while_it_waits_for_a_match()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new PacedStage();
        var game = BoardFixture.Open(host, "13", "11", "56");
        Assert.True(host.Run(game.UseItemGameTimeLock));
        host.Pass(7.3);
        Assert.True(BoardFixture.Move(game, (0, 0), (1, 2)));
        host.Pass(0.5);
        Assert.True(game.Boxes[1].IsBusy);
        // Read while the match is running, with 7.8 of the first 20 seconds gone. The second lock
        // has to add its full 20 to this, so the wait for the match may not be charged to the
        // first.
        var left = game.LockTimeLeft;
        Assert.True(host.Run(game.UseItemGameTimeLock));
        Assert.Equal(left + 20, game.LockTimeLeft);
    }

    [Fact]
    public void A_lock_opens_once_however_many_sparks_reach_it()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new PacedStage();
        var game = BoardFixture.Open(host, "11", "22", "12", "345");
        var box = game.Boxes[3];
        var opened = 0;
        // The listener is there before Lock(1), so the final count of 1 covers the locking as well
        // as both matches.
        box.OnLockTimesChanged += () => opened++;
        box.Lock(1);
        Assert.True(BoardFixture.Move(game, (2, 0), (0, 2)));
        // 111 and 222 are sold side by side, so two sparks are on their way to a lock that needs
        // one.
        Assert.True(BoardFixture.Move(game, (2, 1), (1, 2)));
        host.Pass(1);
        // The lock is already off, but the shelf cannot be used until its opening has ended.
        Assert.True(box is { IsLocked: false, IsUnlocking: true, Dragable: false });
        host.Pass(2);
        Assert.Equal((true, 1), (box.Dragable, opened));
    }

    /// <summary>Behind the row that is being sold the last one comes up complete, just as the time is over.</summary>
    [Fact]
    public void A_play_is_lost_or_won_and_what_was_left_is_sold_when_it_goes_on()
    {
        using var host = new TestHost();
        var flow = new Flow();
        (SBoardStage.Current.Stage, SBoardStage.Current.Flow) = (new PacedStage(), flow);
        var game = BoardFixture.Open(host, true, "11|224", "31", "33");
        // The back row becomes 222, a set that needs no move.
        foreach (var slot in game.Boxes[0].BackSlots) slot.Card!.SetCardStyle(2);
        Assert.True(BoardFixture.Move(game, (1, 0), (2, 2)));
        host.Pass(99.3);
        // At 99.3 of 100 seconds the last 1 completes 111, so its sale is still going on when the
        // time ends.
        Assert.True(BoardFixture.Move(game, (1, 1), (0, 2)));
        host.Pass(5);
        // The six cards are 333 and 111. The 222 that came forward is not sold while the play is
        // lost; it goes after the revival and empties the board.
        Assert.Equal((EPlayStatus.Loss, 6, "loss"), (game.Status, game.MatchedCardCount, string.Join(",", flow.Heard)));
        Assert.True(host.Run(game.UseItemReviveTimeAdd));
        host.Pass(3);
        Assert.Equal((EPlayStatus.Win, "loss,win"), (game.Status, string.Join(",", flow.Heard)));
    }

    [Fact]
    public void A_play_that_ran_out_of_time_goes_on_with_a_minute_more()
    {
        using var host = new TestHost();
        var flow = new Flow();
        SBoardStage.Current.Flow = flow;
        var game = BoardFixture.Open(host, true, "34", "56", "012");
        Assert.True(BoardFixture.Move(game, (2, 0), (1, 2)));
        host.Pass(99);
        Assert.Equal(EPlayStatus.Playing, game.Status);
        host.Pass(3);
        Assert.Equal((EPlayStatus.Loss, 3, "loss"), (game.Status, game.LevelLog.Result, string.Join(",", flow.Heard)));
        Assert.False(BoardFixture.Move(game, (2, 1), (0, 2)));
        Assert.True(host.Run(game.UseItemReviveTimeAdd));
        // Refused because the play is no longer lost; the log below therefore counts one item, not
        // two.
        Assert.False(host.Run(game.UseItemReviveTimeAdd));
        Assert.Equal((EPlayStatus.Playing, 60, true, 1), (game.Status, game.TimeLeft, game.LevelLog.IsContinue, game.LevelLog.Items[EItemId.ReviveTimeAdd]));
        Assert.True(BoardFixture.Move(game, (2, 1), (0, 2)));
    }

    /// <summary>Styles as digits: neighbours become pairs, and a deal takes pairs first but never three alike if it can do otherwise.</summary>
    [Theory]
    [InlineData("v3", "7789", 3, "778", "9")]
    [InlineData("v3", "8977", 3, "778", "9")]
    [InlineData("v3", "7778", 3, "778", "7")]
    [InlineData("v3", "777", 3, "77", "7")]
    [InlineData("v3", "7788", 1, "7", "788")]
    [InlineData("v3", "7789", 4, "", "7789")]
    [InlineData("v2", "7778", 3, "778", "7")]
    public void A_deal_helps_but_gives_no_set_away(string version, string waiting, int count, string dealt, string left)
    {
        using var host = new TestHost();
        BoardFixture.Open(host, "0");
        var pool = new SCardPool(version, false);
        pool.AddCards([.. waiting.Select((style, index) => new SCard(index, style - '0'))]);
        // Compared in the order dealt, so the pair has to come first. For 777 the deal stops at
        // two cards although three are asked for, and a request for four of 7789 gives none and
        // leaves the pool whole.
        Assert.Equal(dealt, string.Concat(pool.PullCards(count, true).Select(static card => card.styleId)));
        // DoubleUnsolublePool is not listed: a card that ended there would be missing from the
        // rest and fail the comparison.
        var rest = pool.DoubleSolublePool.Concat(pool.NormalSolublePool).Concat(pool.NormalUnsolublePool);
        Assert.Equal(left, string.Concat(rest.Select(static card => card.styleId).Order()));
    }

    [Theory]
    [InlineData("7778")]
    [InlineData("777888999")]
    [InlineData("7777777788")]
    public void The_older_order_of_waiting_cards_begins_with_no_set_and_leaves_none_out(string waiting)
    {
        using var host = new TestHost();
        BoardFixture.Open(host, "0");
        var styles = waiting.Select(static (style, index) => new SCard(index, style - '0')).GroupBy(static card => card.styleId)
            .ToDictionary(static style => style.Key, static style => new SPool<SCard>(style));
        var ordered = SGame.MakePrepareCardPoolV2(styles).ConvertAll(static card => card.styleId);
        // For 7778 this means that the list may not start with 777.
        Assert.NotEqual(1, ordered.Take(3).Distinct().Count());
        // The result is sorted and compared with the text itself, so the digits of a new case must
        // be written in ascending order.
        Assert.Equal(waiting, string.Concat(ordered.Order()));
    }

    [Fact]
    public void Nothing_of_a_play_reaches_the_next_one()
    {
        using var host = new TestHost();
        SBoardStage.Current.Stage = new PacedStage();
        var game = BoardFixture.Open(host, "11", "12", "34", "567");
        game.Boxes[3].Lock(1);
        Assert.True(BoardFixture.Move(game, (1, 0), (0, 2)));
        host.Pass(0.5);
        // A sale, a locked shelf and an unfinished item are all open at this moment, and the
        // reopening has to end them.
        var item = game.UseItemGameCardRemove();
        // An opening that is overtaken by another ends too.
        var overtaken = game.ReOpen(false);
        host.Run(async () =>
        {
            await game.ReOpen(false);
            await game.Ready();
        });
        // Gives anything left over from the old play the time to show up in the new one.
        host.Pass(5);
        Assert.True(item.IsCanceled && overtaken.IsCanceled);
        Assert.Equal((EPlayStatus.Ready, false, 0, 0f), (game.Status, game.IsLock, game.MatchedCardCount, game.Power));
        Assert.Equal(["11", "12", "34", "567"], game.Boxes.Select(BoardFixture.Front));
    }

    /// <summary>
    /// Whatever the player does, and however the animations overlap: no card is lost, doubled or in two minds about where it
    /// is, and nothing stays blocked.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void A_wild_player_breaks_nothing(int seed)
    {
        using var host = new TestHost(seed);
        SBoardStage.Current.Stage = new PacedStage();
        var wild = new Random(seed);
        var game = BoardFixture.OpenMixed(host);
        for (var step = 0; step < 400; step++)
        {
            switch (wild.Next(100))
            {
                case 0:
                    // Forget does not wait for the item, so its work overlaps the moves and pauses
                    // of later steps.
                    game.UseItemGameCardRemove().Forget();
                    break;
                case 1:
                    game.UseItemGameCardChange().Forget();
                    break;
                case 2:
                    game.UseItemGameCardShuffle().Forget();
                    break;
                case 3:
                    game.Pause();
                    game.Resume();
                    break;
                // A 4 restarts only in every third step; otherwise it falls to the default case
                // and becomes a move.
                case 4 when step % 3 == 0:
                    Restart();
                    break;
                default:
                    var box = game.Boxes[wild.Next(game.Boxes.Count)];
                    // The source slot is drawn within the shelf's columns, as the stack has only
                    // one. The target runs from 0 to 2 on any shelf, and the result is ignored, so
                    // refused moves are part of the run.
                    if (box.FrontSlots[wild.Next(box.cols)].Card is { } card)
                        game.MoveCard(card, game.Boxes[wild.Next(game.Boxes.Count)], wild.Next(3));
                    break;
            }
            host.Pass(wild.NextDouble());
            Check(game);
            if (game.Status is not (EPlayStatus.Playing or EPlayStatus.Ready or EPlayStatus.Pause))
                Restart();
        }
        // Ten quiet seconds let everything under way run out; what is still busy, held or locked
        // after that is stuck.
        host.Pass(10);
        Assert.DoesNotContain(game.Boxes, static box => box.IsBusy || box.HasCardInHand);
        Assert.False(game.IsLock);
        Assert.Empty(host.Log.Errors);

        void Restart() => host.Run(async () =>
        {
            await game.ReOpen(false);
            await game.Ready();
        });
    }

    /// <summary>
    /// Takes the pools and slots as the truth and holds each card's flags against them. It only
    /// reads, so it can run between any two steps, also in the middle of an animation.
    /// </summary>
    private static void Check(SGame game)
    {
        var waiting = ((SCardPool[])[game.InitBox1CardPool, game.InitFrontCardPool, game.InitBackCardPool, game.PrepareCardPool])
            .SelectMany(static pool => pool.NormalSolublePool.Concat(pool.NormalUnsolublePool).Concat(pool.DoubleSolublePool).Concat(pool.DoubleUnsolublePool))
            .Concat(game.EventCardPool).ToList();
        var shown = game.Boxes.SelectMany(static box => box.FrontSlots.Concat(box.BackSlots)).Select(static slot => slot.Card).OfType<SCard>().ToList();
        // A card that is listed in two pools, or stands in two slots, makes the distinct count
        // smaller.
        Assert.Equal(waiting.Count, waiting.Distinct().Count());
        Assert.Equal(shown.Count, shown.Distinct().Count());
        foreach (var card in game.Cards)
        {
            // The comparison works both ways: a card marked as waiting has to be in a pool, and
            // one in a pool has to be marked. A sold card passes with false on both sides.
            Assert.Equal(card.IsPool, waiting.Contains(card));
            Assert.Equal(card.IsShow, shown.Contains(card));
            Assert.True(!card.IsShow || card.Slot!.Card == card);
            Assert.Equal(card.IsPool, card.CardStyle.Pools.Contains(card.id));
            Assert.Equal(card.IsBack, card.CardStyle.Backs.Contains(card.id) && game.BackCards.Contains(card.id));
            Assert.Equal(card.IsFront, card.CardStyle.Fronts.Contains(card.id) && game.FrontCards.Contains(card.id));
        }
        // Pairs lie side by side, at 0 and 1, 2 and 3 and so on, so these lists need an even count
        // and may not be reordered card by card.
        foreach (var pairs in (SPool<SCard>[])[game.PrepareCardPool.DoubleSolublePool, game.PrepareCardPool.DoubleUnsolublePool])
            for (var i = 0; i < pairs.Count; i += 2)
                Assert.Equal(pairs[i].styleId, pairs[i + 1].styleId);
    }

    /// <summary>
    /// Keeps the reports in the order they came, so that a test sees a missing, doubled or
    /// misplaced one.
    /// </summary>
    private sealed class Flow : ILevelFlow
    {
        public List<string> Heard { get; } = [];
        public void OnWin(SLevelGains? aGains) => Heard.Add("win");
        public void OnLoss() => Heard.Add("loss");
        public void OnImpasse() => Heard.Add("impasse");
    }

    /// <summary>
    /// Shuffles when the trial calls Hurry and notes the stock right after, before another move can
    /// change it.
    /// </summary>
    private sealed class ShuffleHelp : ITrialHelp
    {
        /// <summary>Goods that the shuffle has left in the stock.</summary>
        public int? Waiting { get; private set; }

        public async Task Hurry(SGame aGame)
        {
            await aGame.UseItemGameCardShuffle();
            Waiting = aGame.PoolCardCount;
        }

        public Task<bool> GoOn(SGame aGame) => Task.FromResult(false);
    }

    /// <summary>
    /// The failures are returned as faulted tasks, not thrown, so they strike where the game awaits
    /// the animation.
    /// </summary>
    private sealed class BrokenStage : IBoardStage
    {
        public Task PlayPowerGain(Vector3 aFrom) => Task.FromException(new InvalidOperationException("no star"));

        public Task PlayReadyTime(int aDuration, int aWinStreakTime, int aItemTime, int aAdTime) => Task.FromException(new InvalidOperationException("no clock"));
    }
}
