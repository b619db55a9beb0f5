namespace tern.Game;

/// <summary>
/// What configuration and content ask of the game server. The network sets these calls; without one they answer as a
/// server out of reach does.
/// </summary>
public sealed class SConfigServer
{
    private static readonly SPerHost<SConfigServer> current = new(_ => new());

    public static SConfigServer Current => current.Current;

    /// <summary>One page of the levels that are newer than a version; none when no good reply came.</summary>
    public Func<SVersion, int, int, Task<PbLevelConfigSyncResponse?>> SyncConfig { get; set; } =
        (_, _, _) => Task.FromResult<PbLevelConfigSyncResponse?>(null);

    /// <summary>Queues changed settings (the command index is still to be given); false when they could not be queued.</summary>
    public Func<PbSettingSetRequest, bool> SetSettings { get; set; } = _ => false;
}
