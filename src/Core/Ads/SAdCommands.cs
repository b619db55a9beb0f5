/*
 * Names the commands that report an ad's request, end and payment; without change or check, their
 * rows leave the player untouched.
 */
namespace tern.Game;

/// <summary>Reports of watched ads.</summary>
public static class SAdCommands
{
    public static readonly SCommandRow<PbAdReqRequest> Req = new(SCommand.CMD_AD_REQ) { HasHappened = true };

    public static readonly SCommandRow<PbAdDoneRequest> Done = new(SCommand.CMD_AD_DONE) { HasHappened = true };

    public static readonly SCommandRow<PbAdPaidRequest> Paid = new(SCommand.CMD_AD_PAID) { HasHappened = true };
}
