/*
 * Gives each host one component of type T, recorded in SInstance and reached through Inst. When
 * none is recorded or the recorded one is destroyed, FindOrCreate searches the scenes and then
 * builds an object, whose waking runs OnAwake. Dispose goes the other way: onDispose, Leave,
 * clearing the record, destroying the object.
 */
namespace Quill.Common;

/// <summary>A component of which a game has one and which outlives a reset.</summary>
public abstract class SBaseSceneSingleton<T> : SceneComponent, IDisposable where T : SBaseSceneSingleton<T>, new()
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(T));

    public static T Inst => SInstance<T>.Recorded is { IsDestroyed: false } inst ? inst : FindOrCreate();

    public bool Destoryed { get; private set; }

    public void Dispose()
    {
        if (Destoryed || IsDestroyed) return;
        try
        {
            onDispose();
        }
        finally
        {
            // Runs even when onDispose throws; the exception still reaches the caller afterwards.
            Destoryed = true;
            Leave();
            // Another instance may hold the record by now, and that one must stay.
            if (SInstance<T>.Recorded == this) SInstance<T>.Recorded = null;
            Object.Destroy();
        }
        logger.Debug("Dispose");
    }

    protected sealed override void OnAwake()
    {
        logger.Debug("Awake");
        if (SInstance<T>.Recorded is { IsDestroyed: false }) logger.Error("Singleton instance repeat");
        // Recorded before onAwake, so that code there which reads Inst gets this instance instead
        // of making another.
        SInstance<T>.Recorded = (T)this;
        Destoryed = false;
        Object.KeepAcrossScenes();
        Join();
        onAwake();
    }

    protected virtual void onAwake()
    {
    }

    protected virtual void onDispose()
    {
    }

    /// <summary>The instance is there.</summary>
    private protected virtual void Join()
    {
    }

    private protected virtual void Leave()
    {
    }

    private static T FindOrCreate()
    {
        logger.DebugFormat("Create Inst: {0}", typeof(T).Name);
        if (SceneWorld.Current.Find<T>() is { } found) return SInstance<T>.Recorded = found;
        var made = new SceneObject(typeof(T).Name);
        try
        {
            // Adding the component wakes it, and waking records it.
            var inst = made.Add<T>();
            logger.Debug("Create Component.");
            return inst;
        }
        catch
        {
            // A failed waking may have left its record; clearing it lets the next read of Inst
            // start anew.
            SInstance<T>.Recorded = null;
            made.Destroy();
            throw;
        }
    }
}
