namespace tern.Game;

/// <summary>
/// Partners and stores that the start of the game speaks to. Each answer here is that of a machine on which
/// there are none, so that the game starts and plays without them.
/// </summary>
public interface IOutsideServices
{
    /// <summary>Ads, attribution, analytics and sign-in; the game does not wait for them.</summary>
    Task InitSdks() => Task.CompletedTask;

    Task CheckUpdate() => Task.CompletedTask;
}

/// <summary>The services of this game; the offline ones until others are set.</summary>
public sealed class SOutside : IOutsideServices
{
    private static readonly SPerHost<Slot> Hosts = new(static _ => new Slot());

    public static IOutsideServices Current
    {
        get => Hosts.Current.Services;
        set => Hosts.Current.Services = value;
    }

    private sealed class Slot
    {
        public IOutsideServices Services = new SOutside();
    }
}
