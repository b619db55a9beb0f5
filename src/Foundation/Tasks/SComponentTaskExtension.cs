/*
 * Gives components the waits of the host's loop, bound to their DestroyToken. Most methods only
 * pass that token on to the loop or to SWaits, which do the waiting. Play builds on them: it
 * starts an animator state, lets a frame pass and then polls Ended. The waits keep no state here.
 */
namespace Quill.Common;

/// <summary>Waits that end cancelled when the component's scene object is destroyed.</summary>
public static class SComponentTaskExtension
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SComponentTaskExtension));

    /// <summary>
    /// Takes milliseconds of the loop's time; SWaits picks the way to wait by delayTiming.
    /// </summary>
    public static Task Delay(this SceneComponent behaviour, int millisecondsDelay, bool ignoreTimeScale = false,
        EFrameTiming delayTiming = EFrameTiming.Update, bool cancelImmediately = true) =>
        SWaits.Delay(millisecondsDelay, delayTiming, behaviour.DestroyToken, cancelImmediately);

    public static Task DelayFrame(this SceneComponent behaviour, int delayFrameCount,
        EFrameTiming delayTiming = EFrameTiming.Update, bool cancelImmediately = true) =>
        SHost.Current.Loop.DelayFrame(delayFrameCount, delayTiming, behaviour.DestroyToken, cancelImmediately);

    public static Task WaitUntil(this SceneComponent behaviour, Func<bool> predicate,
        EFrameTiming timing = EFrameTiming.Update, bool cancelImmediately = true) =>
        SHost.Current.Loop.WaitUntil(predicate, timing, behaviour.DestroyToken, cancelImmediately);

    /// <summary>
    /// Compares against the value that predicate gives at the time of the call, and yields the
    /// first different one.
    /// </summary>
    public static Task<TValue> WaitUntilValueChanged<TTarget, TValue>(this SceneComponent behaviour, TTarget target,
        Func<TTarget, TValue> predicate, EFrameTiming timing = EFrameTiming.Update, bool cancelImmediately = true) =>
        SWaits.ValueChanged(target, predicate, timing, behaviour.DestroyToken, cancelImmediately);

    /// <summary>
    /// Here the component is both the target that is watched and the owner whose end cancels the
    /// wait.
    /// </summary>
    public static Task<TValue> WaitUntilValueChanged<TComponent, TValue>(this TComponent behaviour,
        Func<TComponent, TValue> predicate, EFrameTiming timing = EFrameTiming.Update, bool cancelImmediately = true)
        where TComponent : SceneComponent =>
        SWaits.ValueChanged(behaviour, predicate, timing, behaviour.DestroyToken, cancelImmediately);

    /// <summary>
    /// Zero frames with the EndOfFrame timing mean the end of a frame, not a count of frames to
    /// skip.
    /// </summary>
    public static Task WaitForEndOfFrame(this SceneComponent behaviour, bool cancelImmediately = true) =>
        SHost.Current.Loop.DelayFrame(0, EFrameTiming.EndOfFrame, behaviour.DestroyToken, cancelImmediately);

    public static Task WhenAll(this SceneComponent behaviour, IEnumerable<Task> tasks) => Task.WhenAll(tasks);

    /// <summary>Waits for work that runs on its own. When the object is destroyed first, what stands after the wait is dropped.</summary>
    public static Task While(this SceneComponent behaviour, Task aWork) => aWork.WaitAsync(behaviour.DestroyToken);

    /// <summary>Plays a state and ends when it has run once, has been left, or its animator is gone.</summary>
    public static async Task Play(this SceneComponent behaviour, IAnimator? aAnimator, string aName)
    {
        // With no animator there is nothing to wait for, so the task completes at once.
        if (aAnimator is null or { IsDestroyed: true }) return;
        aAnimator.Play(aName);
        // Ended takes any state other than aName as the end, so it is first asked a frame after
        // Play.
        await behaviour.DelayFrame(1);
        await behaviour.WaitUntil(() => Ended(aAnimator, aName));
    }

    internal static bool Ended(IAnimator animator, string name)
    {
        try
        {
            // A destroyed animator is recognised first, before its state is read. A time of 0.4
            // keeps the wait going, 1 or more ends it.
            return animator.IsDestroyed || animator.State != name || animator.NormalizedTime >= 1;
        }
        catch (Exception e)
        {
            logger.Error("Animator Play Error: " + e.Message);
            // Counts as ended, so that an animator that throws does not fail or prolong the wait.
            return true;
        }
    }
}
