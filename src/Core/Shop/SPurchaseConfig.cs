namespace tern.Game;

/// <summary>One offer of the shop.</summary>
public sealed class SPurchaseConfig : IConfigRecord<PbPurchaseConfig>
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SPurchaseConfig));
    private static readonly Version AppVersion = Version.Parse(SAppFacts.Version);

    private string _price = "";

    public const string TYPE_PACK = "pack";
    public const string TYPE_GENERAL = "general";
    public const string TYPE_DAILY = "daily";

    public const int STATUS_OFF = 0;
    public const int STATUS_ON = 1;

    /// <summary>Shown without regard to its time window.</summary>
    public const int STATUS_REVIEW = 2;

    public string Uid { get; private set; } = "";
    public string Type { get; private set; } = "";
    public int Sort { get; private set; }

    /// <summary>Product of the store, empty for what costs no money.</summary>
    public string Sku { get; private set; } = "";

    /// <summary>US cents.</summary>
    public int Price { get; private set; }
    public string AndroidMinVer { get; private set; } = "";
    public string IosMinVer { get; private set; } = "";

    /// <summary>Purchases for each player; below 1 without limit.</summary>
    public int Limit { get; private set; }

    /// <summary>Daily offer: how often an ad gives it again, and the seconds between.</summary>
    public int AdLimit { get; private set; }
    public int AdInterval { get; private set; }
    public List<SReward> Rewards { get; private set; } = [];

    /// <summary>Shown only within a time window of the player's own.</summary>
    public bool Trend { get; private set; }
    public int Status { get; private set; }
    public string Icon { get; private set; } = "";

    public float DollarPrice => Price / 100f;
    public bool IsDollar => Sku.Length > 0;
    public bool IsPack => Type == TYPE_PACK;
    public bool IsGeneral => Type == TYPE_GENERAL;

    /// <summary>The beginner bundle.</summary>
    public bool IsNewGift => IsPack && Uid.StartsWith('n');

    /// <summary>This build is new enough for the offer.</summary>
    public bool IsVersionUsable { get; private set; } = true;

    /// <summary>As the store tells it to this player; until then as the product's name has it.</summary>
    public string PriceString
    {
        get
        {
            if (Sku.Length == 0 || _price.Length > 0) return _price;
            if (SIapMgr.Inst.GetPriceMeta(Sku) is not { } product) return SkuPriceString();
            return _price = product.LocalizedPrice;
        }
    }

    /// <summary>The message that filled it, for those who are told of the offer.</summary>
    public PbPurchaseConfig PbData { get; private set; } = new();

    public void Setup(PbPurchaseConfig aPbData)
    {
        PbData = aPbData;
        (Uid, Type, Sort, Sku, Price, Icon) = (aPbData.Uid, aPbData.Type, aPbData.Sort, aPbData.Sku, aPbData.Price, aPbData.Icon);
        (AndroidMinVer, IosMinVer) = (aPbData.AndroidMinVer, aPbData.IosMinVer);
        (Limit, AdLimit, AdInterval) = (aPbData.Limit, aPbData.AdLimit, aPbData.AdInterval);
        (Trend, Status, Rewards) = (aPbData.Trend, aPbData.Status, SReward.Parse(aPbData.Rewards));
        IsVersionUsable = AndroidMinVer.Length == 0 || IsReached(AndroidMinVer);
    }

    public string SkuPriceString() => SkuPriceString(Sku);

    /// <summary>The price that a product's name ends in: "….4.99" gives "$4.99".</summary>
    public static string SkuPriceString(string aSku) => aSku.Split('.') is [.., var dollars, var cents] ? $"${dollars}.{cents}" : "";

    /// <summary>The price of a product that an offer of the catalogue sells.</summary>
    public static string PriceOf(string aSku) => SGameConfig.Inst.FindPurchaseWithSku(aSku)?.PriceString ?? SkuPriceString(aSku);

    private bool IsReached(string version)
    {
        if (Version.TryParse(version, out var needed)) return AppVersion >= needed;
        logger.WarnFormat("Offer {0} asks for version \"{1}\", which is none. It is shown.", Uid, version);
        return true;
    }
}
