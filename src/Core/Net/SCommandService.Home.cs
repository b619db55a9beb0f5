/*
 * Sends what the player does with the theme collection and the home's rooms. Changes go through
 * Queue, whose bool tells only that the command was stored, so the caller makes the local change
 * on true and the server judges later. The visit to another player is the exception: it is awaited
 * through Load, and its reply is turned into an object of the game.
 */
namespace tern.Game;

// The album and the rooms.
public sealed partial class SCommandService
{
    public bool CmdThemeCollectOpenBox(string aBoxUid, uint aSalt) =>
        Queue(SThemeCollectCommands.OpenBox, new() { BoxUid = aBoxUid, RewardSalt = Wire(aSalt) });

    public bool CmdThemeCollectClaimChild(int aThemeId, int aChildId, uint aSalt) =>
        Queue(SThemeCollectCommands.ClaimChild, new() { ThemeId = aThemeId, ChildId = aChildId, RewardSalt = Wire(aSalt) });

    /// <summary>
    /// Sends just the number of tickets, without a salt, unlike the two claims above.
    /// </summary>
    public bool CmdThemeCollectExchange(int aTickets) => Queue(SThemeCollectCommands.Exchange, new() { Tickets = aTickets });

    /// <summary>None when there is no such player, or no way to the server.</summary>
    public async Task<SThemeCollectVisitInfo?> CmdThemeCollectVisit(long aAccountId) =>
        await Load(SThemeCollectCommands.Visit, new() { TargetAccountId = aAccountId }) is { } reply ? SThemeCollectVisitInfo.Of(reply) : null;

    public bool CmdHomeDecorationUnlockRoom(string aRoomUid) => Queue(SHomeDecorationCommands.UnlockRoom, new() { RoomUid = aRoomUid });

    public bool CmdHomeDecorationEnterRoom(string aRoomUid) => Queue(SHomeDecorationCommands.EnterRoom, new() { RoomUid = aRoomUid });

    public bool CmdHomeDecorationCleanRoom(string aRoomUid) => Queue(SHomeDecorationCommands.CleanRoom, new() { RoomUid = aRoomUid });

    /// <summary>
    /// A position is sent together with its room, as it is when furniture is set.
    /// </summary>
    public bool CmdHomeDecorationEnterRoomPosition(string aRoomUid, string aPositionUid) =>
        Queue(SHomeDecorationCommands.EnterRoomPosition, new() { RoomUid = aRoomUid, PositionUid = aPositionUid });

    /// <summary>
    /// Names no room or position: putting the piece somewhere takes the separate command below.
    /// </summary>
    public bool CmdHomeDecorationBuyFurniture(string aFurnitureUid) =>
        Queue(SHomeDecorationCommands.BuyFurniture, new() { FurnitureUid = aFurnitureUid });

    public bool CmdHomeDecorationSetFurniture(string aRoomUid, string aPositionUid, string aFurnitureUid) =>
        Queue(SHomeDecorationCommands.SetFurniture, new() { RoomUid = aRoomUid, PositionUid = aPositionUid, FurnitureUid = aFurnitureUid });

    /// <summary>
    /// Its row is called ReceiveRoomReward, so a search for the name of this method won't find the
    /// rule behind it.
    /// </summary>
    public bool CmdHomeDecorationClaimRoomReward(string aRoomUid, uint aSalt) =>
        Queue(SHomeDecorationCommands.ReceiveRoomReward, new() { RoomUid = aRoomUid, RewardSalt = Wire(aSalt) });
}
