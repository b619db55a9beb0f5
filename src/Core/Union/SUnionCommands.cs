namespace tern.Game;

/// <summary>
/// Unions and the help among their members. The server puts the union as it stands into the player before it checks, so that
/// both sides decide by the same rules.
/// </summary>
public static class SUnionCommands
{
    /// <summary>How the paths of all commands here begin.</summary>
    internal const string Paths = "/api/tern/union/";

    /// <summary>The price is taken at once and comes back when the server refuses.</summary>
    public static readonly SCommandRow<PbUnionCreateRequest, PbUnionCreateResponse> Create = new(SCommand.CMD_UNION_CREATE,
        static (player, _) => player.ConsumeCoin(SServerConfig.Inst.UnionCreateExpendCoins),
        static (player, request) => player.Union != null ? ECode.InUnion
            : !SUnion.IsNameLength(request.Name) || !SIllegalWordDetection.Verify(request.Name) ? ECode.ConditionNotMet
            : player.Coins < SServerConfig.Inst.UnionCreateExpendCoins ? ECode.CoinNotEnough : ECode.Succ,
        static (player, _, reply) => Take(player, reply.Union))
    { Way = ECommandWay.Awaited, GivesBack = static (player, _) => player.AddCoin(SServerConfig.Inst.UnionCreateExpendCoins) };

    /// <summary>Refused, it tells that the leader has removed the player or closed the union.</summary>
    public static readonly SCommandRow<PbUnionLoadRequest, PbUnionLoadResponse> Load = new(SCommand.CMD_UNION_LOAD,
        aCheck: static (player, request) => IsIn(player, request.UnionId), aTakes: static (player, _, reply) => TakeOwn(player, reply.Union))
    {
        Way = ECommandWay.Awaited,
        GivesBack = static (player, request) =>
        {
            if (IsIn(player, request.UnionId) == ECode.Succ) player.LeaveUnion();
        },
    };

    public static readonly SCommandRow<PbUnionSetRequest, PbUnionSetResponse> Set = new(SCommand.CMD_UNION_SET,
        static (player, request) =>
        {
            player.Union!.SetBadge(request.Badge);
            player.Union.SetRequireLv(Math.Clamp(request.RequireLv, SUnion.LeastRequireLv, SUnion.MostRequireLv));
            player.ConsumeCoin(SServerConfig.Inst.UnionSetExpendCoins);
        },
        static (player, _) => player.Union == null ? ECode.NotInUnion : !Leads(player) ? ECode.InsufficientPermissions
            : player.Coins < SServerConfig.Inst.UnionSetExpendCoins ? ECode.CoinNotEnough : ECode.Succ,
        static (player, _, reply) => TakeOwn(player, reply.Union))
    { GivesBack = static (player, _) => player.AddCoin(SServerConfig.Inst.UnionSetExpendCoins) };

    /// <summary>Whether there is room, and who is let in, only the server knows.</summary>
    public static readonly SCommandRow<PbUnionJoinRequest, PbUnionJoinResponse> Join = new(SCommand.CMD_UNION_JOIN,
        aCheck: static (player, request) => player.Union is { } own && own.unionId != request.UnionId ? ECode.InUnion : ECode.Succ,
        aTakes: static (player, _, reply) => Take(player, reply.Union))
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbUnionDismissRequest> Dismiss = new(SCommand.CMD_UNION_DISMISS,
        static (player, _) => player.LeaveUnion(), static (player, request) => Leads(player, request.UnionId));

    public static readonly SCommandRow<PbUnionLeaveRequest> Leave = new(SCommand.CMD_UNION_LEAVE,
        static (player, _) => player.LeaveUnion(),
        static (player, request) => IsIn(player, request.UnionId) is var code && code != ECode.Succ ? code
            : Leads(player) && player.Union!.members.Count > 1 ? ECode.OwnerCannotLeave : ECode.Succ);

    public static readonly SCommandRow<PbUnionKickRequest> Kick = new(SCommand.CMD_UNION_KICK,
        static (player, request) => player.RemoveUnionMember(request.MemberKey),
        static (player, request) => Leads(player, request.UnionId) is var code && code != ECode.Succ ? code
            : request.MemberKey == player.AccountId ? ECode.CannotKickSelf : ECode.Succ);

    public static readonly SCommandRow<PbUnionAppealRequest> Appeal = new(SCommand.CMD_UNION_APPEAL,
        static (player, _) => player.Union!.RequestHelp(player.AccountId),
        static (player, request) => IsIn(player, request.UnionId) is var code && code != ECode.Succ ? code
            : player.NextHelpDuration > 0 ? ECode.InCd : ECode.Succ);

    public static readonly SCommandRow<PbUnionHelpRequest> Help = new(SCommand.CMD_UNION_HELP,
        static (player, request) => player.Union!.Help(player.AccountId, request.TargetAccountId),
        static (player, request) => IsIn(player, request.UnionId) is var code && code != ECode.Succ ? code
            : player.Union!.CheckHelp(player.AccountId, request.TargetAccountId));

    public static readonly SCommandRow<PbUnionListRequest, PbUnionListResponse> List = new(SCommand.CMD_UNION_LIST) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbUnionFindRequest, PbUnionFindResponse> Find = new(SCommand.CMD_UNION_FIND) { Way = ECommandWay.Direct, LongestText = SUnion.LongestName };

    private static ECode IsIn(SPlayer player, int union) => player.Union?.unionId == union ? ECode.Succ : ECode.NotInUnion;

    private static bool Leads(SPlayer player) => player.Union!.IsLeader(player.AccountId);

    private static ECode Leads(SPlayer player, int union) =>
        IsIn(player, union) is var code && code != ECode.Succ ? code : Leads(player) ? ECode.Succ : ECode.InsufficientPermissions;

    private static void Take(SPlayer player, PbUnion? union)
    {
        if (union != null) player.SetupUnion(union);
    }

    /// <summary>Meanwhile the player may have left.</summary>
    private static void TakeOwn(SPlayer player, PbUnion? union)
    {
        if (union != null && player.Union?.unionId == union.UnionId) player.SetupUnion(union);
    }
}
