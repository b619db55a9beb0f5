namespace Quill.Common;

/// <summary>What the disk can do while the game goes on, one after the other: no frame waits for it.</summary>
public sealed class DiskQueue
{
    private readonly Lock adding = new();
    private Task last = Task.CompletedTask;

    /// <summary>Ends, or fails, as the work does.</summary>
    public Task Add(Action work)
    {
        lock (adding) return last = last.ContinueWith(_ => work(), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
    }

    /// <summary>Waits until nothing is left. Who cares for a failure has the task.</summary>
    public void Finish()
    {
        Task left;
        lock (adding) left = last;
        ((IAsyncResult)left).AsyncWaitHandle.WaitOne();
    }
}
