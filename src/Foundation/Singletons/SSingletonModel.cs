using Quill.Common;

namespace tern.Game;

/// <summary>An observable model of which a game has one, made on first use and reset with the others.</summary>
public abstract class SSingletonModel<T> : STaskObservableObject, IDisposable where T : SSingletonModel<T>, new()
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(T));

    public static T Inst => SInstance<T>.Recorded ?? Create();

    public bool Destoryed { get; private set; }

    /// <summary>Tells whether the model is there, without making it.</summary>
    public static bool Exist() => SInstance<T>.Recorded != null;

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
            SSingletonManager.Remove(this);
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

    // Apart from Inst, which is read everywhere and stays small enough to be inlined.
    private static T Create() => SInstance<T>.GetOrCreate(static inst =>
    {
        inst.onInit();
        SSingletonManager.Add(inst);
    }, static inst =>
    {
        inst.Destoryed = true;
        inst.CancelTask();
    });
}
