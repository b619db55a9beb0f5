/*
 * Turns one form of a recipe into a level message: settings first, then boxes, then cards. Build
 * fixes the order of the steps, which all add to the same PbLevelConfig: rows and lifts create the
 * boxes, NameBoxes numbers them in that order, and AddCards asks SLevelConfig how many cards the
 * finished board shows. The level number seeds the shuffling, so equal input gives equal cards. A
 * recipe that breaks a rule ends in an InvalidDataException.
 */
using tern.Game;
using Tern.Pbs;

namespace Tern.Pack;

/// <summary>Makes the layout of a level from its recipe.</summary>
public static class LevelBuilder
{
    private const float PlaceWidth = 3.57f;
    private const float NarrowWidth = 1.35f;
    private const float RowHeight = 2.4f;
    private const int MostRows = 6;

    /// <summary>Middles of the lowest row of a full board, and of the board.</summary>
    private const float LowestRow = -2.16f;
    private const float Middle = 3.84f;

    /// <summary>The first level in its three forms: its cards lie in a fixed order.</summary>
    private static readonly string[] lessons = ["1001", "2001", "3001"];

    /// <summary>Seconds since 1970: the layouts of a build are all of one time.</summary>
    private const long VersionTime = 1767225600;

    public static PbLevelConfig Build(string number, LevelRecipe recipe, IReadOnlyList<PbLevelCardStyle> goods)
    {
        if (recipe.Time is not [var fast, var fair, var all])
            throw new InvalidDataException("\"time\" needs three numbers");
        // Zero styles would make the remainder in AddCards divide by zero, and too many would
        // leave cards with a style that is not in CardStyles.
        if (recipe.Styles < 1 || recipe.Styles > goods.Count)
            throw new InvalidDataException($"\"styles\" must be 1 to {goods.Count}");
        // The recipe counts seconds used, the level seconds left: a time of [60, 90, 120] gives
        // Duration 120, Star3Time 60 and Star2Time 30.
        var level = new PbLevelConfig
        {
            Number = number,
            DataVersion = 1,
            CardPoolVersion = "v3",
            StyleCount = recipe.Styles,
            SetsCount = recipe.Sets,
            FrontVacantCount = recipe.Free,
            UnsolubleSteps = recipe.Unhelpful,
            GenAtRuntime = !lessons.Contains(number),
            Duration = all,
            Star3Time = all - fast,
            Star2Time = all - fair,
            Wall = new PbWall { WallName = "wall", Y = Middle, Z = 1 },
            BoxLocks = { recipe.Locks },
            CardStyles = { goods.Take(recipe.Styles) },
            VacantEvents = { recipe.Gaps.Select(static gap => new PbVacantEvent { Step = gap[0], Vacant = gap[1] }) },
        };
        AddRows(level, recipe);
        AddLifts(level, recipe);
        NameBoxes(level, recipe.Stock);
        AddCards(level, recipe);
        // Stamped last, when boxes and cards are in place, and before Version itself is set.
        level.Version = new PbVersion { V = Stamp.OfMessages(level), At = VersionTime, Num = 1 };
        return level;
    }

    private static void AddRows(PbLevelConfig level, LevelRecipe recipe)
    {
        // The whole-number division moves the board up by full rows only: six rows start at -2.16,
        // four and three rows both at 0.24.
        var lowest = LowestRow + RowHeight * ((MostRows - recipe.Rows.Length) / 2);
        for (var i = 0; i < recipe.Rows.Length; i++)
        {
            var row = recipe.Rows[i];
            // The first row of the recipe is the top one, so y falls as the index grows.
            var y = lowest + RowHeight * (recipe.Rows.Length - 1 - i);
            // A single arrow makes the whole row a moving lane; its other signs then only tell a
            // box from a gap.
            if (row.Any(static sign => sign is '<' or '>'))
            {
                AddLane(level, recipe, row, '>', (EBoxMoveOrientation.Left, EBox3Style.Box3_1_1), (EBoxMoveOrientation.Right, EBox3Style.Box3_1_2),
                    0, PlaceWidth, x => (x, y));
                continue;
            }
            // Centres the row on x = 0. "#o" is 4.92 wide and starts at -2.46, which puts the
            // middles of its boxes at -0.675 and 1.785.
            var x = -row.Sum(Width) / 2;
            foreach (var sign in row)
            {
                // A gap adds no box but still takes the width of a wide one.
                if (sign != '.')
                    level.Boxes.Add(Box(sign, x + Width(sign) / 2, y));
                x += Width(sign);
            }
        }

        static float Width(char sign) => sign == 'o' ? NarrowWidth : PlaceWidth;
    }

    private static void AddLifts(PbLevelConfig level, LevelRecipe recipe)
    {
        // The first sign of a lift is its lowest place, unlike the rows, which are told from the
        // top.
        foreach (var (column, places) in recipe.Lifts)
        {
            var x = column switch { "left" => -PlaceWidth, "middle" => 0, "right" => PlaceWidth, _ => throw new InvalidDataException($"there is no column \"{column}\"") };
            AddLane(level, recipe, places, '^', (EBoxMoveOrientation.Down, EBox3Style.Box3_3_2), (EBoxMoveOrientation.Up, EBox3Style.Box3_3_1),
                Middle, RowHeight, y => (x, y));
        }
    }

