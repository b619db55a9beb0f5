namespace Quill.Common;

/// <summary>
/// Base of what comes onto the screen and leaves it: its waits and its seconds belong to a showing and end when it hides.
/// </summary>
public abstract class SShowing : STaskBase
{
    private STimerEx? seconds;

    /// <summary>Called as soon as it shows and then each second until it hides: the place for countdowns.</summary>
    protected virtual void OnSecond()
    {
    }

    /// <summary>Waits for work that runs on its own. When this hides first, what stands after the wait is dropped.</summary>
    protected Task While(Task aWork) => aWork.WaitAsync(CancelSource.Token);

    protected void BeginShowing()
    {
        StopSeconds();
        OnSecond();
        seconds = STimerCtl.Inst.Timer1s;
        seconds?.Sub(OnSecond);
    }

    protected void EndShowing()
    {
        StopSeconds();
        CancelTask();
    }

    private void StopSeconds()
    {
        seconds?.Unsub(OnSecond);
        seconds = null;
    }
}
