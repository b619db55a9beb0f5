namespace tern.Game;

/// <summary>A product as the store sells it.</summary>
/// <param name="Sku">Its name at the store.</param>
/// <param name="LocalizedPrice">The price as the player reads it.</param>
/// <param name="IsAvailable">False while this owner's earlier purchase of it is not settled.</param>
public sealed record StoreProduct(string Sku, string LocalizedPrice, bool IsAvailable = true);

/// <summary>A purchase that the store tells of.</summary>
/// <param name="Sku">What was bought.</param>
/// <param name="Owner">Who bought it, as the game told the store; empty where the store kept none.</param>
/// <param name="OrderUid">The order it was bought for, likewise.</param>
/// <param name="TransactionId">Empty until it is paid.</param>
/// <param name="Receipt">Proves the payment to the game server; empty until it is paid.</param>
public sealed record StorePurchase(string Sku, string Owner = "", string OrderUid = "", string TransactionId = "", string Receipt = "");

/// <summary>
/// An app store. It holds a paid purchase until the game confirms it, and tells of it again after each start until then.
/// </summary>
public interface IStore
{
    void Init(IReadOnlyList<string> aSkus, IStoreListener aListener);

    /// <summary>More products, after the catalogue has changed.</summary>
    void Offer(IReadOnlyList<string> aSkus);

    /// <summary>The run ends: what happens from now on is told after the next <see cref="Init"/>.</summary>
    void Close();

    /// <summary>None when the store does not sell it.</summary>
    StoreProduct? Find(string aSku, string aOwner);

    /// <summary>Asks the player to pay; the listener hears how it ended.</summary>
    void Buy(string aSku, string aOwner, string aOrderUid);

    /// <summary>The goods have been delivered.</summary>
    void Confirm(string aSku, string aOwner);
}

/// <summary>Hears from the store, on the main loop.</summary>
public interface IStoreListener
{
    void OnInitialized();

    void OnInitializeFailed(string aReason, string aMessage);

    /// <summary>The player pays later.</summary>
    void OnDeferred(StorePurchase aPurchase);

    void OnPaid(StorePurchase aPurchase);

    /// <summary>Cancelled or refused.</summary>
    void OnFailed(StorePurchase aPurchase, string aReason, string aMessage);
}
