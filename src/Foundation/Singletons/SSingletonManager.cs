namespace Quill.Common;

/// <summary>The live singletons of the host in the order of their making, so that the game resets in one call.</summary>
public static class SSingletonManager
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SSingletonManager));
    private static readonly SPerHost<List<IDisposable>> _insts = new(static _ => []);
    private static readonly Lock _disposeLock = new();

    public static bool Add(IDisposable aInst)
    {
        lock (_disposeLock)
        {
            var insts = _insts.Current;
            if (insts.Contains(aInst)) return false;
            insts.Add(aInst);
            return true;
        }
    }

    public static bool Remove(IDisposable aInst)
    {
        lock (_disposeLock) return _insts.Current.Remove(aInst);
    }

    public static void DisposeAll()
    {
        IDisposable[] snapshot;
        lock (_disposeLock) snapshot = [.. _insts.Current];
        foreach (var inst in snapshot)
        {
            try
            {
                inst.Dispose();
            }
            catch (Exception e)
            {
                // One that fails to end must not keep the others from it.
                logger.Error($"{inst.GetType().Name} failed to end.", e);
            }
        }
        // What came into being while the others ended stays listed for the next reset.
        lock (_disposeLock) _insts.Current.RemoveAll(snapshot.Contains);
    }
}
