namespace tern.Game;

// What ads and purchases earn, told to those who count it.
public sealed partial class SMainCtl
{
    /// <param name="aOffer">What was bought.</param>
    /// <param name="aTransactionId">Of the store.</param>
    /// <param name="aKind">Of the purchase; the service does not ask for it.</param>
    public static void OnPurchase(SPurchaseConfig aOffer, string aTransactionId, string aKind) => SPurchaseReports.OnPurchase(aOffer, aTransactionId);

    private static void SMaxOnAdRevenuePaid(AdInfo info, AdCode? code, double pushed)
    {
        SCommandService.Inst.CmdAdPaid(code?.guid ?? "", code?.adType ?? "", code?.adPlace ?? "", info.NetworkName, info.Revenue);
        var log = SLogService.CreateLog("adRevenuePaid").AddParameter("network", info.NetworkName).AddParameter("revenue", pushed)
            .AddParameter("adro", info.Revenue).AddParameter("unitId", info.AdUnitId).AddParameter("revenuePrecision", info.RevenuePrecision)
            .AddParameter("adInfo", info);
        if (code != null)
            log.AddParameter("guid", code.guid).AddParameter("suid", code.suid).AddParameter("adType", code.adType).AddParameter("adPlace", code.adPlace);
        log.Commit();
    }
}
