using System.Numerics;
using tern.Game;

namespace Tern.Tests;

public sealed class BoardViewTests
{
    [Fact]
    public void A_dragged_set_is_matched_and_leaves() => BoardPlay.Run("1010", play =>
    {
        play.Save("start");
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
        Assert.All(cards, static card => Assert.False(((SCardCtl)card.CardCtl!).Object.Active));
        play.Save("after");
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
            var parts = Count(play);
            var work = use();
            play.Driver.Pass(moment);
            play.Save(name);
            play.Driver.WaitFor(() => work.IsCompleted, name);
            play.Driver.Pass(2);
            Assert.True(work.IsCompletedSuccessfully);
            Assert.Equal(parts, Count(play));
        }
    });

    private static int Count(BoardPlay play) => play.Pieces("robot") + play.Pieces("shoppingCart") + play.Pieces("cannon");
}
