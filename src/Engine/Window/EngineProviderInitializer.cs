namespace Quill.Main;

/// <summary>Gives the failures of work that nobody awaits a place to be seen. Runs once, before anything else.</summary>
public static class EngineProviderInitializer
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(EngineProviderInitializer));
    private static readonly Action<Exception> LogError = static e => logger.Error("Work that nobody awaited failed.", e);
    private static Action<Exception>? handler;

    public static void SetDefaultObservableSystem() => SetDefaultObservableSystem(LogError);

    /// <summary>A later handler takes the place of the earlier one.</summary>
    public static void SetDefaultObservableSystem(Action<Exception> unhandledExceptionHandler)
    {
        if (Interlocked.Exchange(ref handler, unhandledExceptionHandler) != null) return;
        TaskScheduler.UnobservedTaskException += static (_, failure) =>
        {
            failure.SetObserved();
            handler?.Invoke(failure.Exception);
        };
    }
}
