/*
 * Holds the layout and rules of one level as read from a protobuf message, with card totals
 * derived from them. The three sealed subclasses differ only in the source they set in their
 * constructors. Setup on the level copies the plain values, then has the wall, boxes, styles,
 * cards and vacant events copy their own parts. It tallies the boxes by width after filling them,
 * and the card count properties work from those tallies and the vacancy numbers, so they mean
 * something only once Setup has run.
 */
using System.Numerics;

namespace tern.Game;

/// <summary>
/// Numbering starts at 1, so the default 0 is none of these; a plain SLevelConfig, whose
/// constructor sets no source, reports that 0.
/// </summary>
public enum ELevelSource
{
    Package = 1,
    Cache = 2,
    Editor = 3,
}

/// <summary>The layout and the rules of one level.</summary>
public class SLevelConfig
{
    /// <summary>
    /// Only a constructor or initializer within the class family can set this, so a level keeps its
    /// source however often Setup runs.
    /// </summary>
    public ELevelSource source { get; protected init; }

    /// <summary>Below 1 the cards are <see cref="poolCards"/>, from 1 on <see cref="initCards"/> and <see cref="prepareCards"/>.</summary>
    public int dataVersion { get; private set; }
    public SVersion version { get; } = new();
    public string number { get; private set; } = "";
    public int styleCount { get; private set; }
    public int setsCount { get; private set; }
    public int frontVacantCount { get; private set; }
    public int backVacant2BoxCount { get; private set; }
    public int backVacant1BoxCount { get; private set; }

    /// <summary>The goods are drawn anew for each play.</summary>
    public bool genAtRuntime { get; private set; }

    /// <summary>Seconds.</summary>
    public int duration { get; private set; }

    // Seconds left that earn the stars.
    public int star3Time { get; private set; }
    public int star2Time { get; private set; }
    public int star1Time { get; private set; }

    /// <summary>One entry for each locked box: the matches that open it.</summary>
    public List<int> boxLocks { get; private set; } = [];
    public SLevelWallConfig wall { get; } = new();

    /// <summary>The place of a box here is its id.</summary>
    public List<SLevelBoxConfig> boxes { get; } = [];

    /// <summary>The place of a style here is its id.</summary>
    public List<SLevelCardStyle> cardStyles { get; } = [];
    public List<SLevelCard> poolCards { get; } = [];
    public List<SLevelCard> initCards { get; } = [];
    public List<SLevelCard> prepareCards { get; } = [];
    public List<SVacantEvent> vacantEvents { get; } = [];
    public List<int> unsolubleEvents { get; private set; } = [];
    public int unsolubleSteps { get; private set; }
    public long ConfigPoolVersionLong { get; private set; }
    public long ConfigDataVersionLong { get; private set; }

    /// <summary>
    /// This tally and the two after it are taken once in Setup and not updated when the boxes list
    /// changes later.
    /// </summary>
    public int Box1Count { get; private set; }
    /// <summary>
    /// Includes the boxes that also have a back row, so BackBox3Count is a part of this number and
    /// not an addition to it.
    /// </summary>
    public int FrontBox3Count { get; private set; }
    public int BackBox3Count { get; private set; }

    private string cardPoolVersion = "";

    public int DataVersion => dataVersion;
    /// <summary>
    /// Falls back to "v2" when the message names no pool version, and also before Setup has run.
    /// </summary>
    public string CardPoolVersion => cardPoolVersion.Length == 0 ? "v2" : cardPoolVersion;
    /// <summary>
    /// One slot for each box of one column and three for each of three, less the empty front slots:
    /// 4 narrow and 10 wide boxes with 5 vacancies give 4 + 30 - 5 = 29.
    /// </summary>
    public int FrontCardCount => Box1Count + 3 * FrontBox3Count - frontVacantCount;
    /// <summary>
    /// Each back row has three slots; a box counted as vacant by 2 takes off two cards, one vacant
    /// by 1 takes off one. With 6 back rows, 1 of the first kind and 2 of the second, that is 18 -
    /// 2 - 2 = 14.
    /// </summary>
    public int BackCardCount => 3 * BackBox3Count - 2 * backVacant2BoxCount - backVacant1BoxCount;
    public int ShowCardCount => FrontCardCount + BackCardCount;
    /// <summary>
    /// Summed anew on each read. The count of a box with a back row is ignored, even if it is set.
    /// </summary>
    public int PreparrCardCount => boxes.Where(box => !box.hasBack).Sum(box => box.count);
    /// <summary>
    /// With 29 cards in front, 14 behind and 6 still to come, the level needs 49.
    /// </summary>
    public int MinCardCount => ShowCardCount + PreparrCardCount;
    public int PoolCardCount => poolCards.Count;

