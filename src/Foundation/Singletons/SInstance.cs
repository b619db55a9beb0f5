namespace Quill.Common;

/// <summary>The one instance of <typeparamref name="T"/> in each host, made under a lock on its first use.</summary>
internal static class SInstance<T> where T : class
{
    private static readonly int slot = SHost.NewSlot();
    private static readonly Lock _syncLock = new();

    public static T? Recorded
    {
        get => SHost.Current.GetSlot(slot) as T;
        set => SHost.Current.SetSlot(slot, value);
    }

    /// <summary>
    /// Records the instance before it is set up, so that a set-up that asks for it again gets the same one. Where the
    /// set-up fails nothing stays behind.
    /// </summary>
    public static T GetOrCreate(Func<T> create, Action<T> setUp)
    {
        if (Recorded is { } inst) return inst;
        lock (_syncLock)
        {
            if (Recorded is { } other) return other;
            inst = create();
            Recorded = inst;
            try
            {
                setUp(inst);
            }
            catch
            {
                Recorded = null;
                throw;
            }
            return inst;
        }
    }
}
