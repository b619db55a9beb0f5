using System.Runtime.CompilerServices;

namespace Tern.Engine;

/// <summary>
/// One running change, as <see cref="Tweens"/> started it. Awaiting it resumes when it ends, also when it is killed.
/// A handle of a tween that has ended does nothing.
/// </summary>
public readonly struct Tween
{
    private readonly TweenRun? run;
    private readonly int version;

    internal Tween(TweenRun run)
    {
        this.run = run;
        version = run.Version;
    }

    public bool IsRunning => run != null && run.Version == version;

    /// <summary>Ends together with the tween.</summary>
    public Task Done => Live?.Done ?? Task.CompletedTask;

    private TweenRun? Live => IsRunning ? run : null;

    /// <summary>Begins so many seconds later; a tween from the present value reads it then.</summary>
    public Tween Delay(float seconds)
    {
        if (Live is { } tween) tween.Begin += seconds;
        return this;
    }

    /// <summary>Runs so many rounds, endless when negative. With <paramref name="swing"/> every second one runs back.</summary>
    public Tween Loop(int rounds = -1, bool swing = false)
    {
        if (Live is not { } tween) return this;
        tween.Rounds = rounds;
        tween.Swing = swing;
        return this;
    }

    /// <summary>Called after the last value was set, not when the tween is killed.</summary>
    public Tween OnComplete(Action callback)
    {
        if (Live is { } tween) tween.Completed += callback;
        return this;
    }

    /// <summary>Sets the last value now and ends.</summary>
    public void Complete() => Live?.End(complete: true);

    /// <summary>Ends where it is.</summary>
    public void Kill() => Live?.End(complete: false);

    public TaskAwaiter GetAwaiter() => Done.GetAwaiter();
}
