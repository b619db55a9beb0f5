namespace tern.Game;

/// <summary>
/// What a screen does. It is made when its root is shown for the first time and then lives as long as the flow; its root
/// in <see cref="SViewCtl"/> names it. <typeparamref name="TUi"/> is the class of its layout.
/// </summary>
public abstract class SScreen<TUi>() : SScreen(TUi.Address) where TUi : UiComponent, IUiLayout
{
    protected TUi UI => (TUi)Node;
}

/// <summary>A screen without its layout's type.</summary>
public abstract class SScreen(string aUrl) : SShowing
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(SScreen));

    /// <summary>What stands on the screen.</summary>
    public UiComponent Node { get; } = UiPackages.Current.Create(aUrl);

    public SScreenRoot Root { get; internal set; } = null!;

    internal void Appear()
    {
        OnShow();
        // It may have sent the player on at once.
        if (Root.Active) BeginShowing();
    }

    internal void Vanish()
    {
        EndShowing();
        OnHide();
    }

    internal void Destroy()
    {
        EndShowing();
        OnDestroy();
    }

    /// <summary>Once, before the first show.</summary>
    protected internal virtual void OnCreate()
    {
    }

    /// <summary>The screen has come up.</summary>
    protected internal virtual void OnShow()
    {
    }

    /// <summary>The screen has gone.</summary>
    protected internal virtual void OnHide()
    {
    }

    /// <summary>The game restarts or ends.</summary>
    protected internal virtual void OnDestroy()
    {
    }
}
