namespace Quill.Common;

/// <summary>The shared ticks of the game: every second, tenth of a second, frame and minute of game time.</summary>
public sealed class STimerCtl : SSceneSingleton<STimerCtl>
{
    public STimerEx? Timer1s { get; set; }
    public STimerEx? TimerLogic { get; set; }
    public STimerEx? TimerFrame { get; set; }
    public STimerEx? Timer1m { get; set; }

    protected override void onAwake()
    {
        Timer1s = new STimerEx(1);
        TimerLogic = new STimerEx(0.1f);
        TimerFrame = new STimerEx();
        Timer1m = new STimerEx(60);
        SHost.Current.Loop.NextTick = NextDue;
    }

    protected override void OnUpdate()
    {
        if (Destoryed) return;
        var now = (float)SHost.Current.Loop.Time;
        Tick(Timer1s, now, false);
        Tick(TimerLogic, now, false);
        Tick(TimerFrame, now, true);
        Tick(Timer1m, now, false);
        SDevTool.Inst.OnUpdate();
    }

    protected override void OnDestroy()
    {
        Timer1s?.UnsubAll();
        TimerLogic?.UnsubAll();
        TimerFrame?.UnsubAll();
        Timer1m?.UnsubAll();
        Timer1s = TimerLogic = TimerFrame = Timer1m = null;
    }

    // The tick of every frame has no time of its own: it comes as often as there are frames.
    private double NextDue() => Math.Min(Due(Timer1s), Math.Min(Due(TimerLogic), Due(Timer1m)));

    private static double Due(STimerEx? timer) => timer?.NextDue ?? double.PositiveInfinity;

    private static void Tick(STimerEx? timer, float now, bool always)
    {
        try
        {
            if (always) timer?.InvokeNow(now);
            else timer?.Invoke(now);
        }
        catch (Exception e)
        {
            // The other timers still get their tick.
            logger.Error("A tick failed.", e);
        }
    }
}
