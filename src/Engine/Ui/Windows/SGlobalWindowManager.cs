/*
 * Keeps the global window manager of each host in a Holder. Root is set when a manager starts and
 * cleared when it is destroyed, while Instance makes a manager on demand.
 */
namespace Quill.UI;

public abstract class SGlobalWindowManagerBase : SWindowManager
{
    private protected static readonly SPerHost<Holder> Hosts = new(static _ => new Holder());

    /// <summary>The manager while its scene object is there.</summary>
    public static SGlobalWindowManagerBase? Root => Hosts.Current.Root;

    protected override void OnStart() => Hosts.Current.Root = this;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Hosts.Current.Root = null;
    }

    private protected sealed class Holder
    {
        public SGlobalWindowManagerBase? Root { get; set; }

        public SGlobalWindowManager? Instance { get; set; }
    }
}

/// <summary>The manager of every window that was given no other.</summary>
public sealed class SGlobalWindowManager : SGlobalWindowManagerBase
{
    public static SGlobalWindowManager Instance
    {
        get
        {
            var holder = Hosts.Current;
            // Without the lock, two threads asking at once could each make a manager.
            lock (holder)
            {
                // The pattern rejects null as well as a destroyed manager, so both lead to a new
                // one.
                if (holder.Instance is not { IsDestroyed: false }) holder.Instance = Make<SGlobalWindowManager>("Global");
                return holder.Instance;
            }
        }
    }
}
