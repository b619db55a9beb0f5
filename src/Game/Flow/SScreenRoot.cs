using System.Runtime.CompilerServices;
using Quill.UI.Animations;

namespace tern.Game;

/// <summary>The place of one screen. It is switched on and off; the screen itself is made when it is first needed.</summary>
public sealed class SScreenRoot
{
    private readonly Func<SScreen> create;
    private SScreen? screen;
    private IAnimation? exit;
    private bool isComing;

    private SScreenRoot(string name, bool isAbove, Func<SScreen> create) => (Name, IsAbove, this.create) = (name, isAbove, create);

    public string Name { get; }

    /// <summary>Whether it lies above the windows: what they lead to must not come up behind them.</summary>
    public bool IsAbove { get; }

    public bool Active { get; private set; }

    internal UiComponent Place { get; } = new();

    /// <summary>A place that is named like the property that keeps it.</summary>
    public static SScreenRoot New(Func<SScreen> aCreate, [CallerMemberName] string aName = "") => new(aName, false, aCreate);

    public static SScreenRoot Above(Func<SScreen> aCreate, [CallerMemberName] string aName = "") => new(aName, true, aCreate);

    /// <summary>Moves the whole screen up, to make room under it.</summary>
    public void Lift(float aHeight) => Place.Y = -aHeight;

    public void Show() => SetActive(true);

    /// <summary>The screen has ended, and takes no more touches; its picture goes as that of a window does.</summary>
    public void Hide()
    {
        if (!Active) return;
        Active = false;
        Place.IsLeaving = true;
        screen!.Vanish();
        if (!Place.IsLeaving) return;
        exit ??= SClipAnimation.ExitOf(screen.Node);
        exit.OnEnd(Leave).Play(Place);
    }

    /// <summary>Shows or hides the screen at once.</summary>
    public void SetActive(bool aActive)
    {
        // Shown again while it goes, it begins anew.
        exit?.Stop();
        if (Active == aActive) return;
        var view = View<SScreen>();
        Active = Place.Visible = aActive;
        Place.IsLeaving = false;
        if (aActive) view.Appear();
        else view.Vanish();
    }

    /// <summary>The screen, made now if need be.</summary>
    public T View<T>() where T : SScreen
    {
        if (screen != null) return (T)screen;
        screen = create();
        screen.Root = this;
        Place.Add(screen.Node);
        screen.Node.Fill();
        screen.OnCreate();
        return (T)screen;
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

    private void Leave()
    {
        if (!Place.IsLeaving) return;
        Place.Visible = Place.IsLeaving = false;
        Place.Alpha = 1;
    }

    internal void Destroy()
    {
        if (Active) SetActive(false);
        screen?.Destroy();
        Place.Destroy();
    }
}
