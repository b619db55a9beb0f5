/*
 * Turns calls from the rooms, places and furniture into commands: each method fills a request with
 * uids and passes it to Do with the matching row of SHomeDecorationCommands. The bool that comes
 * back is the answer of Do. Prices are not among the arguments, since the rows read them from the
 * configuration.
 */
namespace tern.Game;

// The rooms.
public sealed partial class SCommandService
{
    public bool CmdHomeDecorationUnlockRoom(string aRoomUid) => Do(SHomeDecorationCommands.UnlockRoom, new() { RoomUid = aRoomUid });

    public bool CmdHomeDecorationEnterRoom(string aRoomUid) => Do(SHomeDecorationCommands.EnterRoom, new() { RoomUid = aRoomUid });

    public bool CmdHomeDecorationCleanRoom(string aRoomUid) => Do(SHomeDecorationCommands.CleanRoom, new() { RoomUid = aRoomUid });

    public bool CmdHomeDecorationEnterRoomPosition(string aRoomUid, string aPositionUid) =>
        Do(SHomeDecorationCommands.EnterRoomPosition, new() { RoomUid = aRoomUid, PositionUid = aPositionUid });

    public bool CmdHomeDecorationBuyFurniture(string aFurnitureUid) =>
        Do(SHomeDecorationCommands.BuyFurniture, new() { FurnitureUid = aFurnitureUid });

    public bool CmdHomeDecorationSetFurniture(string aRoomUid, string aPositionUid, string aFurnitureUid) =>
        Do(SHomeDecorationCommands.SetFurniture, new() { RoomUid = aRoomUid, PositionUid = aPositionUid, FurnitureUid = aFurnitureUid });

    /// <summary>
    /// The request stores the salt in a signed field, so the unsigned value goes through ToSigned
    /// first.
    /// </summary>
    public bool CmdHomeDecorationClaimRoomReward(string aRoomUid, uint aSalt) =>
        Do(SHomeDecorationCommands.ReceiveRoomReward, new() { RoomUid = aRoomUid, RewardSalt = ToSigned(aSalt) });
}
