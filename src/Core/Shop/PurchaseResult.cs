namespace tern.Game;

/// <summary>How a purchase at the store went.</summary>
public enum EPurchaseCode
{
    /// <summary>No product was named.</summary>
    Unknow = 0,
    Sucessed = 1,

    /// <summary>Refused by the store or given up by the player.</summary>
    Failed = 2,

    /// <summary>To be paid later.</summary>
    Deferred = 3,
    NotInitialized = 4,

    /// <summary>Not for sale, or an earlier purchase of it is not settled.</summary>
    Locked = 5,
    TimeOut = 6,
    SkuNotInitialized = 7,
}

/// <summary>The order of one purchase, as its file keeps it: names and order of the fields are those of the file.</summary>
public sealed class PurchaseInfo
{
    public string sku = "";
    public long userId;
    public string serverUid = "";

    /// <summary>What kind of thing is bought.</summary>
    public string payType = "";

    /// <summary>Which one of its kind.</summary>
    public string payUid = "";

    /// <summary>The order at the game server.</summary>
    public string sOrderUid = "";

    /// <summary>The account that pays, for the store.</summary>
    public string Owner() => OwnerOf(serverUid, userId);

    public static string OwnerOf(string aServerUid, long aAccountId) => $"{aServerUid}/{aAccountId}";

    /// <summary>Where an owner plays.</summary>
    public static string ServerOf(string aOwner) => aOwner.Split('/')[0];
}

public sealed class PurchaseResult
{
    public int code;
    public string receipt = "";
    public string transactionID = "";
    public string sku = "";

    /// <summary>The order, for what is paid or will be.</summary>
    public PurchaseInfo? info;

    /// <summary>What the store itself says of it, with owner and order where it kept them.</summary>
    public StorePurchase? purchase;

    public EPurchaseCode Code => (EPurchaseCode)code;
}
