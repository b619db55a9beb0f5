/*
 * Ties the daily claim to SSignInEvent. The requested day is only checked; OnClaimed works out the
 * due day again itself.
 */
namespace tern.Game;

/// <summary>The gifts of each day.</summary>
public static class SSignInEventCommands
{
    public static readonly SCommandRow<PbSignInEventClaimRequest> Claim = new(SCommand.CMD_SIGNIN_EVENT_CLAIM,
        static (_, request) => SSignInEvent.Inst.OnClaimed(request.RewardSalt),
        static (_, request) => SSignInEvent.Inst.CheckClaim(request.Day));
}
