namespace Quill.UI;

/// <summary>What a window has just gone through. The numbers are not the order.</summary>
public enum SWindowState
{
    NONE,
    CREATE_BEGIN,
    CREATE_END,
    ENTER_ANIMATION_BEGIN,
    VISIBLE,
    ENTER_ANIMATION_END,
    ACTIVATION_ANIMATION_BEGIN,
    ACTIVATED,
    ACTIVATION_ANIMATION_END,
    PASSIVATION_ANIMATION_BEGIN,
    PASSIVATED,
    PASSIVATION_ANIMATION_END,
    EXIT_ANIMATION_BEGIN,
    INVISIBLE,
    EXIT_ANIMATION_END,
    DISMISS_BEGIN,
    DISMISS_END,
}

/// <summary>How a window gets along with others of its manager.</summary>
public enum SWindowType
{
    FULL,

    /// <summary>Gone for good when another window covers it.</summary>
    POPUP,

    /// <summary>Always on top; while it is there, no other window shows.</summary>
    DIALOG,

    /// <summary>Always on top; while it is there, no other window shows.</summary>
    PROGRESS,

    /// <summary>Waits for its turn by priority; while it is there, only dialogs and progress windows show.</summary>
    QUEUED_POPUP,
}

/// <summary>What becomes of the window that another one covers.</summary>
public enum SActionType
{
    None,
    Hide,
    Dismiss,
}

public sealed class SWindowStateEventArgs(IWindow window, SWindowState oldState, SWindowState state) : EventArgs
{
    public SWindowState OldState { get; } = oldState;

    public SWindowState State { get; } = state;

    public IWindow Window { get; } = window;
}
