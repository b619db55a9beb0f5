using System.Text.RegularExpressions;

namespace tern.Game;

public enum EIapMgrStatus
{
    NotInitialized = 0,
    Initializeing = 1,
    Sucessed = 2,
    Failed = 3,
}

/// <summary>
/// Buys at the app store. Each purchase has an order file from before the store is asked until the store has been told that
/// the goods arrived, so that a purchase cut off anywhere is known again after the next start.
/// </summary>
public sealed partial class SIapMgr : SSceneSingleton<SIapMgr>, IStoreListener
{
    private const string OrderFolder = "orders";

    private IStore? _storeController;
    private Action<PurchaseResult>? _purchaseResultCallback;
    private TaskCompletionSource<PurchaseResult>? _purchaseTaskCompletionSource;
    private string _purchaseSku = "";
    private string _purchaseOrder = "";

    public EIapMgrStatus initStatus { get; private set; }

    public Dictionary<string, bool> InitSkus { get; } = [];

    public bool IsInitialized => initStatus == EIapMgrStatus.Sucessed;

    /// <summary>The name under which the game server knows the store.</summary>
    public static string Store => "GooglePlay";

    /// <summary>Opens the store with its products. Results that nobody waits for go to the callback.</summary>
    public void Init(IReadOnlyList<string> aSkus, Action<PurchaseResult>? aCallback = null)
    {
        if (initStatus == EIapMgrStatus.Initializeing) return;
        initStatus = EIapMgrStatus.Initializeing;
        logger.Debug("Init Begin");
        _purchaseResultCallback = aCallback;
        var products = Register(aSkus);
        _storeController = SPartners.Current.Store;
        if (_storeController == null) OnInitializeFailed("NoStore", "");
        else _storeController.Init(products, this);
        logger.Debug("初始化结束");
    }

    /// <summary>The catalogue has changed while the store is open: its new products can be bought at once.</summary>
    public void Offer(IReadOnlyList<string> aSkus)
    {
        if (_storeController == null || aSkus.All(IsSkuInited)) return;
        _storeController.Offer(Register(aSkus));
    }

    public bool IsSkuInited(string aSku) => InitSkus.ContainsKey(aSku);

    /// <summary>The product as the store describes it, its price above all.</summary>
    public StoreProduct? GetPriceMeta(string aSku) => _storeController?.Find(aSku, Owner);

    /// <summary>Buys and waits for the store, however long the player thinks about it.</summary>
    public async Task<PurchaseResult> PurchaseAsync(PurchaseInfo aInfo)
    {
        if (Refusal(aInfo.sku) is { } refusal) return new PurchaseResult { code = (int)refusal };
        var waiting = new TaskCompletionSource<PurchaseResult>(TaskCreationOptions.RunContinuationsAsynchronously);
        Begin(aInfo);
        (_purchaseSku, _purchaseOrder, _purchaseTaskCompletionSource) = (aInfo.sku, aInfo.sOrderUid, waiting);
        try
        {
            _storeController!.Buy(aInfo.sku, aInfo.Owner(), aInfo.sOrderUid);
        }
        catch
        {
            // Or nothing could be bought any more.
            (_purchaseSku, _purchaseTaskCompletionSource) = ("", null);
            throw;
        }
        return await STask.While(waiting.Task);
    }

    /// <summary>Starts a purchase whose result goes to the callback.</summary>
    public PurchaseResult Purchase(PurchaseInfo aInfo)
    {
        if (Refusal(aInfo.sku) is { } refusal) return new PurchaseResult { code = (int)refusal };
        Begin(aInfo);
        _storeController!.Buy(aInfo.sku, aInfo.Owner(), aInfo.sOrderUid);
        return new PurchaseResult { code = (int)EPurchaseCode.Sucessed, sku = aInfo.sku };
    }

    /// <summary>Tells the store that the goods have arrived: it will not speak of the purchase again.</summary>
    public void ConfirmPendingPurchase(string aSku)
    {
        if (!IsInitialized || _storeController!.Find(aSku, Owner) == null) return;
        _storeController.Confirm(aSku, Owner);
        SStorage.Inst.DeleteFile(OrderFile(aSku));
        logger.Debug("ConfirmPendingPurchase: " + aSku);
    }

    /// <summary>A payment that arrives between two runs would find neither configuration nor player.</summary>
    protected override void onDispose() => _storeController?.Close();

