namespace tern.Game;

// Unions.
public sealed partial class SCommandService
{
    public Task<CmdResponseMessage<PbUnionCreateResponse>?> CmdUnionCreate(string aName, int aBadge, int aRequireLv) =>
        Ask(SUnionCommands.Create, new() { Name = aName, Badge = aBadge, RequireLv = aRequireLv });

    public Task<CmdResponseMessage<PbUnionJoinResponse>?> CmdUnionJoin(int aUnionId) => Ask(SUnionCommands.Join, new() { UnionId = aUnionId });

    public bool CmdUnionLoad(int aUnionId) => Do(SUnionCommands.Load, new() { UnionId = aUnionId });

    public Task<CmdResponseMessage<PbUnionSetResponse>?> CmdUnionSet(string aName, int aBadge, int aRequireLv) =>
        Ask(SUnionCommands.Set, new() { Name = aName, Badge = aBadge, RequireLv = aRequireLv });

    public bool CmdUnionDismiss(int aUnionId) => Do(SUnionCommands.Dismiss, new() { UnionId = aUnionId });

    public bool CmdUnionLeave(int aUnionId) => Do(SUnionCommands.Leave, new() { UnionId = aUnionId });

    public bool CmdUnionKick(int aUnionId, long aMemberAccountId) =>
        Do(SUnionCommands.Kick, new() { UnionId = aUnionId, MemberKey = aMemberAccountId });

    public bool CmdUnionAppeal(int aUnionId) => Do(SUnionCommands.Appeal, new() { UnionId = aUnionId });

    /// <param name="aUnionId">The union.</param>
    /// <param name="aTargetAccountId">It travels in half as many bits: one that doesn't fit fails instead of helping somebody else.</param>
    public bool CmdUnionHelp(int aUnionId, long aTargetAccountId) =>
        Do(SUnionCommands.Help, new() { UnionId = aUnionId, TargetAccountId = checked((int)aTargetAccountId) });

    public Task<PbUnionListResponse?> CmdUnionList() => Load(SUnionCommands.List, new());

    public Task<PbUnionFindResponse?> CmdUnionFind(string aKeywords) => Load(SUnionCommands.Find, new() { Keywords = aKeywords });
}
