namespace tern.Game;

/// <summary>All offers, with what the player has taken of each. The server keeps them; nothing of them is in the save.</summary>
public sealed class SPurchaseMgr : SSingleton<SPurchaseMgr>, IPlayerFeature
{
    private readonly Dictionary<string, SPurchase> purchases = [];
    private string? version;

    /// <summary>By their uid, in the order of the configuration. Another one may come while somebody plays.</summary>
    public Dictionary<string, SPurchase> Purchases
    {
        get
        {
            if (version != SGameConfig.Inst.Version.V) Fill();
            return purchases;
        }
    }

    /// <summary>The first beginner bundle that the player can have.</summary>
    public SPurchase? BeginnerBundle => Purchases.Values.FirstOrDefault(offer => offer.Displayable && offer.Config.IsNewGift);

    /// <summary>Seconds until there are free coins again, 0 when they wait or when there are none.</summary>
    public int NextFreeCoinDuration
    {
        get
        {
            long now = STime.ServerNowAt();
            var next = Purchases.Values.FirstOrDefault(offer => offer.Config.Type == SPurchaseConfig.TYPE_DAILY && offer.NextDayAt > now);
            return next == null ? 0 : (int)(next.NextDayAt - now);
        }
    }

    /// <summary>Lists the offers of the configuration, before a login tells of the player's own.</summary>
    public Task Init()
    {
        logger.Debug("Init Begin");
        Fill();
        return Task.CompletedTask;
    }

    public SPurchase? GetPurchase(string aUid) => Purchases.GetValueOrDefault(aUid);

    /// <summary>The offer that sells a product of the store.</summary>
    public SPurchase? FindSku(string aSku) => aSku.Length == 0 ? null : Purchases.Values.FirstOrDefault(offer => offer.Config.Sku == aSku);

    public string[] GetSkus() => [.. Purchases.Values.Where(offer => offer.IsDollar).Select(offer => offer.Config.Sku)];

    /// <summary>What the player has taken of each offer.</summary>
    public PbPurchaseMgr PbData
    {
        get
        {
            var data = new PbPurchaseMgr();
            foreach (var (uid, offer) in Purchases) data.Purchases[uid] = offer.PbData;
            return data;
        }
    }

    public void Setup(PbGameData? aPbData) => Setup(aPbData?.PurchaseMgr);

    public void Setup(PbPurchaseListResponse? aPbData) => Setup(aPbData?.PurchaseMgr);

    public void Setup(PbPurchaseMgr? aPbData)
    {
        foreach (var record in aPbData?.Purchases.Values ?? Enumerable.Empty<PbPurchase>())
        {
            if (!Purchases.TryGetValue(record.Uid, out var offer)) Purchases[record.Uid] = offer = new SPurchase(record.Uid);
            offer.Setup(record);
        }
    }

    bool IPlayerFeature.IsOnline => true;

    string IPlayerFeature.Commands => "/api/tern/purchase/";

    void IPlayerFeature.Reset() => Dispose();

    bool IPlayerFeature.CorrectDates() => Purchases.Values.Count(static offer => offer.CorrectDates()) > 0;

    private void Fill()
    {
        version = SGameConfig.Inst.Version.V;
        foreach (var uid in SGameConfig.Inst.Purchases.Keys) purchases.TryAdd(uid, new SPurchase(uid));
    }
}
