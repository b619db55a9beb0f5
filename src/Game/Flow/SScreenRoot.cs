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
    private bool isUp;
    private int leaves;

    private SScreenRoot(string name, bool isAbove, Func<SScreen> create) => (Name, IsAbove, this.create) = (name, isAbove, create);

    public string Name { get; }

    /// <summary>Whether it lies above the windows: what they lead to must not come up behind them.</summary>
    public bool IsAbove { get; }

    /// <summary>The screen is there, or on its way.</summary>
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
        if (!isUp) return;
        isUp = false;
        Place.IsLeaving = true;
        screen!.Vanish();
        if (Place.IsLeaving) Go(++leaves).Forget();
    }

    /// <summary>Shows or hides the screen at once.</summary>
    public void SetActive(bool aActive)
    {
        // Shown again while it goes, it begins anew.
        leaves++;
        exit?.Stop();
        if (Active == aActive)
        {
            Vanish();
            return;
        }
        Active = aActive;
        if (!aActive) Leave();
        else Come();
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

    /// <summary>Ends when the screen can come up at once: it is made, and its pictures are there.</summary>
    public Task Load() => UiPictures.Load(View<SScreen>().Node);

    /// <summary>Makes the screen while the way to it is still open, in several frames, and fetches its pictures.</summary>
    public async Task Prepare<TUi>() where TUi : IUiLayout
    {
        if (screen == null && !isComing)
        {
            isComing = true;
            await UiPackages.Current.Prepare(TUi.Address, () =>
            {
                if (!Place.IsDestroyed) View<SScreen>();
            });
        }
        if (screen != null) await STask.While(Load());
    }

    private void Come()
    {
        try
        {
            if (Load() is { IsCompleted: false } pictures) ComeUp(pictures).Forget();
            else ComeUp();
        }
        catch when (!isUp)
        {
            // It can be asked for again.
            Active = false;
            throw;
        }
    }

    private void ComeUp()
    {
        Vanish();
        isUp = Place.Visible = true;
        screen!.Appear();
    }

    /// <summary>Until its pictures are there, the player stays where they are.</summary>
    private async Task ComeUp(Task pictures)
    {
        using var way = UiRoot.Current.Ways.Open();
        try
        {
            await pictures;
            if (Active && !isUp) ComeUp();
        }
        catch when (!isUp)
        {
            Active = false;
            throw;
        }
    }

    private async Task Go(int leave)
    {
        await UiRoot.Current.Ways.Await(Place);
        if (leave != leaves || !Place.IsLeaving || Place.IsDestroyed) return;
        exit ??= SClipAnimation.ExitOf(screen!.Node);
        exit.OnEnd(Vanish).Play(Place);
    }

    private void Leave()
    {
        if (!isUp) return;
        isUp = Place.Visible = false;
        screen!.Vanish();
    }

    private void Vanish()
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
