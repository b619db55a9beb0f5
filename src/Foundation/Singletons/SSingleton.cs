using tern.Log;

namespace Quill.Common;

/// <summary>A service of which a game has one, made on first use and reset with the others.</summary>
public abstract class SSingleton<T> : STaskBase, IDisposable where T : SSingleton<T>, new()
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(T));

    public static T Inst => SInstance<T>.Recorded ?? SInstance<T>.GetOrCreate(static () => new T(), static inst =>
    {
        inst.Destoryed = false;
        inst.onInit();
        SSingletonManager.Add(inst);
    });

    public bool Destoryed { get; private set; }

    public virtual void Dispose()
    {
        if (SInstance<T>.Recorded is not { } inst) return;
        inst.CancelTask();
        try
        {
            inst.onDispose();
        }
        finally
        {
            inst.Destoryed = true;
            SSingletonManager.Remove(inst);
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
}
