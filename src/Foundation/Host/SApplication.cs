namespace Quill.Common;

/// <summary>What the window tells the game of itself: focus, pause and the end.</summary>
public sealed class SApplication
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SApplication));
    private static readonly SPerHost<SApplication> Hosts = new(static _ => new SApplication());

    public static SApplication Current => Hosts.Current;

    public event Action<bool>? FocusChanged;

    /// <summary>Game time stands still while paused.</summary>
    public event Action<bool>? PauseChanged;

    public event Action? Quitting;

    public bool HasFocus { get; private set; } = true;

    public bool IsPaused { get; private set; }

    /// <summary>Set by <see cref="Quit"/>; the window closes at the end of the frame.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Why the game had to end, in words for the player; none when it ends as it should.</summary>
    public string? Failure { get; private set; }

    /// <summary>A phone can; a desktop has nothing for it.</summary>
    public bool CanVibrate { get; set; }

    /// <summary>Pictures a second; from 60 on as many as the display shows.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>Samples that smooth the edges of what is drawn; 1 for none.</summary>
    public int Samples { get; set; } = 1;

    public void SetFocus(bool focus)
    {
        if (HasFocus == focus) return;
        HasFocus = focus;
        Tell(FocusChanged, focus);
    }

    public void SetPaused(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        Tell(PauseChanged, paused);
    }

    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        foreach (var call in Quitting?.GetInvocationList() ?? []) Try((Action)call);
    }

    /// <summary>Ends the game, which cannot go on and has no screen left to say so.</summary>
    public void Fail(string message)
    {
        Failure ??= message;
        Quit();
    }

    private static void Tell(Action<bool>? calls, bool value)
    {
        foreach (var call in calls?.GetInvocationList() ?? []) Try(() => ((Action<bool>)call)(value));
    }

    private static void Try(Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            logger.Error("A step of the window's change failed.", e);
        }
    }
}
