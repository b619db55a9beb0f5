namespace tern.Game;

// Unions and the rankings of a season.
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

    public Task<PbPlayerStarRankingTopResponse?> LoadRankingPlayerTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.PlayerTop, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbPlayerStarRankingTopResponse?> LoadRankingPrevPlayerTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.PlayerPrev, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbPlayerStarRankingHistoryResponse?> LoadRankingPlayerHistory(int aSkip, int aLimit) =>
        Load(SRankingCommands.PlayerHistory, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbUnionStarRankingTopResponse?> LoadRankingUnionTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.UnionTop, new() { Skip = aSkip, Limit = aLimit });

    public Task<PbUnionStarRankingTopResponse?> LoadRankingPrevUnionTop(int aSkip, int aLimit) =>
        Load(SRankingCommands.UnionPrev, new() { Skip = aSkip, Limit = aLimit });
}
