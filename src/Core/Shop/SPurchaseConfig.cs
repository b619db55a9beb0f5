namespace tern.Game;

/// <summary>One offer of the shop.</summary>
public sealed class SPurchaseConfig : IConfigRecord<PbPurchaseConfig>
{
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

    public void Setup(PbPurchaseConfig aPbData)
    {
        (Uid, Type, Sort, Sku, Price, Icon) = (aPbData.Uid, aPbData.Type, aPbData.Sort, aPbData.Sku, aPbData.Price, aPbData.Icon);
        (AndroidMinVer, IosMinVer) = (aPbData.AndroidMinVer, aPbData.IosMinVer);
        (Limit, AdLimit, AdInterval) = (aPbData.Limit, aPbData.AdLimit, aPbData.AdInterval);
        (Trend, Status, Rewards) = (aPbData.Trend, aPbData.Status, SReward.Parse(aPbData.Rewards));
    }

    /// <summary>The price that the product's name ends in: "….4.99" gives "$4.99".</summary>
    public string SkuPriceString() => Sku.Split('.') is [.., var dollars, var cents] ? $"${dollars}.{cents}" : "";
}
