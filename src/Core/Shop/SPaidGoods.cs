using static tern.Game.SPaidOrders;

namespace tern.Game;

/// <summary>
/// What each kind of order delivers. Game and server make the same change from the same request; an order that has been
/// delivered changes nothing any more.
/// </summary>
internal static class SPaidGoods
{
    public static void Deliver(PbPurchaseVerifyRequest order)
    {
        if (SPurchaseMgr.Inst.GetPurchase(order.PurchaseUid) is not { } offer) return;
        Deliver(KeyOf(order.OrderUid, order.Payload), offer.Config, () => offer.Buy((uint)order.RewardSalt));
    }

    // Also while one runs: no order is opened then, so it is this very one, of which the server has told before its goods came.
    public static void Deliver(PbNoAdEventActivateRequest order) =>
        Deliver(KeyOf(order.OrderUid, order.Payload), PriceOf(SNoAdEvent.Inst.Config.Sku), () => SNoAdEvent.Inst.Activate((uint)order.RewardSalt));

    public static void Deliver(PbVipPassEventActivateRequest order) =>
        Deliver(KeyOf(order.OrderUid, order.Payload), PriceOf(SVipPassEvent.Inst.Config.Sku), () => SVipPassEvent.Inst.Activate((uint)order.RewardSalt));

    /// <summary>The buffs last as long as the pass.</summary>
    public static void Deliver(PbPassEventPremiumRequest order)
    {
        var pass = IPremiumPass.Current;
        Deliver(KeyOf(order.OrderUid, order.Payload), PriceOf(pass?.PremiumSku ?? SGameConfig.Inst.PassEventConfig.PremiumSku), () =>
        {
            if (pass == null) return;
            pass.EnablePremium();
            var left = (int)(pass.PassEndAt - STime.ServerNowAt());
            SPlayer.Inst.ActivateBuff(EBuffId.LifeMax8, left);
            SPlayer.Inst.ActivateBuff(EBuffId.ColorName, left);
        });
    }

    private static SPurchaseConfig? PriceOf(string sku) => SGameConfig.Inst.FindPurchaseWithSku(sku);

    private static void Deliver(string order, SPurchaseConfig? sold, Action goods) => SPaidOrders.Inst.Deliver(order, () =>
    {
        goods();
        if (sold is { IsDollar: true }) SPlayer.Inst.AddPaymentAmount(sold.Price);
    });
}
