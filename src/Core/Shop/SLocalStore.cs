using System.Security.Cryptography;

namespace tern.Game;

public enum EStoreAnswer
{
    Cancelled,
    Paid,
    PaidLater,
    Refused,
}

/// <summary>
/// The store that comes with the game: it sells like any other, but no money moves. It keeps purchases by itself, outside of
/// the player's save, tells of those that are not confirmed at each start, and seals receipts for the game server.
/// </summary>
public sealed class SLocalStore : IStore
{
    private const string FileName = "store.json";
    private const int PayLaterSeconds = 60;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SLocalStore));

    private readonly HashSet<string> skus = [];
    private IStoreListener? listener;
    private List<Held>? purchases;

    /// <summary>Shows the product to the player and waits for the answer.</summary>
    public required Func<StoreProduct, Task<EStoreAnswer>> Ask { get; init; }

    /// <summary>Seals the receipts of an owner: the server where they ordered holds the same, wherever the game plays by now.</summary>
    public Func<string, string> Secret { get; init; } = static owner => SServer.SecretOf(PurchaseInfo.ServerOf(owner));

    private List<Held> Purchases => purchases ??= SGlobalStorage.Inst.LoadJson<List<Held>>(FileName) ?? [];

    public void Init(IReadOnlyList<string> aSkus, IStoreListener aListener)
    {
        skus.UnionWith(aSkus);
        listener = aListener;
        Open(aListener).Forget();
    }

    public void Offer(IReadOnlyList<string> aSkus) => skus.UnionWith(aSkus);

    public void Close() => listener = null;

    public StoreProduct? Find(string aSku, string aOwner) => skus.Contains(aSku)
        ? new StoreProduct(aSku, SPurchaseConfig.SkuPriceString(aSku), !Purchases.Exists(held => held.Sku == aSku && held.Owner == aOwner)) : null;

    public void Buy(string aSku, string aOwner, string aOrderUid) =>
        Sell(Find(aSku, aOwner)!, new Held { Sku = aSku, Owner = aOwner, OrderUid = aOrderUid }).Forget();

    public void Confirm(string aSku, string aOwner)
    {
        if (Purchases.RemoveAll(held => held.Sku == aSku && held.Owner == aOwner && held.IsPaid) > 0) Save();
    }

    /// <summary>A service answers when it has its thoughts together, not within the call.</summary>
    private async Task Open(IStoreListener to)
    {
        await SHost.Current.Loop.DelayFrame(2);
        if (to != listener) return;
        to.OnInitialized();
        foreach (var held in Purchases.ToArray())
        {
            if (!held.IsPaid)
            {
                Wait(held).Forget();
                continue;
            }
            // The secret may have changed since.
            held.Receipt = SReceipt.SealAgain(held.Receipt, Secret(held.Owner));
            to.OnPaid(held.Purchase);
        }
    }

    private async Task Sell(StoreProduct product, Held held)
    {
        var answer = EStoreAnswer.Refused;
        try
        {
            answer = await Ask(product);
        }
        catch (Exception e)
        {
            logger.Error("The purchase could not be shown.", e);
        }
        if (answer is EStoreAnswer.Cancelled or EStoreAnswer.Refused)
        {
            listener?.OnFailed(held.Purchase, answer == EStoreAnswer.Cancelled ? "UserCancelled" : "PaymentDeclined", "");
            return;
        }
        Purchases.Add(held);
        if (answer == EStoreAnswer.Paid)
        {
            Pay(held);
            return;
        }
        held.DueAt = STime.NowAt() + PayLaterSeconds;
        Save();
        listener?.OnDeferred(held.Purchase);
        Wait(held).Forget();
    }

    private async Task Wait(Held held)
    {
        await SHost.Current.Loop.Delay(Math.Clamp(held.DueAt - STime.NowAt(), 0, PayLaterSeconds));
        if (!held.IsPaid && Purchases.Contains(held)) Pay(held);
    }

    private void Pay(Held held)
    {
        // Between two runs no server is chosen that would know the seal: the next run begins with what is due.
        if (listener is not { } told) return;
        held.TransactionId = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(12));
        held.Receipt = new SReceipt(held.Sku, held.OrderUid, held.TransactionId, STime.NowAt()).Seal(Secret(held.Owner));
        Save();
        told.OnPaid(held.Purchase);
    }

    private void Save() => SGlobalStorage.Inst.SaveJson(FileName, Purchases);

    /// <summary>A purchase that the game has not confirmed.</summary>
    private sealed class Held
    {
        public string Sku = "";
        public string Owner = "";
        public string OrderUid = "";
        public string TransactionId = "";
        public string Receipt = "";

        /// <summary>When the player pays, for what is paid later.</summary>
        public long DueAt;

        [System.Text.Json.Serialization.JsonIgnore]
        public bool IsPaid => Receipt.Length > 0;

        [System.Text.Json.Serialization.JsonIgnore]
        public StorePurchase Purchase => new(Sku, Owner, OrderUid, TransactionId, Receipt);
    }
}
