/*
 * Binds the activation request to SPaidGoods.Deliver, which runs SNoAdEvent.Activate unless the
 * order is already marked as delivered.
 */
namespace tern.Game;

/// <summary>The pack that ends unasked ads.</summary>
public static class SNoAdEventCommands
{
    public static readonly SCommandRow<PbNoAdEventActivateRequest, PbNoAdEventActivateResponse> Activate = new(SCommand.CMD_NO_AD_EVENT_ACTIVATE,
        static (_, request) => SPaidGoods.Deliver(request))
    { Way = ECommandWay.Awaited, WithReply = true, LongestText = SCommandRow.LongestProof };
}
