/*
 * Builds the requests for the race, the tower and both cups. Each method pairs a command row with
 * its request and hands them to Ask, Do or Load; for the race, callbacks in
 * SLevelRaceEventCommands check the event and store the reply.
 */
namespace tern.Game;

// Race, tower and cups.
public sealed partial class SCommandService
{
    /// <summary>
    /// SLevelRaceEvent.Join awaits this, then reads its own Instance, which the row's callback sets
    /// from the reply.
    /// </summary>
    public Task<CmdResponseMessage<PbLevelRaceEventJoinResponse>?> CmdLevelRaceEventJoin() => Ask(SLevelRaceEventCommands.Join, new());

    /// <summary>
    /// The request holds a signed salt, hence the conversion; the row passes that signed number to
    /// OnSettle.
    /// </summary>
    public bool CmdLevelRaceEventSettle(uint aSalt) =>
        Do(SLevelRaceEventCommands.Settle, new() { RewardSalt = ToSigned(aSalt) });

    public Task<CmdResponseMessage<PbLevelTimeEventJoinResponse>?> CmdLevelTimeEventJoin() => Ask(SLevelTimeEventCommands.Join, new(), Endless);

    /// <param name="aNodeIndex">Counted from 0.</param>
    /// <param name="aSalt">Of its rewards.</param>
    public bool CmdLevelTimeEventClaim(int aNodeIndex, uint aSalt) =>
        Do(SLevelTimeEventCommands.Claim, new() { NodeIndex = aNodeIndex, RewardSalt = ToSigned(aSalt) });

    /// <summary>
    /// Carries no salt: floor rewards are claimed one node at a time through
    /// CmdLevelTimeEventClaim.
    /// </summary>
    public bool CmdLevelTimeEventSettle() => Do(SLevelTimeEventCommands.Settle, new());

    public bool CmdWinStreakRankingEventSettle(uint aSalt) =>
        Do(SWinStreakRankingEventCommands.Settle, new() { RewardSalt = ToSigned(aSalt) });

    public bool CmdStarRankingEventSettle(uint aSalt) =>
        Do(SStarRankingEventCommands.Settle, new() { RewardSalt = ToSigned(aSalt) });

    /// <summary>
    /// The row's callback stores the reply in the race, so SLevelRaceEvent.Load needs nothing from
    /// the result.
    /// </summary>
    public Task<PbLevelRaceEventLoadResponse?> LoadLevelRaceEvent() => Load(SLevelRaceEventCommands.Load, new());

    public Task<PbLevelTimeEventLoadResponse?> LoadLevelTimeEvent() => Load(SLevelTimeEventCommands.Load, new());

    public Task<PbWinStreakRankingEventLoadResponse?> LoadWinStreakRankingEvent() => Load(SWinStreakRankingEventCommands.Load, new());

    public Task<PbWinStreakRankingLoadInstanceResponse?> LoadWinStreakRankingInstance() => Load(SWinStreakRankingEventCommands.LoadRanking, new());

    public Task<PbStarRankingEventLoadResponse?> LoadStarRankingEvent() => Load(SStarRankingEventCommands.Load, new());

    public Task<PbStarRankingLoadInstanceResponse?> LoadStarRankingInstance() => Load(SStarRankingEventCommands.LoadRanking, new());
}
