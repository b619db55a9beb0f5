namespace Quill.Common;

/// <summary>One object of a kind for each host, made on first use and kept as long as the host, restarts included.</summary>
public sealed class SPerHost<T>(Func<SHost, T> make) where T : class
{
    private readonly int slot = SHost.NewSlot();

    public T Current => Of(SHost.Current);

    public T Of(SHost host)
    {
        if (host.GetSlot(slot) is T made) return made;
        lock (this)
        {
            if (host.GetSlot(slot) is T other) return other;
            made = host.Content is { } content && typeof(IHostContent).IsAssignableFrom(typeof(T)) ? Of(content) : make(host);
            host.SetSlot(slot, made);
            return made;
        }
    }
}
