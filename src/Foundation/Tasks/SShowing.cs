namespace Quill.Common;

/// <summary>
/// Base of what comes onto the screen and leaves it: its waits, its seconds and its frames belong to a showing and end when
/// it hides.
/// </summary>
public abstract class SShowing : STaskBase
{
    private readonly List<(STimerEx Timer, Action Tick)> ticks = [];

    /// <summary>Called as soon as it shows and then each second until it hides: the place for countdowns.</summary>
    protected virtual void OnSecond()
    {
    }

    /// <summary>Calls an action in each frame of this showing.</summary>
    protected void EachFrame(Action aTick) => Tick(STimerCtl.Inst.TimerFrame, aTick);

    protected void BeginShowing()
    {
        // One second that fails must not be the last.
        Tick(STimerCtl.Inst.Timer1s, OnSecond);
        OnSecond();
    }

    protected void EndShowing()
    {
        foreach (var (timer, tick) in ticks) timer.Unsub(tick);
        ticks.Clear();
        CancelTask();
    }

    private void Tick(STimerEx? aTimer, Action aTick)
    {
        if (aTimer == null) return;
        aTimer.Sub(aTick);
        ticks.Add((aTimer, aTick));
    }
}
