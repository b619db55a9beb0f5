using System.Runtime.CompilerServices;

namespace tern.Game;

/// <summary>The place of one screen. It is switched on and off; the screen itself is made when it is first needed.</summary>
public sealed class SScreenRoot
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SScreenRoot));
    private SScreen? screen;
    private bool isComing;

    private SScreenRoot(string name, bool isAbove) => (Name, IsAbove) = (name, isAbove);

    public string Name { get; }

    /// <summary>Whether it lies above the windows: what they lead to must not come up behind them.</summary>
    public bool IsAbove { get; }

    /// <summary>Whether a feature has put a screen here.</summary>
    public bool Exists => SScreens.All.ContainsKey(Name);

    public bool Active { get; private set; }

    internal UiComponent Place { get; } = new();

    /// <summary>A place that is named like the property that keeps it.</summary>
    public static SScreenRoot New([CallerMemberName] string aName = "") => new(aName, false);

    public static SScreenRoot Above([CallerMemberName] string aName = "") => new(aName, true);

    /// <summary>Moves the whole screen up, to make room under it.</summary>
    public void Lift(float aHeight) => Place.Y = -aHeight;

    public void Show() => SetActive(true);

    public void Hide() => SetActive(false);

    public void SetActive(bool aActive)
    {
        if (Active == aActive) return;
        if (aActive && View<SScreen>() == null)
        {
            logger.WarnFormat("There is no screen for {0}.", Name);
            return;
        }
        Active = Place.Visible = aActive;
        if (aActive) screen!.Appear();
        else screen!.Vanish();
    }

    /// <summary>The screen, made now if need be; none while no feature has put one here.</summary>
    public T? View<T>() where T : SScreen
    {
        if (screen != null || !SScreens.All.TryGetValue(Name, out var create)) return screen as T;
        screen = create();
        screen.Root = this;
        Place.Add(screen.Node);
        screen.Node.Fill();
        screen.OnCreate();
        return screen as T;
    }

    /// <summary>Makes the screen while the way to it is still open, in several frames.</summary>
    public async Task Prepare<TUi>() where TUi : IUiLayout
    {
        if (screen != null || isComing) return;
        isComing = true;
        await UiPackages.Current.Prepare(TUi.Address, () =>
        {
            if (!Place.IsDestroyed) View<SScreen>();
        });
    }

    internal void Destroy()
    {
        if (Active) SetActive(false);
        screen?.Destroy();
        Place.Destroy();
    }
}
