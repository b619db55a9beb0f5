using System.Numerics;
using Quill.Common;
using tern.Game;

namespace Tern.Tests;

public sealed class BoardViewTests
{
    [Fact]
    public void A_hand_wins_the_first_level() => BoardPlay.Run("1001", play =>
    {
        play.Save("start");
        while (play.Game.Status != EPlayStatus.Win)
        {
            var (cards, box) = play.FindSet();
            var moved = cards.Where(card => card.BoxCtl != box).ToArray();
            play.Hold(moved[0], BoardPlay.At(box, box.OptimumSlotId));
            play.Save("drag");
            play.Release();
            Assert.Equal(box, moved[0].BoxCtl);
            foreach (var card in moved.Skip(1)) play.Drag(card, box, box.OptimumSlotId);
            play.Driver.WaitFor(() => cards[0].IsMatched, "the match");
            play.Driver.Pass(0.1);
            play.Save("match");
            play.Driver.Pass(1);
            Assert.All(cards, static card => Assert.False(View(card).Object.Active));
        }
        play.Save("end");
    });

    [Fact]
    public void A_card_follows_the_finger_and_comes_home_from_where_none_is_wanted() => BoardPlay.Run("1010", play =>
    {
        var card = play.Game.FrontBox3s[^1].FrontSlots.First(static slot => slot.Card != null).Card!;
        var home = BoardPlay.At(card);
        var wall = new Vector2(150, 500);
        play.Hold(card, wall);
        Assert.True(Vector2.Distance(wall, BoardPlay.ToScreen(View(card).Position + new Vector3(0, 1, 0))) < 0.1f);
        play.Release();
        Assert.False(card.Drag.IsDraging);
        Assert.True(Vector2.Distance(home, BoardPlay.ToScreen(View(card).Position + new Vector3(0, 1, 0))) < 0.1f);
    });

    /// <summary>A board with a lane, turntables, cold shelves and locks, under a hand that doesn't wait for anything.</summary>
    [Fact]
    public void After_a_hasty_play_every_good_stands_where_the_rules_have_it() => BoardPlay.Run("1050", play =>
    {
        var (game, dice) = (play.Game, new Random(3));
        play.Driver.Resize(54, 108);
        for (var i = 0; i < 120 && game.IsGameing; i++)
        {
            var cards = game.FrontCards.Select(id => game.Cards[id]).Where(static card => card is { IsVisible: true, BoxCtl.Dragable: true }).ToArray();
            if (cards.Length > 0)
            {
                var card = cards[dice.Next(cards.Length)];
                var room = cards.FirstOrDefault(other => other.styleId == card.styleId && other.BoxCtl != card.BoxCtl && !other.BoxCtl!.IsFull)?.BoxCtl;
                var to = room != null && dice.Next(3) > 0 ? BoardPlay.At(room, room.OptimumSlotId) : new Vector2(dice.Next(1080), dice.Next(300, 1800));
                play.Driver.Drag(BoardPlay.At(card), to, dice.Next(1, 9));
            }
            play.Driver.Pass(dice.Next(4) * 0.12);
        }
        play.Driver.Pass(3);
        Assert.InRange(game.MatchedCardCount, 9, game.MaxCardCount);
        AssertInSlots(game);
        // Bursts and stars are used again.
        Assert.InRange(play.Pieces("CardBroken"), 1, 3);
        Assert.InRange(play.Pieces("CardClip"), 1, 12);
    }, seed: 4);

    [Fact]
    public void Walls_take_turns_behind_a_running_level() => BoardPlay.Run("1010", play =>
    {
        var seen = new List<string>();
        do
        {
            seen.Add(play.Game.WallConfig!.uid);
            play.Driver.Run(play.Game.NextWall);
            Assert.Equal(1, play.Pieces("wall"));
        }
        while (play.Game.WallConfig!.uid != seen[0]);
        Assert.Equal(SGameConfig.Inst.EnableLevelWalls.Count, seen.Count);
    });

    [Theory]
    [InlineData(0.3)]
    [InlineData(1.4)]
    public void A_level_may_begin_anew_in_the_middle_of_a_scene(double moment) => BoardPlay.Run("1010", play =>
    {
        foreach (var use in (Func<Task>[])[play.Game.UseItemGameCardRemove, play.Game.UseItemGameCardChange, play.Game.UseItemGameCardShuffle])
        {
            use().Forget();
            play.Driver.Pass(moment);
            play.Driver.Run(async () =>
            {
                await play.Game.ReOpen(false);
                await play.Game.Ready();
            });
            play.Driver.Pass(2);
            AssertInSlots(play.Game);
        }
    });

