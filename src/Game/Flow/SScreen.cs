namespace tern.Game;

/// <summary>
/// What a screen does. It is made when its root is shown for the first time and then lives as long as the flow; its row
/// in <see cref="SScreens"/> puts it there. <typeparamref name="TUi"/> is the class of its layout.
/// </summary>
public abstract class SScreen<TUi>(string aUrl) : SScreen(aUrl) where TUi : UiComponent
{
    protected TUi UI => (TUi)Node;
}

/// <summary>A screen without its layout's type. What it waits for with its own waits ends with it.</summary>
public abstract class SScreen(string aUrl) : STaskBase
{
    protected static readonly ILog logger = LogManager.GetLogger(typeof(SScreen));

    /// <summary>What stands on the screen.</summary>
    public UiComponent Node { get; } = UiPackages.Current.Create(aUrl);

    public SScreenRoot Root { get; internal set; } = null!;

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
