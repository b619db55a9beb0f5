namespace Quill.Common;

public static class TaskExtension
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(TaskExtension));

    /// <summary>Lets work run that nobody awaits. Its failure is logged; a cancellation is an ordinary end.</summary>
    public static void Forget(this Task task)
    {
        if (task.IsCompletedSuccessfully || task.IsCanceled) return;
        _ = Watch(task);
    }

    /// <summary>Waits for work whose failure somebody else reports; what follows comes all the same.</summary>
    public static async Task Settle(this Task task) => await task.ConfigureAwait(
        ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);

    /// <summary>
    /// Waits for an answer that somebody else takes their time for. Once the end of its listener has come, what follows is
    /// dropped, even if the answer was there in the same frame.
    /// </summary>
    public static async Task<T> HeardUntil<T>(this Task<T> task, CancellationToken end)
    {
        var answer = await task.WaitAsync(end);
        end.ThrowIfCancellationRequested();
        return answer;
    }

    private static async Task Watch(Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception e)
        {
            logger.Error("Work that nobody awaited failed.", e);
        }
    }
}
