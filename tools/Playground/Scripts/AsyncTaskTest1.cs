namespace Tern.Playground;

/// <summary>Waits in game time, once for each time that its object is switched on.</summary>
internal sealed class AsyncTaskTest1 : SceneComponent
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(AsyncTaskTest1));

    protected override void OnEnable() => Run().Forget();

    private async Task Run()
    {
        logger.Debug("Test Begin");
        await this.Delay(5000);
        logger.Debug("Test 5000ms Later");
        Object.ActiveSelf = true;
        logger.Debug("Set Active");
    }
}