    [Theory]
    [InlineData("1045")]
    [InlineData("1060")]
    public void A_full_board_moves_without_waste(string level) => BoardPlay.Run(level, play =>
    {
        const int Frames = 100;
        play.Driver.Resize(54, 108);
        for (var i = 0; i < Frames; i++) play.Driver.Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++) play.Driver.Frame();
        // The game's clock may say something once a second.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1024);
    });

    [Fact]
    public void The_piece_of_an_item_does_its_work_and_leaves() => BoardPlay.Run("1010", play =>
    {
        Show("remove", 1.6, play.Game.UseItemGameCardRemove);
        Show("change", 2, play.Game.UseItemGameCardChange);
        Show("shuffle", 0.7, play.Game.UseItemGameCardShuffle);
        Show("cannon", 1.2, play.Game.UseItemInitCardChange);

        void Show(string name, double moment, Func<Task> use)
        {
            var work = use();
            play.Driver.Pass(moment);
            play.Save(name);
            play.Driver.WaitFor(() => work.IsCompleted, name);
            play.Driver.Pass(2);
            Assert.True(work.IsCompletedSuccessfully);
            Assert.Equal(0, play.Pieces("robot") + play.Pieces("shoppingCart") + play.Pieces("cannon"));
            AssertInSlots(play.Game);
        }
    });

    [Fact]
    public void An_ad_opens_a_locked_box_when_it_was_watched_and_booked() => BoardPlay.Run("1025", play =>
    {
        SServerConfig.Inst.DailyAdConditions[0].Value = 0;
        var flow = new AdFlow();
        SBoardStage.Current.Flow = flow;
        var box = play.Game.Boxes.Find(static box => box.IsLocked)!;
        box.UpdateView();
        play.Driver.Frame();
        play.Save("locks");
        var button = BoardPlay.At(box, 2) + new Vector2(10, 60);

        play.Driver.Tap(button);
        play.Driver.Pass(2);
        Assert.Equal(("adLevelUnlockBox", true, false), (flow.Watched, box.IsLocked, play.Game.LockPlay));

        flow.IsWatched = true;
        play.Driver.Tap(button);
        play.Driver.Pass(2);
        Assert.Equal((box.logicUid, true), (flow.Booked, box.Dragable));
        Assert.Equal(0, play.Pieces("lock") - play.Game.Boxes.Count(static other => other.IsLocked));
    });

    [Theory]
    [InlineData(EBoxBehavior.None, EBoxMoveOrientation.Still, "box3_2_1")]
    [InlineData(EBoxBehavior.None, EBoxMoveOrientation.Left, "box3_1_2")]
    [InlineData(EBoxBehavior.Swap, EBoxMoveOrientation.Left, "box3_4_1")]
    [InlineData(EBoxBehavior.Freeze, EBoxMoveOrientation.Still, "box3_4_2")]
    public void A_box_wears_what_it_does(EBoxBehavior behavior, EBoxMoveOrientation way, string look)
    {
        var config = new SLevelBoxConfig();
        config.Setup(new() { Cols = 3, Behavior = (int)behavior, MoveOrientation = (int)way, Box3Style = (int)EBox3Style.Box3_1_2 });
        Assert.Equal(look, BoxLook.Of(config, EBox3Style.Box3_2_1));
    }

    [Theory]
    [InlineData(10, 30, 340)]
    [InlineData(10, 10, 0)]
    [InlineData(-225, 0, 135)]
    public void A_cannon_turns_on_in_one_direction(float target, float now, float left) =>
        Assert.Equal(left, SCardCannonAngle.Remaining(target, now));

    private static void AssertInSlots(SGame game)
    {
        foreach (var card in game.FrontCards.Concat(game.BackCards).Select(id => game.Cards[id]))
        {
            var view = View(card);
            Assert.True(view.Object.Active && Vector3.Distance(card.BoxCtl!.getSlotPos(card.SlotId), view.Position) < 0.05f,
                $"{card.CardStyle.cardStyle} of {card.BoxCtl!.logicUid}, column {card.SlotId}");
            if (!card.IsLocked) Assert.Equal(card.IsFront ? SCardCtl.FrontLayer : SCardCtl.BackLayer, view.Object.Layer);
        }
        Assert.Equal(game.FrontCards.Count + game.BackCards.Count, game.Cards.Count(static card => card.CardCtl is SCardCtl { Object.Active: true }));
    }

    private static SCardCtl View(SCard card) => (SCardCtl)card.CardCtl!;

    private sealed class AdFlow : ILevelFlow
    {
        public string? Watched { get; private set; }

        public string? Booked { get; private set; }

        public bool IsWatched { get; set; }

        public Task<bool> WatchAd(string aPlacement)
        {
            Watched = aPlacement;
            return Task.FromResult(IsWatched);
        }

        public Task<bool> UnlockBox(string aLogicUid)
        {
            Booked = aLogicUid;
            return Task.FromResult(true);
        }
    }
}