    void IStoreListener.OnInitialized()
    {
        initStatus = EIapMgrStatus.Sucessed;
        logger.Debug("初始化成功");
    }

    void IStoreListener.OnInitializeFailed(string aReason, string aMessage) => OnInitializeFailed(aReason, aMessage);

    void IStoreListener.OnDeferred(StorePurchase aPurchase)
    {
        logger.Debug("延迟");
        Answer(EPurchaseCode.Deferred, aPurchase);
    }

    void IStoreListener.OnPaid(StorePurchase aPurchase)
    {
        logger.Debug("成功");
        Answer(EPurchaseCode.Sucessed, aPurchase);
    }

    void IStoreListener.OnFailed(StorePurchase aPurchase, string aReason, string aMessage)
    {
        logger.DebugFormat("失败[{0}]: {1}, {2}", aReason, aMessage, aPurchase.Sku);
        Answer(EPurchaseCode.Failed, aPurchase);
    }

    /// <summary>The account that plays now, as the store knows it.</summary>
    private static string Owner => PurchaseInfo.OwnerOf(SServer.Inst.SelectServerUid, SPlayer.Inst.AccountId);

    private static string OrderFile(string sku) => $"{OrderFolder}/{sku}.json";

    private static bool IsFileName(string sku) => FileName().IsMatch(sku) && !sku.Contains("..", StringComparison.Ordinal);

    [GeneratedRegex("^[A-Za-z0-9._-]+$")]
    private static partial Regex FileName();

    /// <summary>Each once, without what cannot be a product.</summary>
    private List<string> Register(IReadOnlyList<string> skus)
    {
        var products = new List<string>();
        foreach (var sku in skus.Distinct())
        {
            if (!IsFileName(sku))
            {
                logger.ErrorFormat("\"{0}\" cannot be the name of a product.", sku);
                continue;
            }
            logger.Debug("初始化sku: " + sku);
            InitSkus[sku] = true;
            products.Add(sku);
        }
        return products;
    }

    private void OnInitializeFailed(string reason, string message)
    {
        logger.Debug($"初始化失败{reason}{(message.Length > 0 ? ":" + message : "")}");
        initStatus = EIapMgrStatus.Failed;
    }

    private EPurchaseCode? Refusal(string sku)
    {
        if (!IsInitialized) return EPurchaseCode.NotInitialized;
        if (sku.Length == 0) return EPurchaseCode.Unknow;
        if (!IsSkuInited(sku)) return EPurchaseCode.SkuNotInitialized;
        return _purchaseTaskCompletionSource == null && _storeController!.Find(sku, Owner) is { IsAvailable: true } ? null : EPurchaseCode.Locked;
    }

    /// <summary>Whatever lay there is settled, or the product would be locked; its backup must not come back either.</summary>
    private static void Begin(PurchaseInfo info)
    {
        SStorage.Inst.DeleteFile(OrderFile(info.sku));
        SStorage.Inst.SaveJson(OrderFile(info.sku), info);
    }

    private void Answer(EPurchaseCode code, StorePurchase purchase)
    {
        var sku = purchase.Sku;
        var order = IsFileName(sku) ? SStorage.Inst.LoadJson<PurchaseInfo>(OrderFile(sku)) : null;
        // The file may be that of another purchase of the same product.
        if (order != null && purchase.OrderUid.Length > 0 && order.sOrderUid != purchase.OrderUid) order = null;
        var result = new PurchaseResult
        {
            code = (int)code,
            receipt = purchase.Receipt,
            transactionID = purchase.TransactionId,
            sku = sku,
            purchase = purchase,
        };
        if (code is EPurchaseCode.Sucessed or EPurchaseCode.Deferred) result.info = order;
        else if (order != null) SStorage.Inst.DeleteFile(OrderFile(sku));
        logger.Debug($"Purchase Callback: aCode={code}, Sku={sku}");
        // An older order of the same product, perhaps another account's, may be paid while this one waits.
        var isAwaited = _purchaseSku == sku && (purchase.OrderUid.Length == 0 || purchase.OrderUid == _purchaseOrder);
        if (isAwaited && _purchaseTaskCompletionSource is { } waiting)
        {
            (_purchaseSku, _purchaseTaskCompletionSource) = ("", null);
            waiting.SetResult(result);
        }
        else
        {
            _purchaseResultCallback?.Invoke(result);
        }
    }
}
