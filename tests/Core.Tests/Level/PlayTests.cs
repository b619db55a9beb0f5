using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class PlayTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_level_is_played_to_its_win(int seed)
    {
        using var host = new TestHost(seed);
        var game = Open(host, Layout(boxes: 9, styles: 10, sets: 24, vacant: 5));
        Assert.Equal(EPlayStatus.Ready, game.Status);
        Assert.Equal(72, game.MaxCardCount);
        for (var moves = 0; game.IsGameing && moves < 400; moves++)
        {
            if (!Step(game)) host.Pass(0.5);
            host.Pass(0.1);
        }
        Assert.True(game.Status == EPlayStatus.Win, $"{game.DebugInfo}\n" + string.Join("\n", game.Boxes.Select(box => $"{box.logicUid} {string.Join(",", box.FrontSlots.Select(slot => slot.Card?.styleId))} | {string.Join(",", box.BackSlots.Select(slot => slot.Card?.styleId))} m{box.IsMatching} w{box.IsWaitForMatching} s{box.SlotCount}")));
        Assert.Equal(72, game.MatchedCardCount);
        Assert.Equal(1, game.LevelLog.Result);
        Assert.Empty(host.Log.Errors);
    }

    [Fact]
    public void No_shelf_opens_with_a_set_that_nobody_made()
    {
        for (var seed = 1; seed <= 20; seed++)
        {
            using var host = new TestHost(seed);
            var game = Open(host, Layout(boxes: 9, styles: 3, sets: 24, vacant: 5));
            Assert.DoesNotContain(game.Boxes, static box => box.Matched);
            Assert.Equal(72, game.MaxCardCount);
            Assert.Equal(72, game.FrontCards.Count + game.BackCards.Count + game.PoolCardCount);
        }
    }

    internal static SGame Open(TestHost host, PbLevelConfig layout)
    {
        var config = new SLevelConfig();
        config.Setup(layout);
        var game = SGame.Inst;
        host.Run(async () =>
        {
            await game.Open(SPlayLevel.Create(config), false);
            await game.Ready();
        });
        return game;
    }

    internal static PbLevelConfig Layout(int boxes, int styles, int sets, int vacant)
    {
        var layout = new PbLevelConfig
        {
            Number = "test",
            DataVersion = 1,
            CardPoolVersion = "v3",
            StyleCount = styles,
            FrontVacantCount = vacant,
            Duration = 300,
            Star3Time = 200,
            Star2Time = 100,
            Wall = new PbWall(),
            Version = new PbVersion(),
        };
        for (var i = 0; i < boxes; i++)
            layout.Boxes.Add(new PbBox
            {
                Name = "box3",
                LogicUid = $"box3_{i + 1}",
                Cols = 3,
                HasBack = true,
                SupplyTimes = -1,
                X = (i % 3 - 1) * 3.57f,
                Y = 2.4f * (i / 3),
            });
        for (var i = 0; i < styles; i++) layout.CardStyles.Add(new PbLevelCardStyle { Name = $"s{i}", Group = "default" });
        var cards = Enumerable.Range(0, sets * 3).Select(i => i / 3 % styles).ToArray();
        new Random(5).Shuffle(cards);
        var shown = 3 * boxes - vacant + 3 * boxes;
        foreach (var (card, i) in cards.Select((card, i) => (card, i)))
        {
            (i < shown ? layout.InitCards : layout.PrepareCards).Add(new PbLevelPoolCard { StyleUid = card });
            layout.PoolCards.Add(new PbLevelPoolCard { StyleUid = card });
        }
        return layout;
    }

    /// <summary>One sensible move: towards a set that lies in front, else towards an empty row.</summary>
    internal static bool Step(SGame game)
    {
        var open = game.FrontBox3s.FindAll(box => box.Dragable && !box.HasCardInHand);
        var cards = open.SelectMany(box => box.FrontSlots).Select(slot => slot.Card).OfType<SCard>().Where(card => !card.IsMoving).ToList();
        foreach (var set in cards.GroupBy(card => card.styleId).Where(group => group.Count() >= 3))
        {
            var target = open.MaxBy(box => (Alike(box, set.Key) * 10) - box.FrontCardCount)!;
            // A row that was dealt complete matches at a touch.
            if (target.Matched) return game.MoveCard(target.FrontSlots[0].Card!, target, 0);
            if (target.OptimumSlotId >= 0) return game.MoveCard(set.First(card => card.BoxCtl != target), target, target.OptimumSlotId);
            var odd = target.FrontSlots.Select(slot => slot.Card!).First(card => card.styleId != set.Key);
            if (open.Find(box => box != target && box.OptimumSlotId >= 0) is { } room) return game.MoveCard(odd, room, room.OptimumSlotId);
        }
        var from = open.Where(box => box.FrontCardCount > 0).MinBy(box => box.FrontCardCount - (box.BackCardCount > 0 ? 10 : 0));
        var to = open.Where(box => box != from && box.OptimumSlotId >= 0).MaxBy(box => box.FrontCardCount);
        return from != null && to != null && game.MoveCard(from.FrontSlots.First(slot => slot.Card != null).Card!, to, to.OptimumSlotId);
    }

    private static int Alike(SBoxCtl box, int style) => box.FrontSlots.Count(slot => slot.Card?.styleId == style);
}
