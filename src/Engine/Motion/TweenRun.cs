using System.Numerics;

namespace Tern.Engine;

/// <summary>How a kind of tween reads the present value of its target and writes the next one.</summary>
internal sealed record TweenChannel(Func<object, Vector3> Read, Action<object, Vector3> Write);

/// <summary>The pooled state of one tween.</summary>
internal sealed class TweenRun
{
    private TaskCompletionSource? done;
    private bool begun;

    public object Target = null!;
    public TweenChannel? Channel;
    public Delegate? Callback;
    public Action<TweenRun, float>? Apply;
    public Vector3 From;
    public Vector3 To;
    public TweenPath? Path;
    public bool Shortest;
    public Ease Ease;
    public double Begin;
    public float Seconds;
    public int Rounds = 1;
    public bool Swing;
    public Action? Completed;

    /// <summary>Changes when the tween ends, so that old handles let go.</summary>
    public int Version { get; private set; }

    public bool HasEnded { get; private set; }

    public Task Done => (done ??= new TaskCompletionSource()).Task;

    public void Step(double time)
    {
        if (time < Begin) return;
        // With a little tolerance, so that a tween and a wait of the same length end in the same frame.
        var rounds = Seconds > 0 ? (time - Begin + 1e-6) / Seconds : double.PositiveInfinity;
        if (double.IsInfinity(rounds) || (Rounds >= 0 && rounds >= Rounds))
        {
            End(complete: true);
            return;
        }
        var round = Math.Floor(rounds);
        var share = (float)(rounds - round);
        Show(Swing && round % 2 == 1 ? 1 - share : share);
    }

    public void End(bool complete)
    {
        if (HasEnded) return;
        HasEnded = true;
        Version++;
        try
        {
            if (!complete) return;
            Show(Swing && Rounds > 0 && Rounds % 2 == 0 ? 0 : 1);
            Completed?.Invoke();
        }
        finally
        {
            done?.TrySetResult();
        }
    }

    public void Clear()
    {
        done = null;
        begun = false;
        HasEnded = false;
        Target = null!;
        Channel = null;
        Callback = null;
        Apply = null;
        Path = null;
        Shortest = false;
        Rounds = 1;
        Swing = false;
        Completed = null;
    }

    private void Show(float share)
    {
        if (!begun)
        {
            begun = true;
            if (Channel != null) From = Channel.Read(Target);
            if (Shortest) To = From + Nearest(To - From);
            Path?.StartAt(From);
        }
        var eased = Ease.Apply(share);
        if (Apply != null) Apply(this, eased);
        else Channel!.Write(Target, Path?.At(eased) ?? Vector3.Lerp(From, To, eased));
    }

    private static Vector3 Nearest(Vector3 turn) => new(
        MathF.IEEERemainder(turn.X, 360), MathF.IEEERemainder(turn.Y, 360), MathF.IEEERemainder(turn.Z, 360));
}
