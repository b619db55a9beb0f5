namespace Quill.Common;

/// <summary>A service of which a game has one and which outlives a reset.</summary>
public abstract class SBaseSingleton<T> : STaskBase, IDisposable where T : SBaseSingleton<T>, new()
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(T));

    public static T Inst => SInstance<T>.Recorded ?? Create();

    public bool Destoryed { get; private set; }

    public virtual void Dispose()
    {
        // Whoever still holds an ended instance must not end its successor.
        if (SInstance<T>.Recorded != this) return;
        CancelTask();
        try
        {
            onDispose();
        }
        finally
        {
            Destoryed = true;
            Leave();
            SInstance<T>.Recorded = null;
        }
        logger.Debug("Dispose");
    }

    protected virtual void onInit()
    {
    }

    protected virtual void onDispose()
    {
    }

    /// <summary>The instance is set up.</summary>
    private protected virtual void Join()
    {
    }

    private protected virtual void Leave()
    {
    }

    // Apart from Inst, which is read everywhere and stays small enough to be inlined.
    private static T Create() => SInstance<T>.GetOrCreate(static inst =>
    {
        inst.onInit();
        inst.Join();
    }, static inst =>
    {
        inst.Destoryed = true;
        inst.CancelTask();
    });
}
