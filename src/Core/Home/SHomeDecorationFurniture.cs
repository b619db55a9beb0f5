namespace tern.Game;

/// <summary>A piece of furniture that the player may own.</summary>
public sealed class SHomeDecorationFurniture(SHomeDecorationSystem aSystem, string aUid, int aSort) : IComparable<SHomeDecorationFurniture>
{
    private readonly int sort = aSort;

    public SHomeDecorationSystem System { get; } = aSystem;
    public string Uid { get; } = aUid;
    public SHomeDecorationFurnitureConfig? Config => SGameConfig.Inst.HomeDecorationConfig.Furnitures.TryGetValue(Uid, out var config) ? config : null;
    public bool Owned { get; internal set; }
    public int Price => Config?.Price ?? 0;

    /// <summary>Where it belongs.</summary>
    public SHomeDecorationRoomPosition? Position => Config is { } config ? System.FindPosition(config.RoomUid, config.PositionUid) : null;

    /// <summary>Pays for the piece, which then stands in its place.</summary>
    public bool Buy() => SCommandService.Inst.CmdHomeDecorationBuyFurniture(Uid);

    public int CompareTo(SHomeDecorationFurniture? aOther) => sort.CompareTo(aOther?.sort ?? int.MinValue);
}
