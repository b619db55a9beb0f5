using System.Runtime.CompilerServices;

namespace Quill.UI;

/// <summary>Lets <c>await window.Show(false)</c> resume with the finish callbacks of the transition.</summary>
public readonly struct TransitionAwaiter : ICriticalNotifyCompletion
{
    private readonly STransition transition;

    public TransitionAwaiter(STransition transition)
    {
        ArgumentNullException.ThrowIfNull(transition);
        this.transition = transition;
    }

    public bool IsCompleted => transition.IsDone || transition.IsCancelled;

    public void GetResult()
    {
        if (transition.IsDone) return;
        if (transition.IsCancelled) throw new OperationCanceledException();
        throw new InvalidOperationException("The task is not finished yet");
    }

    public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

    public void UnsafeOnCompleted(Action continuation)
    {
        ArgumentNullException.ThrowIfNull(continuation);
        transition.Resume(continuation);
    }
}
