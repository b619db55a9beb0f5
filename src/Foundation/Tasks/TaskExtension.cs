using tern.Log;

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