    /// <summary>Boxes that run through the picture: towards larger numbers for the forward sign, else mirrored about the middle.</summary>
    private static void AddLane(PbLevelConfig level, LevelRecipe recipe, string places, char forward,
        (EBoxMoveOrientation Way, EBox3Style Look) back, (EBoxMoveOrientation Way, EBox3Style Look) ahead, float middle, float pitch, Func<float, (float X, float Y)> at)
    {
        // Without the forward sign the lane runs back; if both signs occur, forward wins.
        var isForward = places.Contains(forward);
        var start = -pitch * places.Length / 2;
        // The places lie half a pitch off the centre, on the side that the lane comes from. Four
        // places of 3.57 reach from -7.14 to 3.57 when they run forward, and from -3.57 to 7.14
        // when they run back.
        var first = middle + (isForward ? start : -start - (places.Length - 1) * pitch);
        for (var i = 0; i < places.Length; i++)
        {
            if (places[i] == '.')
                continue;
            var (x, y) = at(first + i * pitch);
            var box = Box('#', x, y);
            var (way, look) = isForward ? ahead : back;
            (box.MoveOrientation, box.Box3Style, box.MoveSpeed) = ((int)way, (int)look, recipe.Speed);
            (box.MinFrontier, box.MaxFrontier) = (first, first + (places.Length - 1) * pitch);
            level.Boxes.Add(box);
        }
    }

    private static PbBox Box(char sign, float x, float y)
    {
        // An 'i' is a narrow box like 'o', but Width gives it the room of a wide one. Signs other
        // than '#', '-', 'o' and 'i' must be found in SBoxKind.All.
        var isNarrow = sign is 'o' or 'i';
        return new PbBox
        {
            BoxType = (int)(isNarrow ? EBoxType.Box1 : EBoxType.Box3),
            BoxStyle = (int)(isNarrow ? EBoxStyle.Box1 : EBoxStyle.Box3),
            Behavior = (int)(sign is '#' or '-' or 'o' or 'i' ? EBoxBehavior.None
                : SBoxKind.All.FirstOrDefault(kind => kind.Sign == sign)?.Behavior ?? throw new InvalidDataException($"\"{sign}\" is no shelf")),
            Name = isNarrow ? "box1" : "box3",
            Cols = isNarrow ? 1 : 3,
            HasBack = !isNarrow && sign != '-',
            SupplyTimes = -1,
            X = x,
            Y = y,
        };
    }

    private static void NameBoxes(PbLevelConfig level, int[] stock)
    {
        // Wide and narrow boxes are numbered apart, each from 1. Stock goes to the narrow ones in
        // the same order, and those beyond its end get 0.
        foreach (var kind in level.Boxes.GroupBy(static box => box.Name))
            foreach (var (index, box) in kind.Index())
            {
                box.LogicUid = $"{box.Name}_{index + 1}";
                if (box.Cols == 1)
                    box.Count = stock.ElementAtOrDefault(index);
            }
    }

    private static void AddCards(PbLevelConfig level, LevelRecipe recipe)
    {
        if (lessons.Contains(level.Number))
        {
            // A fixed hand of two sets; the recipe's number of sets is not used here.
            level.InitCards.AddRange(Cards([1, 1, 1, 0, 0, 0]));
            level.PoolCards.AddRange(level.InitCards);
            return;
        }
        var config = new SLevelConfig();
        // Needs the boxes in the level, as the count of shown cards is read from it below.
        config.Setup(level);
        // Each set is three cards of one style, and the styles take turns: four sets of three
        // styles give 0 0 0 1 1 1 2 2 2 0 0 0.
        var sets = Enumerable.Range(0, recipe.Sets).SelectMany(set => Enumerable.Repeat(set % recipe.Styles, 3)).ToArray();
        // Two sets lie whole in front, so that there is always a beginning. A level has the same cards in every build.
        var random = new Random(int.Parse(level.Number, System.Globalization.CultureInfo.InvariantCulture));
        // With fewer than two sets the start is cut to the length, and nothing is shuffled.
        random.Shuffle(sets.AsSpan(Math.Min(6, sets.Length)));
        var shown = Math.Min(config.ShowCardCount, sets.Length);
        level.InitCards.AddRange(Cards(sets[..shown]));

        // The rest waits in pairs as far as possible, the single cards last.
        var rest = sets[shown..].CountBy(static style => style).OrderBy(static style => style.Key).ToList();
        // Of 3 waiting cards 2 make a pair and 1 stays single; 2 give one pair, 4 a pair and two
        // singles, 5 two pairs and a single.
        var pairs = rest.SelectMany(static style => Enumerable.Repeat(style.Key, (style.Value + 1) / 3)).ToArray();
        var singles = rest.SelectMany(style => Enumerable.Repeat(style.Key, style.Value - 2 * ((style.Value + 1) / 3))).ToArray();
        // Both shuffles draw from the one seeded generator, so changing their order would change
        // the cards of the levels.
        random.Shuffle(pairs);
        random.Shuffle(singles);
        level.PrepareCards.AddRange(Cards(pairs.SelectMany(static style => (int[])[style, style]).Concat(singles)));
        level.PoolCards.AddRange(level.InitCards.Concat(level.PrepareCards));

        static IEnumerable<PbLevelPoolCard> Cards(IEnumerable<int> styles) => styles.Select(static style => new PbLevelPoolCard { StyleUid = style });
    }
}
