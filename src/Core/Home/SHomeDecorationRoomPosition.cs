namespace tern.Game;

/// <summary>A place in a room that takes one of a few pieces.</summary>
public sealed class SHomeDecorationRoomPosition(SHomeDecorationRoom aRoom, string aUid, int aSort) : IComparable<SHomeDecorationRoomPosition>
{
    private readonly int sort = aSort;

    public SHomeDecorationRoom Room { get; } = aRoom;
    public string Uid { get; } = aUid;
    public SHomeDecorationRoomPositionConfig? Config => Room.Config is { } room && room.Positions.TryGetValue(Uid, out var config) ? config : null;

    /// <summary>The player has looked at its pieces; until then it is marked as new.</summary>
    public bool Entered { get; internal set; }

    /// <summary>What stands here; empty for nothing.</summary>
    public string FurnitureUid { get; internal set; } = "";
    public SSortPool<SHomeDecorationFurniture> Furnitures { get; } = [];
    public bool IsEmpty => FurnitureUid.Length == 0;

    /// <summary>Another place of the room may have to be furnished first.</summary>
    public bool Unlocked => Config is { } config
        && (config.PrevUid.Length == 0 || (Room.Positions.TryGetValue(config.PrevUid, out var previous) && !previous.IsEmpty));

    /// <summary>A piece can be bought for it: nobody furnishes what the dirt hides.</summary>
    public bool IsOpen => Room.Cleaned && Unlocked;

    public void Add(SHomeDecorationFurniture aFurniture) => Furnitures.Add(aFurniture);

    public bool Enter() => SCommandService.Inst.CmdHomeDecorationEnterRoomPosition(Room.Uid, Uid);

    /// <summary>Puts an owned piece here again.</summary>
    public bool SetFurniture(string aFurnitureUid) => SCommandService.Inst.CmdHomeDecorationSetFurniture(Room.Uid, Uid, aFurnitureUid);

    public int CompareTo(SHomeDecorationRoomPosition? aOther) => sort.CompareTo(aOther?.sort ?? int.MinValue);

    internal void Setup(PbHomeDecorationRoomPosition aPbData) => (Entered, FurnitureUid) = (aPbData.Entered, aPbData.FurnitureUid);
}
