/*
 * Ties the chest claim to SStarTreasureChestEvent: the check takes the index and the power, the
 * effect the power and the salt.
 */
namespace tern.Game;

/// <summary>Chests for collected stars.</summary>
public static class SStarTreasureChestEventCommands
{
    public static readonly SCommandRow<PbStarTreasureChestEventClaimRequest> Claim = new(SCommand.CMD_STARTREASURECHEST_EVENT_CLAIM,
        static (_, request) => SStarTreasureChestEvent.Inst.OnClaimed(request.Power, request.RewardSalt),
        static (_, request) => SStarTreasureChestEvent.Inst.CheckClaim(request.Index, request.Power));
}
