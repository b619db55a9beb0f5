namespace tern.Game;

/// <summary>The rooms and their furniture.</summary>
public static class SHomeDecorationCommands
{
    public static readonly SCommandRow<PbHomeDecorationUnlockRoomRequest> UnlockRoom = new(SCommand.CMD_HOME_DECORATION_UNLOCKROOM);

    public static readonly SCommandRow<PbHomeDecorationEnterRoomRequest> EnterRoom = new(SCommand.CMD_HOME_DECORATION_ENTERROOM);

    public static readonly SCommandRow<PbHomeDecorationCleanRoomRequest> CleanRoom = new(SCommand.CMD_HOME_DECORATION_CLEANROOM);

    public static readonly SCommandRow<PbHomeDecorationEnterRoomPositionRequest> EnterRoomPosition = new(SCommand.CMD_HOME_DECORATION_ENTERROOMPOSITION);

    public static readonly SCommandRow<PbHomeDecorationBuyFurnitureRequest> BuyFurniture = new(SCommand.CMD_HOME_DECORATION_BUYFURNITURE);

    public static readonly SCommandRow<PbHomeDecorationSetFurnitureRequest> SetFurniture = new(SCommand.CMD_HOME_DECORATION_SETFURNITURE);

    public static readonly SCommandRow<PbHomeDecorationChaimRoomRewardRequest> ReceiveRoomReward = new(SCommand.CMD_HOME_DECORATION_RECEIVEROOMREWARD);
}
