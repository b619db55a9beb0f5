/*
 * Keeps the running tweens of a host in a list and steps them once per frame. Take hands out a run
 * for the caller to fill in, Kill and Step only mark runs as ended, and the end of Update alone
 * removes them and puts them up for reuse.
 */
namespace Tern.Engine;

/// <summary>The tweens of one host. Ended ones are kept for the next, so that a running game allocates none.</summary>
internal sealed class TweenPool(SMainLoop loop)
{
    private readonly List<TweenRun> running = [];
    private readonly Stack<TweenRun> free = new();

    public TweenRun Take(object target, float seconds, Ease ease)
    {
        ArgumentNullException.ThrowIfNull(target);
        // A reused run was cleared but keeps its Version, so handles from its earlier use stay
        // dead.
        var run = free.TryPop(out var used) ? used : new TweenRun();
        run.Target = target;
        run.Seconds = seconds;
        run.Ease = ease;
        run.Begin = loop.Time;
        running.Add(run);
        return run;
    }

    public void Kill(object target, bool complete)
    {
        // A callback may start a new tween of the same target; that one stays.
        for (int i = 0, count = running.Count; i < count; i++)
            if (!running[i].HasEnded && ReferenceEquals(running[i].Target, target)) running[i].End(complete);
    }

    public bool IsRunning(object target)
    {
        foreach (var run in running)
            if (!run.HasEnded && ReferenceEquals(run.Target, target)) return true;
        return false;
    }

    public void Update()
    {
        // The count is fixed first: tweens that callbacks start are appended and wait for the next
        // frame.
        for (int i = 0, count = running.Count; i < count; i++)
        {
            var run = running[i];
            if (run.HasEnded) continue;
            if (run.Target is ITweenTarget { IsDestroyed: true } or SceneObject { IsDestroyed: true }) run.End(complete: false);
            else run.Step(loop.Time);
        }
        // Moves the survivors forward in their order, only after stepping, so that indexes hold
        // while callbacks run.
        var kept = 0;
        for (var i = 0; i < running.Count; i++)
        {
            var run = running[i];
            if (!run.HasEnded)
            {
                running[kept++] = run;
                continue;
            }
            run.Clear();
            free.Push(run);
        }
        running.RemoveRange(kept, running.Count - kept);
    }
}
