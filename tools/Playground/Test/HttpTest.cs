namespace tern.Game.Test;

/// <summary>Runs the command service by itself: it sends what waits every five seconds.</summary>
public sealed class HttpTest : SceneComponent
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(HttpTest));
    private STimerEx? timer1s;
    private STimerEx? timer5s;

    protected override void OnStart()
    {
        timer1s = new STimerEx(1);
        timer5s = new STimerEx(5);
        timer1s.Sub(onUpdate1s);
        timer5s.Sub(onUpdate5s);
        SCommandService.Inst.Start();
        logger.Debug("Start Test");
    }

    protected override void OnUpdate()
    {
        var now = (float)SHost.Current.Loop.Time;
        timer1s?.Invoke(now);
        timer5s?.Invoke(now);
    }

    private void onUpdate1s()
    {
    }

    private void onUpdate5s() => SCommandService.Inst.Tick().Forget();
}
