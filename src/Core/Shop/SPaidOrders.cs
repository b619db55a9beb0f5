using Google.Protobuf;
using Tern.Local;

namespace tern.Game;

/// <summary>
/// The player's last orders. A store tells of a paid order until it knows that the goods have arrived, and the server may
/// say twice that it has shipped one: this record sees to it that its goods come once. It lies in the save, among the goods.
/// </summary>
public sealed class SPaidOrders : SSingleton<SPaidOrders>, IPlayerFeature
{
    private const int Kept = 100;

    private readonly List<PbPaidOrder> orders = [];
    private readonly Dictionary<string, TaskCompletionSource> waits = [];

    /// <summary>A store may have forgotten the number of an order; its receipt tells it from all others as well.</summary>
    public static string KeyOf(string aOrderUid, string aReceipt) => aOrderUid.Length > 0 ? aOrderUid : aReceipt;

    public bool IsDelivered(string aOrderUid) => Find(aOrderUid) is { Delivered: true };

    /// <summary>The server has been asked for an order, and its goods have not come.</summary>
    public bool IsExpecting => orders.Exists(static order => !order.Delivered);

    /// <summary>Drawn once for an order, so that every attempt to fetch it opens the same cards.</summary>
    public uint Salt(string aOrderUid)
    {
        var order = Find(aOrderUid) ?? Add(aOrderUid);
        if (order.Salt == 0) order.Salt = (int)SRewardPackage.NewSalt;
        return (uint)order.Salt;
    }

    /// <summary>Grants an order, unless that has happened before.</summary>
    public void Deliver(string aOrderUid, Action aGoods)
    {
        var order = Find(aOrderUid) ?? Add(aOrderUid);
        if (!order.Delivered)
        {
            aGoods();
            order.Delivered = true;
        }
        if (waits.Remove(aOrderUid, out var wait)) wait.SetResult();
    }

    /// <summary>The server has refused it for good.</summary>
    public void Drop(string aOrderUid) => orders.RemoveAll(order => order.Uid == aOrderUid && !order.Delivered);

    /// <summary>Ends once the goods are there, however long the server takes.</summary>
    public Task WhenDelivered(string aOrderUid)
    {
        if (IsDelivered(aOrderUid)) return Task.CompletedTask;
        if (!waits.TryGetValue(aOrderUid, out var wait))
            waits[aOrderUid] = wait = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        return wait.Task;
    }

    void IPlayerFeature.Save(PbSave aSave)
    {
        if (orders.Count > 0) aSave.MergeFrom(new PbPaidOrders { Orders = { orders } }.ToByteArray());
    }

    void IPlayerFeature.Load(PbSave aSave)
    {
        orders.Clear();
        orders.AddRange(PbPaidOrders.Parser.ParseFrom(aSave.ToByteArray()).Orders);
    }

    void IPlayerFeature.Reset() => Dispose();

    private PbPaidOrder? Find(string uid) => orders.Find(order => order.Uid == uid);

    private PbPaidOrder Add(string uid)
    {
        if (orders.Count >= Kept) orders.RemoveAt(0);
        var order = new PbPaidOrder { Uid = uid };
        orders.Add(order);
        return order;
    }
}
