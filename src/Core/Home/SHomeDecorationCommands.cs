/*
 * Holds the rules of the house: each row pairs an effect on the rooms, places, furniture and
 * points with a check that returns an ECode. The effects use the null-forgiving operator on their
 * lookups, so they must run only after their check has given Succ. Objects are found by uid
 * through SHomeDecorationSystem.
 */
namespace tern.Game;

/// <summary>The rooms and their furniture.</summary>
public static class SHomeDecorationCommands
{
    /// <summary>
    /// Unlockable needs the player's conditions met and the previous room complete. An unknown uid
    /// fails the pattern and gets the same code.
    /// </summary>
    public static readonly SCommandRow<PbHomeDecorationUnlockRoomRequest> UnlockRoom = new(SCommand.CMD_HOME_DECORATION_UNLOCKROOM,
        static (_, request) => Room(request.RoomUid)!.Unlocked = true,
        static (_, request) => Room(request.RoomUid) is { Unlockable: true } ? ECode.Succ : ECode.RoomNotUnlockable);

    public static readonly SCommandRow<PbHomeDecorationEnterRoomRequest> EnterRoom = new(SCommand.CMD_HOME_DECORATION_ENTERROOM,
        static (_, request) => Room(request.RoomUid)!.Entered = true, static (_, request) => IsOpen(request.RoomUid));

    /// <summary>
    /// The check goes from closed to already cleaned to too few points, so a room is paid for once.
    /// With a price of 50, 49 points are refused and 50 are enough.
    /// </summary>
    public static readonly SCommandRow<PbHomeDecorationCleanRoomRequest> CleanRoom = new(SCommand.CMD_HOME_DECORATION_CLEANROOM,
        static (player, request) =>
        {
            var room = Room(request.RoomUid)!;
            room.Cleaned = true;
            player.ConsumeFurniturePoint(room.CleanPrice);
        },
        static (player, request) => IsOpen(request.RoomUid) is not ECode.Succ and var closed ? closed
            : Room(request.RoomUid)!.Cleaned ? ECode.RoomCleaned
            : player.FurniturePoints < Room(request.RoomUid)!.CleanPrice ? ECode.FurniturePointNotEnough : ECode.Succ);

    /// <summary>
    /// Looking at a place needs a clean room only; buying for it also needs the place before it to
    /// be furnished.
    /// </summary>
    public static readonly SCommandRow<PbHomeDecorationEnterRoomPositionRequest> EnterRoomPosition = new(SCommand.CMD_HOME_DECORATION_ENTERROOMPOSITION,
        static (_, request) => System.FindPosition(request.RoomUid, request.PositionUid)!.Entered = true,
        static (_, request) => System.FindPosition(request.RoomUid, request.PositionUid) is { Room.Cleaned: true } ? ECode.Succ : ECode.RoomNotClean);

    /// <summary>The price is not sent: both sides read it in the configuration.</summary>
    public static readonly SCommandRow<PbHomeDecorationBuyFurnitureRequest> BuyFurniture = new(SCommand.CMD_HOME_DECORATION_BUYFURNITURE,
        static (player, request) =>
        {
            // The check has matched Position.IsOpen, so neither the piece nor its Position is null
            // here.
            var piece = System.FindFurniture(request.FurnitureUid)!;
            piece.Owned = true;
            player.ConsumeFurniturePoint(piece.Price);
            // The new piece takes the place of whatever stood there. The former one stays owned,
            // and SetFurniture can bring it back.
            piece.Position!.FurnitureUid = piece.Uid;
        },
        static (player, request) => System.FindFurniture(request.FurnitureUid) is not { Position.IsOpen: true } piece ? ECode.RoomNotClean
            : piece.Owned ? ECode.FurnitureOwned
            : player.FurniturePoints < piece.Price ? ECode.FurniturePointNotEnough : ECode.Succ);

    /// <summary>
    /// An owned piece fits only the place its configuration names. The position must be non-null
    /// first, or two failed lookups would compare as equal.
    /// </summary>
    public static readonly SCommandRow<PbHomeDecorationSetFurnitureRequest> SetFurniture = new(SCommand.CMD_HOME_DECORATION_SETFURNITURE,
        static (_, request) => System.FindPosition(request.RoomUid, request.PositionUid)!.FurnitureUid = request.FurnitureUid,
        static (_, request) => System.FindFurniture(request.FurnitureUid) is { Owned: true, Position: { } position }
            && position == System.FindPosition(request.RoomUid, request.PositionUid) ? ECode.Succ : ECode.FurnitureNotOwned);

    /// <summary>
    /// Completed implies a valid configuration, which is why the effect may read room.Config
    /// without a null test.
    /// </summary>
    public static readonly SCommandRow<PbHomeDecorationChaimRoomRewardRequest> ReceiveRoomReward = new(SCommand.CMD_HOME_DECORATION_RECEIVEROOMREWARD,
        static (player, request) =>
        {
            var room = Room(request.RoomUid)!;
            room.Received = true;
            // The package is created once and kept by the room, so it is filled from the present
            // configuration before the salt unpacks it.
            room.RewardPackage.Fill(room.Config!.Rewards);
            room.RewardPackage.Unpack(request.RewardSalt);
            player.ClaimRewards(room.RewardPackage.TotalRewards);
        },
        static (_, request) => Room(request.RoomUid) is not { Completed: true } room ? ECode.RoomNotComplete : room.Received ? ECode.Received : ECode.Succ);

    private static SHomeDecorationSystem System => SHomeDecorationSystem.Inst;

    private static SHomeDecorationRoom? Room(string uid) => System.FindRoom(uid);

    /// <summary>
    /// A locked room and an unknown uid give the same code.
    /// </summary>
    private static ECode IsOpen(string uid) => Room(uid) is { Unlocked: true } ? ECode.Succ : ECode.RoomNotUnlock;
}
