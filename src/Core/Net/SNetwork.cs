namespace tern.Game;

public enum ENetworkStatus
{
    NotInitialized = 0,
    NotRechable = 1,
    ViaCarrierDataNetwork = 2,
    ViaLocalAreaNetwork = 3,
}

/// <summary>Whether a server can be reached. An unknown state counts as reachable: the request will tell.</summary>
public static class SNetwork
{
    private static readonly SPerHost<Known> hosts = new(static _ => new());

    public static ENetworkStatus Status
    {
        get => hosts.Current.Status;
        set => hosts.Current.Status = value;
    }

    public static bool IsReachable => Status != ENetworkStatus.NotRechable;

    private sealed class Known
    {
        public ENetworkStatus Status;
    }
}
