namespace tern.Game;

/// <summary>Who is told of a purchase. Testers pay like everybody, but partners don't hear of them.</summary>
public static class SPurchaseReports
{
    /// <summary>The attribution service knows purchases by it.</summary>
    private const string PurchaseToken = "tpaids";

    private const string Currency = "USD";

    /// <summary>The player is about to pay.</summary>
    internal static void Checkout(PaidOrder order)
    {
        if (STester.Inst.IsTester) return;
        var (price, paid) = (order.Offer!.DollarPrice, SPlayer.Inst.PaymentAmount / 100f);
        SFacebook.Inst.LogEvent("fb_mobile_initiated_checkout", price,
        [
            ("fb_content_type", order.Kind.ContentType), ("fb_content_id", order.Sku), ("fb_num_items", 1), ("fb_payment_info_available", true),
            ("fb_currency", Currency), ("sum", paid),
        ]);
        SFirebase.Inst.LogEvent("begin_checkout", ("currency", Currency), ("items", 1L), ("value", (double)price), ("sum", (double)paid));
    }

    /// <summary>The store has taken the money.</summary>
    internal static void Paid(SPurchaseConfig aOffer, string aTransactionId, string aKind)
    {
        if (!STester.Inst.IsTester) OnPurchase(aOffer, aTransactionId);
    }

    public static void OnPurchase(SPurchaseConfig aOffer, string aTransactionId) =>
        SAdjust.Inst.TrackAdEvent(new AttributionEvent(PurchaseToken, aOffer.DollarPrice, Currency, aTransactionId));

    internal static void Log(string aEvent, bool aSuccess, IEnumerable<(string Key, object Value)> aFacts)
    {
        var log = SLogService.CreateLog(aEvent + (aSuccess ? "Success" : "Failed"));
        foreach (var (key, value) in aFacts) log.AddParameter(key, value);
        log.Commit();
    }
}
