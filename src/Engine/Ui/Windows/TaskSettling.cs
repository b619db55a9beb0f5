namespace Quill.UI;

internal static class TaskSettling
{
    /// <summary>
    /// Waits for a step of a window. Its failure is the window's to report; the next step comes all the same.
    /// </summary>
    public static async Task Settle(this Task step) => await step.ConfigureAwait(
        ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
}
