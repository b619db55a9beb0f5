/*
 * Ties the mission claim to SPassMissionEvent: the check takes the index and the power, the effect
 * the power and the salt.
 */
namespace tern.Game;

/// <summary>Missions that count won levels.</summary>
public static class SPassMissionEventCommands
{
    public static readonly SCommandRow<PbPassMissionEventClaimRequest> Claim = new(SCommand.CMD_PASSMISSION_EVENT_CLAIM,
        static (_, request) => SPassMissionEvent.Inst.OnClaimed(request.Power, request.RewardSalt),
        static (_, request) => SPassMissionEvent.Inst.CheckClaim(request.Index, request.Power));
}
