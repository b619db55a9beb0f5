namespace tern.Game;

/// <summary>
/// Whom this game works with outside of itself. None is there until the program names it, and the game plays without any.
/// </summary>
public sealed class SPartners
{
    private static readonly SPerHost<SPartners> Hosts = new(static _ => new SPartners());

    public static SPartners Current => Hosts.Current;

    public IStore? Store { get; set; }

    public IAdNetwork? Ads { get; set; }

    /// <summary>Tells where players come from.</summary>
    public IAnalyticsSink? Attribution { get; set; }

    public IAnalyticsSink? Analytics { get; set; }

    /// <summary>The events of a social network.</summary>
    public IAnalyticsSink? Social { get; set; }

    public IPlatformSignIn? SignIn { get; set; }

    /// <summary>Newer versions of the game.</summary>
    public IAppUpdates? Updates { get; set; }

    public INotifier? Notifier { get; set; }
}
