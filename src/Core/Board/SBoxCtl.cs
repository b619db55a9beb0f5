using System.Numerics;

namespace tern.Game;

/// <summary>
/// One shelf of the board: a row of front slots to play with and, behind it, an optional row that waits. Three alike in
/// the front row of a three-column box are matched; a one-column box only hands out cards.
/// </summary>
public sealed partial class SBoxCtl
{
    /// <summary>From the centre of a box to its columns, and down to where the cards stand.</summary>
    private const float ColumnPitch = 1.1f;
    private const float StandDepth = 1.045f;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SBoxCtl));

    private readonly int play;
    private int lockTimes;

    private SBoxCtl(SGame aGame, int aUid, SLevelBoxConfig aConfig)
    {
        Game = aGame;
        play = aGame.PlayNumber;
        uid = aUid;
        cols = frontCols = Math.Max(1, aConfig.cols);
        hasBack = aConfig.hasBack;
        PreparCardCount = aConfig.count;
        boxType = aConfig.boxType;
        boxBehavior = aConfig.behavior;
        logicUid = aConfig.logicUid;
        moveOrientation = aConfig.moveOrientation;
        supplyTimes = moveOrientation != EBoxMoveOrientation.Still || IsFreezable ? aConfig.supplyTimes : -1;
        motion = new SBoxMotion(aConfig);
        Position = aConfig.pos;
        FrontSlots = [.. Enumerable.Range(0, cols).Select(id => new SBoxSlot(this, id, EBoxSoltSite.Front))];
        BackSlots = [.. Enumerable.Range(0, cols).Select(id => new SBoxSlot(this, id, EBoxSoltSite.Back))];
        UpdateSlots(cols, true);
        IsVisible = CheckVisible();
    }

    public delegate void PreparCardCountChanged();
    public delegate void LockTimesChanged();
    public delegate void LockAdStatusChanged();

    public event PreparCardCountChanged? OnPreparCardCountChanged;
    public event LockTimesChanged? OnLockTimesChanged;
    public event LockAdStatusChanged? OnLockAdStatusChanged;

    /// <summary>The box's index in the level's list.</summary>
    public int uid { get; }

    /// <summary>Front columns that the first deal fills.</summary>
    public int frontCols { get; set; }

    public int cols { get; }
    public EBoxType boxType { get; }
    public EBoxBehavior boxBehavior { get; }
    public string logicUid { get; }
    public bool hasBack { get; }
    public EBoxMoveOrientation moveOrientation { get; }

    /// <summary>Refills of the back row that are left; -1 for no limit.</summary>
    public int supplyTimes { get; private set; }

    /// <summary>Cards reserved for a box without back row.</summary>
    public int PreparCardCount { get; private set; }

    public int FrontEventCardCount { get; set; }
    public int BackEventCardCount { get; set; }
    public IBoxView? View { get; private set; }
    public Vector3 Position { get; private set; }

    public SBoxSlot[] FrontSlots { get; }
    public SBoxSlot[] BackSlots { get; }

    /// <summary>The columns that deals fill, in ascending order.</summary>
    public List<int> SlotIds { get; } = [];

    public bool IsMatching { get; private set; }
    public bool IsWaitForMatching { get; private set; }
    public bool IsUnlocking { get; private set; }
    public bool IsSwaping { get; private set; }
    public bool IsWaitForSwaping { get; private set; }
    public bool IsVisible { get; private set; }

    /// <summary>A box without back row has nothing left to give.</summary>
    public bool IsClear { get; private set; }

    public int LockTimes => lockTimes;
    public bool IsStill => moveOrientation == EBoxMoveOrientation.Still;
    public bool IsSwapable => boxBehavior == EBoxBehavior.Swap;
    public bool IsFreezable => boxBehavior == EBoxBehavior.Freeze;
    public bool IsLocked => lockTimes > 0;
    public bool Stackable => cols != 1;
    public int FrontCardCount => Count(FrontSlots);
    public int BackCardCount => Count(BackSlots);
    public int SlotCount => SlotIds.Count;

    public int OptimumSlotId
    {
        get
        {
            for (var i = 0; i < cols; i++)
                if (FrontSlots[i].Setable) return i;
            return -1;
        }
    }

    public bool IsFull => OptimumSlotId < 0;
    public bool IsEmpty => FrontCardCount == 0 && (!hasBack || BackCardCount == 0);

    public bool Matched
    {
        get
        {
            if (FrontCardCount < 3) return false;
            var style = FrontSlots[0].Card!.styleId;
            foreach (var slot in FrontSlots)
                if (slot.Card!.styleId != style) return false;
            return true;
        }
    }

    /// <summary>Cards may be picked up here, and automatic matching may bring some.</summary>
    public bool Dragable => IsVisible && !IsLocked && !IsWaitForMatching && !IsMatching && !IsWaitForSwaping && !IsSwaping
        && !IsUnlocking;

    /// <summary>A match or a turn changes the rows, now or in a moment.</summary>
    public bool IsBusy => IsMatching || IsWaitForMatching || IsSwaping || IsWaitForSwaping;

    /// <summary>A card of the box is in the player's hand or on its way.</summary>
    public bool HasCardInHand
    {
        get
        {
            foreach (var slot in FrontSlots)
                if (slot.Card is { Drag.IsDraging: true }) return true;
            return false;
        }
    }

    public bool HaveInitFontVacant => !IsLocked && !KeepsFull;
    public bool HaveInitBackVacant => hasBack && !KeepsFull;

    private bool KeepsFull => !IsStill
        && (SServerConfig.Inst.EnableNoMoveInitVacant || (STester.Inst.EnableTester && STester.Inst.EnableNoMoveInitVacant));

    /// <summary>The level that the box belongs to.</summary>
    public SGame Game { get; }

    /// <summary>The level has been dealt anew or closed since: what still runs here changes nothing any more.</summary>
    public bool IsOver => Game.Closed || Game.PlayNumber != play;

    /// <summary>Builds a box and shows it.</summary>
    public static async Task<SBoxCtl> Create(SGame aGame, int aUid, SLevelBoxConfig aConfig)
    {
        var box = new SBoxCtl(aGame, aUid, aConfig);
        box.View = await aGame.Stage.ShowBox(box, aConfig);
        return box;
    }

    public Vector3 getSlotPos(int aSlotId)
    {
        if (aSlotId < 0 || aSlotId >= cols) return Position;
        var column = aSlotId switch { 1 => -ColumnPitch, 2 => ColumnPitch, _ => 0 };
        return Position + new Vector3(column, -StandDepth, 0);
    }

    public Vector3 getSlotFrontPos(int aSlotId) => getSlotPos(aSlotId) with { Z = SGameConfig.FrontCardZ };

    public Vector3 getSlotBackPos(int aSlotId) => getSlotPos(aSlotId) with { Z = SGameConfig.BackCardZ };

    /// <summary>Where a lifted card of that slot is held: the same point of the screen, nearer to the player.</summary>
    public Vector3 getSlotDragPos(int aSlotId)
    {
        var screen = SPositionConvert.WorldToScreenPoint(getSlotFrontPos(aSlotId));
        return SPositionConvert.ScreenToWorldPoint(new Vector2(screen.X, screen.Y), SGameConfig.EmergeCardPlaneDistance);
    }

    /// <summary>Sets how many columns deals fill: all anew, or only fewer of those in use.</summary>
    public void UpdateSlots(int aSlotCount, bool aReset)
    {
        if (aReset)
        {
            SlotIds.Clear();
            SlotIds.AddRange(SRand.ChoiceMany(aSlotCount, cols));
        }
        var excess = SlotIds.Count - aSlotCount;
        if (excess < 1) return;
        foreach (var id in SRand.ChoiceMany(excess, SlotIds)) SlotIds.Remove(id);
    }

    public void InitVacants()
    {
        frontCols = cols;
        UpdateSlots(cols, true);
    }

    private static int Count(SBoxSlot[] aSlots)
    {
        var count = 0;
        foreach (var slot in aSlots)
            if (slot.Card != null) count++;
        return count;
    }
}
