/*
 * Checks that a purchase keeps its order file until the store has confirmed it, and that late
 * payments reach the server they were ordered on. In the first test this class is itself the
 * store: the constructor registers it, IStore.Init keeps the manager's listener, and the test
 * answers purchases through that listener. The assertions in IStore.Buy and IStore.Confirm run in
 * the middle of the manager's work and check the file at those moments. The second test drives
 * SLocalStore with its own listener instead.
 */
using Quill.Common;
using tern.Game;

namespace Tern.Core.Tests;

public sealed class StoreTests : IDisposable, IStore
{
    private readonly ShopHost host = new();
    private readonly List<PurchaseResult> late = [];
    /// <summary>
    /// Null until Manager.Init has reached IStore.Init, so no answer can be given before.
    /// </summary>
    private IStoreListener listener = null!;

    public StoreTests() => SPartners.Current.Store = this;

    private static SIapMgr Manager => SIapMgr.Inst;

    public void Dispose() => host.Dispose();

    [Fact]
    public void Each_purchase_has_its_order_file_until_the_store_knows_that_it_arrived()
    {
        PurchaseInfo Order(string sku) => new() { sku = sku, userId = 42, serverUid = "s1", payType = "noAdEvent", payUid = "noAdEvent", sOrderUid = "o1" };
        PurchaseResult Buy(string sku, Action? answer = null)
        {
            // The purchase has to be waiting before the answer is given, or the result would go to
            // the callback; the loop then runs until the task ends.
            var buying = Manager.PurchaseAsync(Order(sku));
            answer?.Invoke();
            return host.Game.Run(() => buying);
        }

        Assert.Equal(EPurchaseCode.NotInitialized, Buy("t.noads.7.99").Code);
        // "../save" is listed here but refused below: as a file name it would lead out of the
        // orders folder.
        Manager.Init(["t.noads.7.99", "../save"], late.Add);
        listener.OnInitialized();
        Assert.Equal([EPurchaseCode.Unknow, EPurchaseCode.SkuNotInitialized, EPurchaseCode.SkuNotInitialized],
            new[] { "", "other", "../save" }.Select(sku => Buy(sku).Code));

        Assert.Equal(EPurchaseCode.Failed, Buy("t.noads.7.99", () => listener.OnFailed(new StorePurchase("t.noads.7.99"), "no", "")).Code);
        // A failed purchase takes its order file away, while a paid one keeps it until it is
        // confirmed.
        Assert.False(SStorage.Inst.FileExists("orders/t.noads.7.99.json"));
        var paid = Buy("t.noads.7.99", () => listener.OnPaid(new StorePurchase("t.noads.7.99", "s1/42", "o1", "t1", "receipt")));
        Assert.Equal((EPurchaseCode.Sucessed, "receipt", "t1", "o1"), (paid.Code, paid.receipt, paid.transactionID, paid.info?.sOrderUid));
        Assert.Equal("""{"sku":"t.noads.7.99","userId":42,"serverUid":"s1","payType":"noAdEvent","payUid":"noAdEvent","sOrderUid":"o1"}""",
            SStorage.Inst.LoadString("orders/t.noads.7.99.json"));

        // A failure of another order leaves this one alone; a result that nobody waits for goes to the callback.
        listener.OnFailed(new StorePurchase("t.noads.7.99", OrderUid: "o2"), "no", "");
        // This one matches the order still on file, so its info comes along; o2 matches none and
        // has null.
        listener.OnPaid(new StorePurchase("t.noads.7.99", OrderUid: "o1"));
        Assert.Equal([(EPurchaseCode.Failed, null), (EPurchaseCode.Sucessed, "o1")], late.Select(result => (result.Code, result.info?.sOrderUid)));
        Manager.ConfirmPendingPurchase("t.noads.7.99");
        Assert.False(SStorage.Inst.FileExists("orders/t.noads.7.99.json"));
    }

    [Fact]
    public void A_payment_that_comes_while_the_player_is_elsewhere_counts_where_it_was_ordered()
    {
        var (told, store) = (new Told(), new SLocalStore { Ask = static _ => Task.FromResult(EStoreAnswer.PaidLater) });
        store.Init(["t.noads.7.99"], told);
        store.Buy("t.noads.7.99", "s1/42", "o1");
        // The player changes servers before the payment arrives, yet the receipt must be sealed
        // with the secret of s1.
        SServer.Inst.SelectServerUid = "s101";
        host.Game.Pass(61);
        AssertSealed();
        // It lies there from a time when another secret was in use.
        SServer.Servers["s1"].AppSecret = "as it was before";
        // The second start must deliver the unconfirmed purchase again, sealed with the secret
        // that s1 has now.
        store.Init(["t.noads.7.99"], told);
        host.Game.Pass(1);
        AssertSealed();

        // Looks at the latest receipt; one that doesn't open gives null and fails the comparison.
        void AssertSealed() => Assert.Equal("o1", SReceipt.Open(told.Receipts[^1], SServer.Servers["s1"].AppSecret)?.OrderUid);
    }

    void IStore.Init(IReadOnlyList<string> aSkus, IStoreListener aListener) => listener = aListener;

    void IStore.Offer(IReadOnlyList<string> aSkus)
    {
    }

    void IStore.Close()
    {
    }

    /// <summary>
    /// Finds any sku, so the refusals in the test come from the manager and not from the store.
    /// </summary>
    StoreProduct? IStore.Find(string aSku, string aOwner) => new(aSku, "$1");

    /// <summary>
    /// The order must be on disk before the store is asked for money.
    /// </summary>
    void IStore.Buy(string aSku, string aOwner, string aOrderUid) => Assert.True(SStorage.Inst.FileExists($"orders/{aSku}.json"));

    /// <summary>
    /// The file may go only after the store has been told.
    /// </summary>
    void IStore.Confirm(string aSku, string aOwner) => Assert.True(SStorage.Inst.FileExists($"orders/{aSku}.json"));

    private sealed class Told : IStoreListener
    {
        public List<string> Receipts { get; } = [];

        public void OnInitialized()
        {
        }

        public void OnInitializeFailed(string aReason, string aMessage)
        {
        }

        public void OnDeferred(StorePurchase aPurchase)
        {
        }

        public void OnPaid(StorePurchase aPurchase) => Receipts.Add(aPurchase.Receipt);

        public void OnFailed(StorePurchase aPurchase, string aReason, string aMessage)
        {
        }
    }
}
