namespace Quill.UI;

/// <summary>A window that holds windows of its own.</summary>
public class SWindowContainer : SWindow, IWindowManager
{
    private IWindowManager? local;

    public override string UIPackageName => "";

    public override string UIName => "";

    public override SWindowType WindowType => SWindowType.FULL;

    /// <summary>The top window inside.</summary>
    public virtual IWindow? Current => local?.Current;

    public virtual int Count => Local.Count;

    bool IWindowManager.Activated
    {
        get => Local.Activated;
        set => Local.Activated = value;
    }

    private IWindowManager Local => local ?? throw new InvalidOperationException("The window has not been created.");

    public static SWindowContainer Create(string name) => Create(null, name);

    /// <summary>Makes a container and shows it.</summary>
    public static SWindowContainer Create(IWindowManager? windowManager, string name)
    {
        var container = new SWindowContainer { Name = name };
        if (windowManager != null) container.WindowManager = windowManager;
        container.Create();
        container.Show(true);
        return container;
    }

    public override Task Activate(bool ignoreAnimation)
    {
        CheckVisible();
        if (local?.Current is not IManageable window) return base.Activate(ignoreAnimation);
        Activated = true;
        return window.Activate(ignoreAnimation);
    }

    public override Task Passivate(bool ignoreAnimation)
    {
        CheckVisible();
        return local?.Current is IManageable window
            ? PassivateWith(window, ignoreAnimation)
            : base.Passivate(ignoreAnimation);
    }

    public virtual IEnumerator<IWindow> Visibles() => Local.Visibles();

    public virtual IWindow Get(int index) => Local.Get(index);

    public virtual void Add(IWindow window) => Local.Add(window);

    public virtual bool Remove(IWindow window) => Local.Remove(window);

    public virtual IWindow RemoveAt(int index) => Local.RemoveAt(index);

    public virtual bool Contains(IWindow window) => Local.Contains(window);

    public virtual int IndexOf(IWindow window) => Local.IndexOf(window);

    public virtual List<IWindow> Find(bool visible) => Local.Find(visible);

    public virtual List<T> FindAll<T>() where T : IWindow => Local.FindAll<T>();

    public virtual void CloseAllWindows() => Local.Clear();

    public virtual void Clear() => Local.Clear();

    public virtual ITransition Show(IWindow window) => Local.Show(window);

    public virtual ITransition Hide(IWindow window) => Local.Hide(window);

    public virtual ITransition Dismiss(IWindow window) => Local.Dismiss(window);

    protected virtual IWindowManager CreateWindowManager() => SWindowManager.Create(Name!);

    protected override void OnInit() => Log("OnInit");

    protected override void OnCreate()
    {
        local = CreateWindowManager();
        ObjectName = $"SWindowContainer - {Name}";
        Log("OnCreate");
    }

    protected override void OnShow() => Log("OnShow");

    protected override void OnActivatedChanged()
    {
        if (local != null) local.Activated = Activated;
        base.OnActivatedChanged();
    }

    protected override void OnActivate() => Log("OnActivate");

    protected override void OnPassivate() => Log("OnPassivate");

    protected override void OnClose() => Log("OnClose");

    protected override void OnDismiss() => Log("OnDismiss");

    private async Task PassivateWith(IManageable window, bool ignoreAnimation)
    {
        await window.Passivate(ignoreAnimation).Settle();
        Activated = false;
    }

    private void Log(string step) => logger.Debug($"{ObjectName} {step}");
}
