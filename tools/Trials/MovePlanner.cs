namespace Tern.Trials;

/// <summary>
/// Finds what to do next: a set, or a row to uncover when no set is in sight. Plans are tried on sketches; the best one
/// leaves free slots and further sets with few moves.
/// </summary>
internal sealed class MovePlanner
{
    // How many of the best plans are followed further, at each step ahead.
    private const int Width = 4;
    private const int MaxMoves = 8;
    public const int MaxStyles = 64;

    /// <summary>Plans worth less than this leave no slot free.</summary>
    private const float Full = -20;

    private readonly List<Step> steps = [];
    private readonly int[] counts = new int[MaxStyles];
    private ulong noticed;

    private struct Plan
    {
        public float Value;
        public int Count;
        public Moves Moves;
        public int Style;
        public int Box;
    }

    [System.Runtime.CompilerServices.InlineArray(MaxMoves)]
    private struct Moves
    {
        private SketchMove first;
    }

    /// <summary>What one step of looking ahead works with.</summary>
    private sealed class Step
    {
        public readonly BoardSketch Board = new();
        public readonly BoardSketch Trial = new();
        public readonly Plan[] Best = new Plan[Width];
        public int Found;
    }

    /// <summary>The plan that was found last makes a set; else it only uncovers a row.</summary>
    public bool IsSet { get; private set; }

    /// <summary>Puts the moves of the best plan into the list; false when there is none.</summary>
    /// <param name="aNoticed">Which styles the player has in mind, a bit each; the others only count when nothing comes of these.</param>
    public bool Find(BoardSketch aBoard, int aAhead, List<SketchMove> aMoves, ulong aNoticed = ulong.MaxValue)
    {
        aMoves.Clear();
        noticed = aNoticed;
        while (steps.Count <= aAhead)
            steps.Add(new());
        steps[0].Board.CopyFrom(aBoard);
        Look(0, aAhead, out var plan);
        IsSet = plan.Style >= 0;
        for (var i = 0; i < plan.Count; i++)
            aMoves.Add(plan.Moves[i]);
        return plan.Count > 0;
    }

    private float Look(int aDepth, int aAhead, out Plan aBest)
    {
        var step = steps[aDepth];
        Collect(step);
        aBest = default;
        if (step.Found == 0)
            return Rate(step.Board);
        aBest = step.Best[0];
        if (aDepth + 1 >= aAhead)
            return aBest.Value;
        var best = float.MinValue;
        for (var i = 0; i < step.Found; i++)
        {
            ref var plan = ref step.Best[i];
            var next = steps[aDepth + 1].Board;
            next.CopyFrom(step.Board);
            for (var move = 0; move < plan.Count; move++)
                next.Apply(plan.Moves[move]);
            var value = Look(aDepth + 1, aAhead, out _) - plan.Count;
            if (value <= best)
                continue;
            best = value;
            aBest = plan;
        }
        return best;
    }

    private void Collect(Step aStep)
    {
        aStep.Found = 0;
        var board = aStep.Board;
        board.CountStyles(counts);
        if (aStep == steps[0])
            CollectSets(aStep, noticed);
        // Nobody takes the last free slot without having looked at everything.
        if (aStep.Found == 0 || aStep.Best[0].Value < Full)
            CollectSets(aStep, ulong.MaxValue);
        if (aStep.Found > 0)
            return;
        for (var box = 0; box < board.Count; box++)
            if (board.Use(box) != BoardSketch.EUse.Nothing && board.HasBack(box) && board.CountCards(box) > 0)
                Try(aStep, -1, box);
    }

    private void CollectSets(Step aStep, ulong aStyles)
    {
        var board = aStep.Board;
        for (var style = 0; style < MaxStyles; style++)
            if (counts[style] >= 3 && (aStyles >> style & 1) > 0)
                for (var box = 0; box < board.Count; box++)
                    // Where neither a card of the style lies nor a slot is free, another box is as good.
                    if (board.Use(box) == BoardSketch.EUse.All && (board.CountFront(box, style) > 0 || board.CountFront(box, BoardSketch.Free) > 1))
                        Try(aStep, style, box);
    }

    /// <summary>Gathers a style in a box, or empties the box when no style is named.</summary>
    private static void Try(Step aStep, int aStyle, int aBox)
    {
        var trial = aStep.Trial;
        trial.CopyFrom(aStep.Board);
        var plan = new Plan { Style = aStyle, Box = aBox };
        if (!(aStyle >= 0 ? Gather(trial, ref plan) : Empty(trial, ref plan)))
            return;
        plan.Value = Rate(trial) - plan.Count;

        var at = aStep.Found;
        while (at > 0 && aStep.Best[at - 1].Value < plan.Value)
            at--;
        if (at == Width)
            return;
        aStep.Found = Math.Min(aStep.Found + 1, Width);
        for (var i = aStep.Found - 1; i > at; i--)
            aStep.Best[i] = aStep.Best[i - 1];
        aStep.Best[at] = plan;
    }

