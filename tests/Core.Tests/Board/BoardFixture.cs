using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>Small boards whose cards lie as they are written.</summary>
internal static class BoardFixture
{
    /// <summary>
    /// A shelf is its front row and, after "|", its back row, with a digit for the style of each card; then "T" for a
    /// turntable, "C" for a cold shelf or "R" for one that rolls in from the left. The first card stands in the middle, the next ones left and right of it. Free
    /// slots are dealt round: no shelf may have more of them than one before it.
    /// </summary>
    public static SGame Open(TestHost host, params string[] shelves) => Open(host, false, shelves);

    /// <param name="timed">Whether the level is lost when its 100 seconds are over.</param>
    public static SGame Open(TestHost host, bool timed, params string[] shelves)
    {
        var layout = Layout();
        foreach (var (index, shelf) in shelves.Index())
        {
            layout.Boxes.Add(Box(index, shelf.Contains('|'), shelf.Contains('T') ? EBoxBehavior.Swap : shelf.Contains('C') ? EBoxBehavior.Freeze : EBoxBehavior.None));
            if (!shelf.Contains('R')) continue;
            var lane = layout.Boxes[index];
            (lane.X, lane.MoveOrientation, lane.MoveSpeed, lane.MinFrontier, lane.MaxFrontier) = (-12, (int)EBoxMoveOrientation.Right, 2, -12, 7);
        }
        var rows = shelves.Select(static shelf => shelf.Split(' ')[0].Split('|')).ToList();
        AddCards(layout.InitCards, rows.Select(static row => row[0]).Concat(rows.SelectMany(static row => row.Skip(1))));
        layout.FrontVacantCount = rows.Sum(static row => 3 - row[0].Length);
        var game = Open(host, layout, static level => level.Tutorial = true, timed);
        Xunit.Assert.Equal(rows.Select(static row => row[0]), game.Boxes.Select(static box => Front(box)));
        return game;
    }

    /// <summary>A level with all that levels can have, and enough cards for a while.</summary>
    public static SGame OpenMixed(TestHost host)
    {
        var layout = Layout();
        for (var i = 0; i < 9; i++)
            layout.Boxes.Add(Box(i, i != 8, i switch { 0 or 4 => EBoxBehavior.Swap, 1 => EBoxBehavior.Freeze, _ => EBoxBehavior.None }));
        var lane = layout.Boxes[2];
        (lane.MoveOrientation, lane.MoveSpeed, lane.MinFrontier, lane.MaxFrontier) = ((int)EBoxMoveOrientation.Left, 0.6f, -7, 7);
        var stack = Box(9, false, EBoxBehavior.None);
        (stack.Cols, stack.BoxType, stack.Count) = (1, (int)EBoxType.Box1, 5);
        layout.Boxes.Add(stack);
        layout.BoxLocks.Add([2, 4]);
        layout.VacantEvents.Add(new PbVacantEvent { Step = 3, Vacant = 1 });
        layout.UnsolubleSteps = 4;
        layout.FrontVacantCount = 5;
        var cards = string.Concat(Enumerable.Range(0, 90).Select(static card => card / 3 % 9));
        const int shown = 9 * 3 + 1 - 5 + 8 * 3;
        AddCards(layout.InitCards, [cards[..shown]]);
        AddCards(layout.PrepareCards, [cards[shown..]]);
        var card = new SCardConfig();
        card.Setup(new PbCardConfig { Name = "egg", Group = "collect" });
        return Open(host, layout, level => level.EventCard = card);
    }

    public static string Front(SBoxCtl box) => Row(box.FrontSlots);

    public static string Row(SBoxSlot[] slots) => string.Concat(slots.Select(static slot => slot.Card?.styleId));

    public static bool Move(SGame game, (int Box, int Slot) from, (int Box, int Slot) to) =>
        game.MoveCard(game.Boxes[from.Box].FrontSlots[from.Slot].Card!, game.Boxes[to.Box], to.Slot);

    private static SGame Open(TestHost host, PbLevelConfig layout, Action<SPlayLevel> setUp, bool timed = false)
    {
        SPlayLevel level;
        if (timed)
        {
            SGameConfig.Inst.UpdateLevel(layout.Number, layout);
            var loop = new SLoopLevelConfig(1);
            loop.Setup(new PbLoopLevelConfig { LevelNumber = layout.Number });
            level = SPlayLevel.Create(loop, "g0");
            host.Run(level.Init);
        }
        else
        {
            var config = new SLevelConfig();
            config.Setup(layout);
            level = SPlayLevel.Create(config);
        }
        setUp(level);
        var game = SGame.Inst;
        host.Run(async () =>
        {
            await game.Open(level, false);
            await game.Ready();
        });
        return game;
    }

    private static PbLevelConfig Layout()
    {
        var layout = new PbLevelConfig
        {
            Number = "test",
            DataVersion = 1,
            CardPoolVersion = "v3",
            StyleCount = 10,
            Duration = 100,
            Star3Time = 60,
            Star2Time = 30,
            Wall = new PbWall(),
            Version = new PbVersion(),
        };
        for (var style = 0; style < 10; style++)
            layout.CardStyles.Add(new PbLevelCardStyle { Name = $"s{style}", Group = "default" });
        return layout;
    }

    private static PbBox Box(int index, bool hasBack, EBoxBehavior behavior) => new()
    {
        Name = "box3",
        LogicUid = $"{index}",
        Cols = 3,
        HasBack = hasBack,
        SupplyTimes = -1,
        Behavior = (int)behavior,
        X = (index % 3 - 1) * 3.57f,
        Y = 2.4f * (index / 3),
    };

    private static void AddCards(ICollection<PbLevelPoolCard> cards, IEnumerable<string> rows)
    {
        foreach (var style in string.Concat(rows))
            cards.Add(new PbLevelPoolCard { StyleUid = style - '0' });
    }
}
