/*
 * Builds the rooms, places and furniture of the house from the configuration and lays the player's
 * saved state over them. onInit creates the objects, Setup then fills them, and PbSave merges
 * their state back into the stored message. Commands reach the objects through the Find methods,
 * which return null for an unknown uid. Rooms and SortRooms hold the same objects, once by uid and
 * once in order.
 */
namespace tern.Game;

/// <summary>
/// The player's house: rooms that open one after another, are cleaned and then furnished place by place for furniture points.
/// </summary>
public sealed class SHomeDecorationSystem : SSingletonModel<SHomeDecorationSystem>, IPlayerFeature
{
    // What a save holds and the present configuration lacks was paid for: it comes back with its room.
    private PbHomeDecorationSystem kept = new();

    public SDictionary<string, SHomeDecorationRoom> Rooms { get; } = new();

    /// <summary>The first of the chain first.</summary>
    public SSortPool<SHomeDecorationRoom> SortRooms { get; } = [];

    public SDictionary<string, SHomeDecorationFurniture> Furnitures { get; } = new();

    /// <summary>
    /// Needs both the server switch and at least one configured room.
    /// </summary>
    public bool Opened => SServerConfig.Inst.EnableHomeDecorationSystem && SGameConfig.Inst.HomeDecorationConfig.Rooms.Count > 0;

    public List<SCondition> Conditions => SServerConfig.Inst.HomeDecorationSystemConditions;

    public bool Unlocked => Opened && SPlayer.Inst.CheckConditions(Conditions);

    /// <summary>A room is finished, and its reward waits.</summary>
    public bool HasReward => Unlocked && SortRooms.Exists(static room => room is { Completed: true, Received: false });

    public PbHomeDecorationSystem PbSave
    {
        get
        {
            // Work goes on in a copy, so building a save leaves kept untouched.
            var save = kept.Clone();
            // Writing into the known entry keeps its places that the configuration lacks; a fresh
            // entry would drop them. A room new to the save gets an empty one.
            foreach (var (uid, room) in Rooms) room.Save(save.Rooms.TryGetValue(uid, out var known) ? known : save.Rooms[uid] = new PbHomeDecorationRoom());
            // Configured pieces overwrite their entries, while stored pieces without a
            // configuration remain from the copy.
            foreach (var (uid, piece) in Furnitures) save.Furnitures[uid] = new PbHomeDecorationFurniture { Owned = piece.Owned };
            return save;
        }
    }

    string IPlayerFeature.Commands => "/api/tern/homeDecoration/";

    public bool IsActivate() => Unlocked;

    public SHomeDecorationRoom? FindRoom(string aUid) => Rooms.TryGetValue(aUid, out var room) ? room : null;

    public SHomeDecorationRoomPosition? FindPosition(string aRoomUid, string aUid) =>
        FindRoom(aRoomUid) is { } room && room.Positions.TryGetValue(aUid, out var position) ? position : null;

    public SHomeDecorationFurniture? FindFurniture(string aUid) => Furnitures.TryGetValue(aUid, out var piece) ? piece : null;

    /// <summary>
    /// Fills objects that onInit has already made and creates none. Null leaves the whole state as
    /// it is.
    /// </summary>
    public void Setup(PbHomeDecorationSystem? aPbData)
    {
        if (aPbData is null) return;
        kept = aPbData.Clone();
        // A stored room without a configured one is skipped here and lives on in kept alone.
        foreach (var (uid, room) in aPbData.Rooms) FindRoom(uid)?.Setup(room);
        // This runs over the configured pieces instead, so one that the save doesn't name becomes
        // not owned.
        foreach (var (uid, piece) in Furnitures) piece.Owned = aPbData.Furnitures.TryGetValue(uid, out var stored) && stored.Owned;
    }

    void IPlayerFeature.Setup(PbGameData aPbData) => Setup(aPbData.HomeDecorationSystem);

    void IPlayerFeature.Save(PbSave aSave) => aSave.HomeDecorationSystem = PbSave;

    void IPlayerFeature.Load(PbSave aSave) => Setup(aSave.HomeDecorationSystem);

    void IPlayerFeature.Reset() => Dispose();

    protected override void onInit()
    {
        var config = SGameConfig.Inst.HomeDecorationConfig;
        // Rooms come first, because the furniture below looks up its places in them.
        foreach (var (uid, room) in config.Rooms)
        {
            var made = new SHomeDecorationRoom(this, uid, room);
            Rooms[uid] = made;
            SortRooms.Add(made);
        }
        foreach (var (uid, furniture) in config.Furnitures)
        {
            var piece = new SHomeDecorationFurniture(this, uid, furniture.Sort);
            Furnitures[uid] = piece;
            // A piece whose room or place isn't found, such as one in a Dummy room, is still
            // listed in Furnitures but joins no place.
            FindPosition(furniture.RoomUid, furniture.PositionUid)?.Add(piece);
        }
    }
}
