using Quill.UI.Animations;

namespace Quill.UI;

/// <summary>A thing that comes onto the screen and leaves it, with an animation for each.</summary>
public interface IView
{
    string? Name { get; set; }

    IAnimation? EnterAnimation { get; set; }

    IAnimation? ExitAnimation { get; set; }
}

/// <summary>A window whose showing, hiding and destruction are asked of its manager.</summary>
public interface IWindow : IView
{
    IAnimation? ActivationAnimation { get; set; }

    IAnimation? PassivationAnimation { get; set; }

    event EventHandler? VisibilityChanged;

    event EventHandler? ActivatedChanged;

    event EventHandler? OnDismissed;

    event EventHandler<SWindowStateEventArgs>? StateChanged;

    bool Created { get; }

    bool Dismissed { get; }

    bool Visibility { get; }

    bool Activated { get; }

    SWindowType WindowType { get; }

    IWindowManager WindowManager { get; set; }

    int WindowPriority { get; set; }

    void Create();

    ITransition Show(bool ignoreAnimation);

    ITransition Hide(bool ignoreAnimation);

    ITransition Dismiss(bool ignoreAnimation);
}

/// <summary>The steps of a window that its manager runs when their turn comes.</summary>
public interface IManageable : IWindow
{
    Task Activate(bool ignoreAnimation);

    Task Passivate(bool ignoreAnimation);

    Task DoShow(bool ignoreAnimation);

    Task DoHide(bool ignoreAnimation);

    void DoDismiss();
}
