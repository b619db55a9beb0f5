namespace Tern.Trials;

/// <summary>
/// A game of its own in which levels are played by nobody. The same seed gives the same plays. It belongs to the thread
/// that made it until it is disposed.
/// </summary>
public sealed class TrialHost : IDisposable
{
    private static readonly DateTimeOffset start = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);

    private readonly SHost host;
    private readonly SMainLoop.LoopScope scope;
    private readonly string folder = Path.Combine(Path.GetTempPath(), "tern-trial-" + Guid.NewGuid().ToString("N"));

    /// <param name="aPackaged">The folder with the packed content of the game.</param>
    /// <param name="aRandom">Deals the boards, and decides how long the player thinks.</param>
    public TrialHost(string aPackaged, Random aRandom)
    {
        host = new SHost(new SHostSettings
        {
            Clock = new SDrivenClock(start),
            Random = aRandom,
            EffectRandom = aRandom,
            Folders = new SFolders(aPackaged, folder),
            Log = SHostLog.None,
        });
        scope = host.Loop.Enter();
        Await(SServerConfig.Inst.Load());
        Await(SGameConfig.Inst.Load());
    }

    public SLevelConfig? FindLevel(string aNumber)
    {
        var level = SGameConfig.Inst.FindLevel(aNumber);
        Await(level);
        return level.Result;
    }

    public void Dispose()
    {
        SSingletonManager.DisposeAll();
        scope.Dispose();
        host.Dispose();
        if (Directory.Exists(folder)) Directory.Delete(folder, true);
    }

    /// <summary>Lets work end that needs no time of the game.</summary>
    public void Await(Task aWork)
    {
        while (!aWork.IsCompleted)
            host.Loop.Frame(0);
        aWork.GetAwaiter().GetResult();
    }
}
