using Quill.Common;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class WaitTests
{
    [Fact]
    public void Waits_end_in_their_frame_and_phase()
    {
        using var host = new TestHost();
        var order = new List<string>();
        var loop = host.Host.Loop;
        void Note(string name, Task wait) => Noting(name, wait).Forget();
        async Task Noting(string name, Task wait)
        {
            await wait;
            order.Add($"{name} {loop.FrameCount}");
        }

        Note("end", STask.WaitForEndOfFrame());
        Note("delay, late", STask.Delay(100, delayTiming: EFrameTiming.LateUpdate));
        Note("delay", STask.Delay(100));
        Note("two frames", STask.DelayFrame(2));
        Note("until", STask.WaitUntil(() => loop.FrameCount == 3));
        host.Frames(4, 0.05);
        Assert.Equal(["end 1", "delay 2", "two frames 2", "delay, late 2", "until 3"], order);
    }

    [Fact]
    public void A_watched_value_is_told_when_it_changes_and_a_failing_condition_fails_its_wait_only()
    {
        using var host = new TestHost();
        var owner = new STaskBase();
        var score = new[] { 3 };
        var changed = owner.WaitUntilValueChanged(score, static held => held[0]);
        var failing = owner.WaitUntil(static () => throw new InvalidOperationException());
        host.Frames(2);
        Assert.False(changed.IsCompleted);
        Assert.IsType<InvalidOperationException>(failing.Exception!.InnerException);
        score[0] = 5;
        Assert.Equal(5, host.Run(() => changed));
    }

    [Fact]
    public void An_owner_waits_again_after_its_waits_were_ended()
    {
        using var host = new TestHost();
        var owner = new STaskBase();
        owner.CancelTask();
        var first = owner.Delay(50);
        var together = owner.WhenAll([STask.Delay(80)]);
        owner.CancelTask();
        Assert.True(first.IsCanceled);
        host.Run(() => owner.Delay(50));
        host.Run(() => together);
        var shared = STask.Delay(50);
        STask.Dispose();
        Assert.True(shared.IsCanceled);
        host.Run(() => STask.Delay(50));
    }

    [Theory]
    [InlineData("runs", 3, "")]
    [InlineData("leaves", 2, "")]
    [InlineData("goes", 2, "")]
    [InlineData("breaks", 2, "Animator Play Error: broken")]
    public void Playing_a_state_always_ends(string fate, int frames, string error)
    {
        using var host = new TestHost();
        var actor = new SceneObject("actor").Add<Actor>();
        Assert.True(actor.Play(null, "show").IsCompletedSuccessfully);
        var animator = new Animator(host.Host.Loop, fate);
        host.Run(() => actor.Play(animator, "show"));
        Assert.Equal(frames, host.Host.Loop.FrameCount);
        Assert.All(host.Log.Errors, line => Assert.Contains(error, line));
        Assert.Equal(error == "" ? 0 : 1, host.Log.Errors.Count());
    }

    [Fact]
    public void What_fails_in_a_frame_is_logged_and_stops_nobody_else()
    {
        using var host = new TestHost();
        var updates = 0;
        host.Host.Loop.Updating += static () => throw new InvalidOperationException("an update");
        host.Host.Loop.Updating += () => updates++;
        host.Host.Loop.Post(static _ => throw new InvalidOperationException("a callback"), null);
        host.Host.Loop.Post(_ => updates++, null);
        Fail().Forget();
        STask.Delay(1000).Forget();
        host.Frames(1);
        STask.Dispose();
        Assert.Equal(2, updates);
        Assert.Equal(3, host.Log.Errors.Count());

        static async Task Fail()
        {
            await STask.DelayFrame(1);
            throw new InvalidOperationException("unawaited work");
        }
    }

    [Fact]
    public void A_leap_reaches_every_delay_and_every_tick()
    {
        using var host = new TestHost();
        var loop = host.Host.Loop;
        var ticks = new List<double>();
        STimerCtl.Inst.Timer1s!.Sub(() => ticks.Add(Math.Round(loop.Time, 2)));
        host.Run(async () =>
        {
            await STask.Delay(2500);
            Assert.Equal(2.5, loop.Time, 6);
            await STask.Delay(600000);
        }, limit: 700, leap: true);
        Assert.Equal(602.5, loop.Time, 6);
        Assert.Equal(602, ticks.Count);
        Assert.True(loop.FrameCount < 1300, $"{loop.FrameCount} frames");
    }

    [Fact]
    public void A_frame_at_rest_allocates_nothing()
    {
        using var host = new TestHost();
        var ticks = 0;
        STimerCtl.Inst.TimerFrame!.Sub(() => ticks++);
        new SceneObject("actor").Add<Actor>();
        STask.WaitUntil(static () => false).Forget();
        host.Frames(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        host.Frames(1000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(1100, ticks);
    }

    private sealed class Actor : SceneComponent
    {
        protected override void OnUpdate()
        {
        }
    }

    private sealed class Animator(SMainLoop loop, string fate) : IAnimator
    {
        private bool Late => loop.FrameCount >= 2;

        public bool IsDestroyed => fate == "goes" && Late;

        public string State => fate == "leaves" && Late ? "idle" : "show";

        public float NormalizedTime => fate == "breaks" && Late ? throw new InvalidOperationException("broken") : loop.FrameCount / 3f;

        public void Play(string name) => Assert.Equal("show", name);
    }
}