    private static bool Gather(BoardSketch aBoard, ref Plan aPlan)
    {
        while (true)
        {
            var free = aBoard.FindFront(aPlan.Box, BoardSketch.Free);
            var have = aBoard.CountFront(aPlan.Box, aPlan.Style);
            if (have == 3)
            {
                // Dealt complete: one touch is enough.
                aPlan.Moves[aPlan.Count++] = new(aPlan.Box, 0, aPlan.Box, 0);
                aBoard.Clear(aPlan.Box);
                return true;
            }
            if (aPlan.Count >= MaxMoves - 1)
                return false;
            SketchMove move;
            if (free >= 0)
            {
                if (!FindSource(aBoard, aPlan.Style, aPlan.Box, out var box))
                    return false;
                move = new(box, aBoard.FindFront(box, aPlan.Style), aPlan.Box, free);
            }
            else if (!MoveAway(aBoard, aPlan.Box, aPlan.Style, out move))
            {
                return false;
            }
            aPlan.Moves[aPlan.Count++] = move;
            aBoard.Apply(move);
            if (have == 2 && move.ToBox == aPlan.Box)
                return true;
        }
    }

    private static bool Empty(BoardSketch aBoard, ref Plan aPlan)
    {
        for (var left = aBoard.CountCards(aPlan.Box); left > 0; left--)
        {
            if (!MoveAway(aBoard, aPlan.Box, BoardSketch.Free, out var move))
                return false;
            aPlan.Moves[aPlan.Count++] = move;
            aBoard.Apply(move);
        }
        return true;
    }

    /// <summary>The box that gives a card of the style with the least harm: emptying a row brings new cards into free slots.</summary>
    private static bool FindSource(BoardSketch aBoard, int aStyle, int aBut, out int aBox)
    {
        aBox = -1;
        var least = int.MaxValue;
        for (var box = 0; box < aBoard.Count; box++)
        {
            if (box == aBut || aBoard.Use(box) == BoardSketch.EUse.Nothing || aBoard.CountFront(box, aStyle) == 0)
                continue;
            var cards = aBoard.CountCards(box);
            var harm = aBoard.Use(box) == BoardSketch.EUse.Give ? 8 : cards == 1 && aBoard.HasBack(box) ? 9 : 3 - cards + 2 * aBoard.CountFront(box, aStyle);
            if (harm < least)
                (least, aBox) = (harm, box);
        }
        return aBox >= 0;
    }

    /// <summary>Takes a card that is not of the style out of a box, to where it helps or disturbs least.</summary>
    private static bool MoveAway(BoardSketch aBoard, int aFrom, int aStyle, out SketchMove aMove)
    {
        aMove = default;
        var best = int.MinValue;
        for (var slot = 0; slot < 3; slot++)
        {
            var style = aBoard.Front(aFrom, slot);
            if (style == aStyle || style is BoardSketch.Free or BoardSketch.None)
                continue;
            for (var box = 0; box < aBoard.Count; box++)
            {
                if (box == aFrom || aBoard.Use(box) != BoardSketch.EUse.All)
                    continue;
                var free = aBoard.FindFront(box, BoardSketch.Free);
                if (free < 0)
                    continue;
                var value = 4 * (style >= 0 ? aBoard.CountFront(box, style) : 0) + aBoard.CountFront(box, BoardSketch.Free);
                if (value > best)
                    (best, aMove) = (value, new(aFrom, slot, box, free));
            }
        }
        return best > int.MinValue;
    }

    /// <summary>How well a player stands: free slots count most, then the sets that can be made.</summary>
    private static float Rate(BoardSketch aBoard)
    {
        Span<int> counts = stackalloc int[MaxStyles];
        aBoard.CountStyles(counts);
        var (sets, pairs) = (0, 0);
        foreach (var count in counts)
        {
            sets += count / 3;
            pairs += count % 3 / 2;
        }
        var free = aBoard.FreeSlots();
        return (sets == 0 ? -20 : 0) + (free == 0 ? -80 : 10 * Math.Min(free, 3) + 3 * Math.Min(free, 9)) + 5 * Math.Min(sets, 3) + Math.Min(pairs, 6) * 0.5f;
    }
}
