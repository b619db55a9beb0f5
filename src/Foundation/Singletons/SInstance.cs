using System.Runtime.CompilerServices;

namespace Quill.Common;

/// <summary>The one instance of <typeparamref name="T"/> in each host, made under a lock on its first use.</summary>
internal static class SInstance<T> where T : class, new()
{
    private static readonly int slot = SHost.NewSlot();

    // One for each host: games that begin at the same time in several threads must not wait for each other.
    private static readonly SPerHost<Lock> _syncLock = new(static _ => new Lock());

    public static T? Recorded
    {
        // Nothing else is ever stored there.
        get => Unsafe.As<T?>(SHost.Current.GetSlot(slot));
        set => SHost.Current.SetSlot(slot, value);
    }

    /// <summary>
    /// Records the instance before it is set up, so that a set-up that asks for it again gets the same one. Where the
    /// set-up fails nothing stays behind.
    /// </summary>
    public static T GetOrCreate(Action<T> setUp, Action<T> giveUp)
    {
        if (Recorded is { } inst) return inst;
        lock (_syncLock.Current)
        {
            if (Recorded is { } other) return other;
            if (typeof(IHostContent).IsAssignableFrom(typeof(T)) && SHost.Current.Content?.GetSlot(slot) is T shared)
                return Recorded = shared;
            inst = new T();
            Recorded = inst;
            try
            {
                setUp(inst);
            }
            catch
            {
                Recorded = null;
                giveUp(inst);
                throw;
            }
            return inst;
        }
    }
}
