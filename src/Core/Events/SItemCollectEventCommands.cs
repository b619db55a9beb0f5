/*
 * Binds the two commands of the item hunt to SItemCollectEvent, which holds both the effect and
 * the check of each.
 */
namespace tern.Game;

/// <summary>The hunt for one item among the goods.</summary>
public static class SItemCollectEventCommands
{
    public static readonly SCommandRow<PbItemCollectEventTakeRequest> Take = new(SCommand.CMD_ITEMCOLLECT_EVENT_TAKE,
        static (_, _) => SItemCollectEvent.Inst.OnTaken(),
        static (_, request) => SItemCollectEvent.Inst.CheckTake(request.ItemUid));

    /// <summary>
    /// The item uid is used only by the check; the effect works from the mission index and the
    /// reward salt.
    /// </summary>
    public static readonly SCommandRow<PbItemCollectEventClaimRequest> Claim = new(SCommand.CMD_ITEMCOLLECT_EVENT_CLAIM,
        static (_, request) => SItemCollectEvent.Inst.OnClaimed(request.MissionIndex, request.RewardSalt),
        static (_, request) => SItemCollectEvent.Inst.CheckClaim(request.ItemUid, request.MissionIndex));
}
