using tern.Log;

namespace Quill.Common;

/// <summary>A service of which a game has one and which outlives a reset.</summary>
public abstract class SBaseSingleton<T> : STaskBase, IDisposable where T : SBaseSingleton<T>, new()
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(T));

    public static T Inst => SInstance<T>.Recorded ?? SInstance<T>.GetOrCreate(static () => new T(), static inst =>
    {
        inst.Destoryed = false;
        inst.onInit();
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
