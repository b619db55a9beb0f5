using System.Net.NetworkInformation;

namespace tern.Game;

public enum ENetworkStatus
{
    NotInitialized = 0,
    NotRechable = 1,
    ViaCarrierDataNetwork = 2,
    ViaLocalAreaNetwork = 3,
}

/// <summary>
/// Whether the chosen server can be reached, looked at once a second. An unknown state counts as reachable: the request
/// will tell.
/// </summary>
public static class SNetwork
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SNetwork));
    private static readonly SPerHost<Known> hosts = new(static _ => new());

    public delegate void NetworkStatusChange(ENetworkStatus aPrevStatus, ENetworkStatus aNewStatus);

    public static event NetworkStatusChange? OnNetworkStatusChange
    {
        add => hosts.Current.Change += value;
        remove => hosts.Current.Change -= value;
    }

    public static ENetworkStatus Status
    {
        get
        {
            var known = hosts.Current;
            if (known.Status == ENetworkStatus.NotInitialized) Init();
            return known.Status;
        }
        set => hosts.Current.Status = value;
    }

    public static bool IsReachable => Status != ENetworkStatus.NotRechable;

    public static bool IsWiFi => Status == ENetworkStatus.ViaLocalAreaNetwork;

    public static void Init() => hosts.Current.Status = GetNetworkStatus();

    /// <summary>A server on this machine needs no network.</summary>
    public static ENetworkStatus GetNetworkStatus()
    {
        var server = SServer.Inst.SelectServer;
        if (server.IsInside) return SHttp.HasCarrier ? ENetworkStatus.ViaLocalAreaNetwork : ENetworkStatus.NotRechable;
        return server.IsLoopback ? ENetworkStatus.ViaLocalAreaNetwork : OfDevice();
    }

    public static void Tick()
    {
        var known = hosts.Current;
        if (known.Status == ENetworkStatus.NotInitialized) Init();
        var (before, now) = (known.Status, GetNetworkStatus());
        if (before == now) return;
        known.Status = now;
        logger.DebugFormat("Network Status Change: {0} -> {1}", before, now);
        known.Change?.Invoke(before, now);
    }

    private static ENetworkStatus OfDevice() =>
        NetworkInterface.GetIsNetworkAvailable() ? ENetworkStatus.ViaLocalAreaNetwork : ENetworkStatus.NotRechable;

    private sealed class Known
    {
        public ENetworkStatus Status;
        public NetworkStatusChange? Change;
    }
}
