namespace tern.Game;

/// <summary>The hunt for one item among the goods.</summary>
public static class SItemCollectEventCommands
{
    public static readonly SCommandRow<PbItemCollectEventTakeRequest> Take = new(SCommand.CMD_ITEMCOLLECT_EVENT_TAKE);

    public static readonly SCommandRow<PbItemCollectEventClaimRequest> Claim = new(SCommand.CMD_ITEMCOLLECT_EVENT_CLAIM);
}
