namespace tern.Game;

/// <summary>Unions and the help among their members.</summary>
public static class SUnionCommands
{
    public static readonly SCommandRow<PbUnionCreateRequest, PbUnionCreateResponse> Create = new(SCommand.CMD_UNION_CREATE) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbUnionLoadRequest, PbUnionLoadResponse> Load = new(SCommand.CMD_UNION_LOAD) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbUnionSetRequest, PbUnionSetResponse> Set = new(SCommand.CMD_UNION_SET);

    public static readonly SCommandRow<PbUnionJoinRequest, PbUnionJoinResponse> Join = new(SCommand.CMD_UNION_JOIN) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbUnionDismissRequest> Dismiss = new(SCommand.CMD_UNION_DISMISS);

    public static readonly SCommandRow<PbUnionLeaveRequest> Leave = new(SCommand.CMD_UNION_LEAVE);

    public static readonly SCommandRow<PbUnionKickRequest> Kick = new(SCommand.CMD_UNION_KICK);

    public static readonly SCommandRow<PbUnionAppealRequest> Appeal = new(SCommand.CMD_UNION_APPEAL);

    public static readonly SCommandRow<PbUnionHelpRequest> Help = new(SCommand.CMD_UNION_HELP);

    public static readonly SCommandRow<PbUnionListRequest, PbUnionListResponse> List = new(SCommand.CMD_UNION_LIST) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbUnionFindRequest, PbUnionFindResponse> Find = new(SCommand.CMD_UNION_FIND) { Way = ECommandWay.Direct };
}
