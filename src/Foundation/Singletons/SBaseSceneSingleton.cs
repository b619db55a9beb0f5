using tern.Log;

namespace Quill.Common;

/// <summary>A component of which a game has one and which outlives a reset.</summary>
public abstract class SBaseSceneSingleton<T> : SceneComponent, IDisposable where T : SBaseSceneSingleton<T>, new()
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(T));

    public static T Inst => SInstance<T>.Recorded is { IsDestroyed: false } inst ? inst : FindOrCreate();

    public bool Destoryed { get; private set; }

    public void Dispose()
    {
        if (SInstance<T>.Recorded is not { IsDestroyed: false } inst) return;
        try
        {
            inst.onDispose();
        }
        finally
        {
            inst.Destoryed = true;
            SInstance<T>.Recorded = null;
            inst.Object.Destroy();
        }
        logger.Debug("Dispose");
    }

    protected sealed override void OnAwake()
    {
        if (SInstance<T>.Recorded is { IsDestroyed: false }) logger.Error("Singleton instance repeat");
        SInstance<T>.Recorded = (T)this;
        Destoryed = false;
        Object.KeepAcrossScenes();
        onAwake();
    }

    protected virtual void onAwake()
    {
    }

    protected virtual void onDispose()
    {
    }

    private static T FindOrCreate()
    {
        if (SceneWorld.Current.Find<T>() is { } found) return SInstance<T>.Recorded = found;
        // Adding the component wakes it, and waking records it.
        return new SceneObject(typeof(T).Name).Add<T>();
    }
}
