namespace Quill.UI;

/// <summary>
/// A request to a window manager. It never starts within the call that makes it, so it can still be set up; awaiting it
/// resumes when the window is where it was asked to be.
/// </summary>
public interface ITransition
{
    bool IsDone { get; }

    /// <summary>Ends in the first frame that finds the transition done.</summary>
    Task WaitForDone();

    TransitionAwaiter GetAwaiter();

    ITransition DisableAnimation(bool disabled);

    /// <summary>The place in the stack to show the window at; 0 is the top.</summary>
    ITransition AtLayer(int layer);

    /// <summary>What becomes of the window below, given it and the one that is shown.</summary>
    ITransition Overlay(Func<IWindow, IWindow, SActionType>? policy);

    ITransition OnStart(Action callback);

    ITransition OnStateChanged(Action<IWindow, SWindowState> callback);

    ITransition OnFinish(Action callback);
}
