using System.Collections;

namespace Quill.UI;

/// <summary>
/// A stack of windows. Requests become transitions, which one executor runs for all managers of the game.
/// </summary>
public class SWindowManager : SceneComponent, IWindowManager
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SWindowManager));
    private static readonly SPerHost<Shared> Hosts = new(static host => new Shared(host));

    private readonly List<IWindow> windows = [];
    private bool lastActivated = true;

    /// <summary>Called whenever a window of any manager has come onto the screen.</summary>
    public static Action? OnWindowShow
    {
        get => Hosts.Current.OnWindowShow;
        set => Hosts.Current.OnWindowShow = value;
    }

    /// <summary>Called whenever a window of any manager has left the screen.</summary>
    public static Action? OnWindowClose
    {
        get => Hosts.Current.OnWindowClose;
        set => Hosts.Current.OnWindowClose = value;
    }

    public static int TotalVisibleCount => Hosts.Current.Managers.Values.Sum(manager => manager.VisibleCount);

    public virtual bool Activated { get; set; } = true;

    public virtual IWindow? Current => windows.Count > 0 && windows[0].Visibility ? windows[0] : null;

    public int Count => windows.Count;

    public int VisibleCount => windows.Count(window => window.Visibility);

    /// <summary>The manager of that name, made on first use; it outlives scenes.</summary>
    public static SWindowManager Create(string name)
    {
        if (Hosts.Current.Managers.TryGetValue(name, out var known))
        {
            logger.WarnFormat("Window Manager: {0} is exists.", name);
            return known;
        }
        return Make<SWindowManager>(name);
    }

    /// <summary>Closes every window of the game at once, as a restart does.</summary>
    public static void CloseAll()
    {
        foreach (var manager in Hosts.Current.Managers.Values.ToArray()) manager.Clear();
    }

    /// <summary>The visible window so many places below the top one; none while there is only one window.</summary>
    public virtual IWindow? GetVisibleWindow(int index) =>
        windows.Count < 2 ? null : windows.Where(window => window.Visibility).ElementAtOrDefault(index);

    public virtual void Clear()
    {
        foreach (var window in windows.ToArray())
            try
            {
                window.Dismiss(true);
                // It may have to wait behind a fading exit, which a restart cuts off: the window would stay for ever.
                (window as IManageable)?.DoDismiss();
            }
            catch (Exception e)
            {
                if (logger.IsDebugEnabled) logger.Debug("A window could not be dismissed.", e);
            }
        windows.Clear();
    }

    public void CloseAllWindows() => Clear();

    public virtual bool Contains(IWindow window) => windows.Contains(window);

    public virtual int IndexOf(IWindow window) => windows.IndexOf(window);

    public virtual IWindow Get(int index) => windows[Checked(index)];

    public virtual void Add(IWindow window)
    {
        ArgumentNullException.ThrowIfNull(window);
        if (windows.Contains(window)) return;
        windows.Add(window);
        window.StateChanged += Tell;
    }

    public virtual bool Remove(IWindow window)
    {
        ArgumentNullException.ThrowIfNull(window);
        window.StateChanged -= Tell;
        return windows.Remove(window);
    }

    public virtual IWindow RemoveAt(int index)
    {
        var window = windows[Checked(index)];
        Remove(window);
        return window;
    }

    public virtual IEnumerator<IWindow> Visibles() => new SInternalVisibleEnumerator(windows);

    public virtual List<IWindow> Find(bool visible) => windows.FindAll(window => window.Visibility == visible);

    public virtual IWindow? Find(Type? type) => type == null ? null : windows.Find(type.IsInstanceOfType);

    public virtual T? Find<T>() where T : class, IWindow => windows.OfType<T>().FirstOrDefault();

    public virtual List<T> FindAll<T>() where T : IWindow => [.. windows.OfType<T>()];

    public ITransition Show(IWindow window) =>
        Request(new SShowTransition(this, (IManageable)window), SWindowState.VISIBLE);

    public ITransition Hide(IWindow window) =>
        Request(new SHideTransition(this, (IManageable)window, dismiss: false), SWindowState.INVISIBLE);

    public ITransition Dismiss(IWindow window) =>
        Request(new SHideTransition(this, (IManageable)window, dismiss: true), SWindowState.INVISIBLE);

    protected internal static T Make<T>(string name) where T : SWindowManager, new()
    {
        var manager = new SceneObject($"SWindowManager - {name}").Add<T>();
        Hosts.Current.Managers[name] = manager;
        return manager;
    }

    protected virtual void MoveToLast(IWindow window)
    {
        ArgumentNullException.ThrowIfNull(window);
        if (windows.Remove(window)) windows.Add(window);
    }

    protected virtual void MoveToFirst(IWindow window) => MoveToIndex(window, 0);

    protected virtual void MoveToIndex(IWindow window, int index)
    {
        ArgumentNullException.ThrowIfNull(window);
        if (windows.Remove(window)) windows.Insert(Math.Min(index, windows.Count), window);
    }

    protected override void OnEnable() => Activated = lastActivated;

    protected override void OnDisable()
    {
        lastActivated = Activated;
        Activated = false;
    }

    protected override void OnDestroy()
    {
        if (windows.Count > 0) Clear();
    }

    private ITransition Request(STransition transition, SWindowState moment)
    {
        Hosts.Current.Executor.Execute(transition);
        return transition.OnStateChanged((window, state) =>
        {
            if (state != moment) return;
            if (state == SWindowState.VISIBLE)
            {
                MoveToIndex(window, transition.Layer);
                PutBelow(window, transition.Layer - 1);
            }
            else
            {
                MoveToLast(window);
            }
        });
    }

    /// <summary>Not every window leaves on request: one that is shown anew goes first, and may then never come back.</summary>
    private static void Tell(object? sender, SWindowStateEventArgs change)
    {
        if (change.State == SWindowState.VISIBLE) OnWindowShow?.Invoke();
        else if (change.State == SWindowState.INVISIBLE) OnWindowClose?.Invoke();
    }

    /// <summary>On the screen too, a window lies under those above it in the stack.</summary>
    private void PutBelow(IWindow window, int above)
    {
        if (above < 0 || above >= windows.Count || window is not SWindow { Frame: var frame }) return;
        if (windows[above] is not SWindow { Frame: { Parent: { } root } next }) return;
        for (var i = 0; i < root.Children.Count; i++)
            if (root.Children[i] == next)
            {
                root.Insert(i, frame);
                return;
            }
    }

    private int Checked(int index) => index >= 0 && index < windows.Count
        ? index
        : throw new IndexOutOfRangeException();

    /// <summary>Walks down the visible windows of a stack that may change meanwhile.</summary>
    private sealed class SInternalVisibleEnumerator(List<IWindow> windows) : IEnumerator<IWindow>
    {
        private int index = -1;

        public IWindow Current => index >= 0 && index < windows.Count ? windows[index] : null!;

        object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (index >= windows.Count - 1) return false;
            do index++;
            while (index < windows.Count && !windows[index].Visibility);
            return index < windows.Count;
        }

        public void Reset() => index = -1;

        public void Dispose() => Reset();
    }

    /// <summary>What all managers of one game have in common.</summary>
    private sealed class Shared
    {
        public Shared(SHost host)
        {
            Executor = new SBlockingTransitionExecutor(host.Loop);
            SApplication.Current.Quitting += () =>
            {
                Executor.Shutdown();
                Managers.Clear();
            };
        }

        public SBlockingTransitionExecutor Executor { get; }

        public Dictionary<string, SWindowManager> Managers { get; } = [];

        public Action? OnWindowShow { get; set; }

        public Action? OnWindowClose { get; set; }
    }
}