    public void Setup(PbLevelConfig aPbData)
    {
        version.Setup(aPbData.Version);
        (dataVersion, cardPoolVersion, number) = (aPbData.DataVersion, aPbData.CardPoolVersion, aPbData.Number);
        (styleCount, setsCount, frontVacantCount) = (aPbData.StyleCount, aPbData.SetsCount, aPbData.FrontVacantCount);
        (backVacant2BoxCount, backVacant1BoxCount) = (aPbData.BackVacant2BoxCount, aPbData.BackVacant1BoxCount);
        (genAtRuntime, duration) = (aPbData.GenAtRuntime, aPbData.Duration);
        (star3Time, star2Time, star1Time) = (aPbData.Star3Time, aPbData.Star2Time, aPbData.Star1Time);
        // Copies the values into a new list, so later changes to the message do not reach the
        // level.
        boxLocks = [.. aPbData.BoxLocks];
        // A message without a wall leaves the wall as it was: an empty name at the origin on a
        // first Setup, the earlier values on a repeated one.
        if (aPbData.Wall is { } place)
            wall.Setup(place);
        SRecords.Refill(boxes, aPbData.Boxes);
        // Must follow the refill of the boxes, or the tallies would describe the previous content.
        // A box with neither 1 nor 3 columns enters none of them and so adds nothing to the front
        // or back card counts.
        Box1Count = boxes.Count(box => box.cols == 1);
        FrontBox3Count = boxes.Count(box => box.cols == 3);
        BackBox3Count = boxes.Count(box => box is { cols: 3, hasBack: true });
        SRecords.Refill(cardStyles, aPbData.CardStyles);
        SRecords.Refill(poolCards, aPbData.PoolCards);
        SRecords.Refill(initCards, aPbData.InitCards);
        SRecords.Refill(prepareCards, aPbData.PrepareCards);
        SRecords.Refill(vacantEvents, aPbData.VacantEvents);
        (unsolubleEvents, unsolubleSteps) = ([.. aPbData.UnsolubleEvents], aPbData.UnsolubleSteps);
        (ConfigPoolVersionLong, ConfigDataVersionLong) = (aPbData.ConfigPoolVersionLong, aPbData.ConfigDataVersionLong);
    }
}

/// <summary>A layout that ships with the game.</summary>
public sealed class SPackageLevelConfig : SLevelConfig
{
    public SPackageLevelConfig() => source = ELevelSource.Package;
}

/// <summary>A layout that a server sent.</summary>
public sealed class SCacheLevelConfig : SLevelConfig
{
    public SCacheLevelConfig() => source = ELevelSource.Cache;
}

/// <summary>A layout under work.</summary>
public sealed class SEditorLevelConfig : SLevelConfig
{
    public SEditorLevelConfig() => source = ELevelSource.Editor;
}

public sealed class SLevelWallConfig : IConfigRecord<PbWall>
{
    public string name { get; private set; } = "";
    public Vector3 pos { get; private set; }

    /// <summary>
    /// Unlike a box, which is always placed at depth 0, the wall takes its depth from the message.
    /// </summary>
    public void Setup(PbWall aPbData) => (name, pos) = (aPbData.WallName, new(aPbData.X, aPbData.Y, aPbData.Z));
}

/// <summary>One box of the layout.</summary>
public sealed class SLevelBoxConfig : IConfigRecord<PbBox>
{
    public string name { get; private set; } = "";
    public EBoxType boxType { get; private set; }
    public EBoxStyle boxStyle { get; private set; }
    public EBox1Style box1Style { get; private set; }
    public EBox3Style box3Style { get; private set; }
    public EBoxBehavior behavior { get; private set; }
    public Vector3 pos { get; private set; }
    public int cols { get; private set; }

    /// <summary>Cards that come later into a box without a back row.</summary>
    public int count { get; private set; }
    public int beginCols { get; private set; }
    public bool hasBack { get; private set; }
    public string logicUid { get; private set; } = "";
    public EBoxMoveOrientation moveOrientation { get; private set; }

    /// <summary>World units a second, between the two frontiers.</summary>
    public float moveSpeed { get; private set; }
    public float minFrontier { get; private set; }
    public float maxFrontier { get; private set; }

    /// <summary>Refills of a moving or freezing box; below 0 without limit.</summary>
    public int supplyTimes { get; private set; }

    /// <summary>
    /// The enum casts check nothing: a number without a named member is kept as it is.
    /// </summary>
    public void Setup(PbBox aPbData)
    {
        (name, logicUid, pos) = (aPbData.Name, aPbData.LogicUid, new(aPbData.X, aPbData.Y, 0));
        // Stays 0 for an old layout, since only the style is replaced below. With type 1 and style
        // 0 the style remains 0 too; both must be 0 for the fallback to Box3.
        boxType = (EBoxType)aPbData.BoxType;
        // Old layouts leave both at 0 and mean a shelf of three columns.
        boxStyle = aPbData is { BoxType: 0, BoxStyle: 0 } ? EBoxStyle.Box3 : (EBoxStyle)aPbData.BoxStyle;
        (box1Style, box3Style) = ((EBox1Style)aPbData.Box1Style, (EBox3Style)aPbData.Box3Style);
        (behavior, moveOrientation) = ((EBoxBehavior)aPbData.Behavior, (EBoxMoveOrientation)aPbData.MoveOrientation);
        (cols, count, beginCols, hasBack) = (aPbData.Cols, aPbData.Count, aPbData.BeginCols, aPbData.HasBack);
        (moveSpeed, minFrontier, maxFrontier) = (aPbData.MoveSpeed, aPbData.MinFrontier, aPbData.MaxFrontier);
        supplyTimes = aPbData.SupplyTimes;
    }
}

public sealed class SLevelCardStyle : IConfigRecord<PbLevelCardStyle>
{
    public string name { get; private set; } = "";
    public string group { get; private set; } = "";

    public void Setup(PbLevelCardStyle aPbData) => (name, group) = (aPbData.Name, aPbData.Group);
}

public sealed class SLevelCard : IConfigRecord<PbLevelPoolCard>
{
    /// <summary>The place of its style in the level's list.</summary>
    public int styleId { get; private set; }

    /// <summary>
    /// The number is an index into cardStyles, so reordering that list would change the look of
    /// every card that refers to it.
    /// </summary>
    public void Setup(PbLevelPoolCard aPbData) => styleId = aPbData.StyleUid;
}
