namespace tern.Game;

// Race, tower and cups.
public sealed partial class SCommandService
{
    public Task<CmdResponseMessage<PbLevelRaceEventJoinResponse>?> CmdLevelRaceEventJoin() => Ask(SLevelRaceEventCommands.Join, new());

    public Task<CmdResponseMessage<PbLevelRaceEventSettleResponse>?> CmdLevelRaceEventSettle(uint aSalt) =>
        Ask(SLevelRaceEventCommands.Settle, new() { RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbLevelTimeEventJoinResponse>?> CmdLevelTimeEventJoin() => Ask(SLevelTimeEventCommands.Join, new());

    public Task<CmdResponseMessage<PbLevelTimeEventClaimResponse>?> CmdLevelTimeEventClaim(int aNodeIndex, uint aSalt) =>
        Ask(SLevelTimeEventCommands.Claim, new() { NodeIndex = aNodeIndex, RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbLevelTimeEventSettleResponse>?> CmdLevelTimeEventSettle() => Ask(SLevelTimeEventCommands.Settle, new());

    public Task<CmdResponseMessage<PbWinStreakRankingEventSettleResponse>?> CmdWinStreakRankingEventSettle(uint aSalt) =>
        Ask(SWinStreakRankingEventCommands.Settle, new() { RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbStarRankingEventSettleResponse>?> CmdStarRankingEventSettle(uint aSalt) =>
        Ask(SStarRankingEventCommands.Settle, new() { RewardSalt = ToSigned(aSalt) });

    public Task<PbLevelRaceEventLoadResponse?> LoadLevelRaceEvent() => Load(SLevelRaceEventCommands.Load, new());

    public Task<PbLevelTimeEventLoadResponse?> LoadLevelTimeEvent() => Load(SLevelTimeEventCommands.Load, new());

    public Task<PbWinStreakRankingEventLoadResponse?> LoadWinStreakRankingEvent() => Load(SWinStreakRankingEventCommands.Load, new());

    public Task<PbWinStreakRankingLoadInstanceResponse?> LoadWinStreakRankingInstance() => Load(SWinStreakRankingEventCommands.LoadRanking, new());

    public Task<PbStarRankingEventLoadResponse?> LoadStarRankingEvent() => Load(SStarRankingEventCommands.Load, new());

    public Task<PbStarRankingLoadInstanceResponse?> LoadStarRankingInstance() => Load(SStarRankingEventCommands.LoadRanking, new());
}
