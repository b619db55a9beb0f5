/*
 * Checks when singletons are made, to which host they belong and how they end. Asking for Inst
 * makes the instance of the current host on first use; Dispose ends one, and
 * SSingletonManager.DisposeAll ends those of the host. The private classes below play the parts:
 * some note their start and end in Events, some fail on demand, one makes another while ending,
 * and two need each other. Static switches outlive a test, so the tests set them back.
 */
using Quill.Common;
using tern.Game;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class SingletonTests
{
    /// <summary>
    /// Shared by the tests of the class, which xUnit runs one after another; a test that reads it
    /// must clear it first.
    /// </summary>
    private static readonly List<string> Events = [];

    [Fact]
    public void Instances_belong_to_their_host_and_end_in_the_order_of_their_making()
    {
        using var first = new TestHost();
        Events.Clear();
        var outer = Outer.Inst;
        Assert.Same(outer, Outer.Inst);
        // Outer asks for Inner during its own start, so Inner is ready first.
        Assert.Equal(["inner", "outer"], Events);
        // The second host makes an Outer of its own, and after its end the first host's instance
        // is current again.
        using (var second = new TestHost()) Assert.NotSame(outer, Outer.Inst);
        Assert.Same(outer, Outer.Inst);

        Events.Clear();
        SSingletonManager.DisposeAll();
        // The order of the ends is that in which the starts were completed: Inner before Outer,
        // although Outer was asked for first.
        Assert.Equal(["inner ends", "outer ends"], Events);
        Assert.True(outer.Destoryed);
        Assert.NotSame(outer, Outer.Inst);
    }

    [Fact]
    public void A_failing_start_leaves_nothing_behind_and_a_failing_end_stops_nobody()
    {
        using var host = new TestHost();
        Fragile.Fails = true;
        Assert.Throws<InvalidOperationException>(() => Fragile.Inst);
        Fragile.Fails = false;
        // The failed instance was not kept, so this makes a new one whose start runs to the end.
        Assert.True(Fragile.Inst.Ready);
        var model = Model.Inst;
        Fragile.Fails = true;
        // Fragile was made before Model and throws while ending; the failure must go to the log
        // and Model must still be ended.
        SSingletonManager.DisposeAll();
        Fragile.Fails = false;
        Assert.True(model.Destoryed);
        // Exist asks without making an instance, which Inst would do.
        Assert.False(Model.Exist());
        Assert.Single(host.Log.Errors);
    }

    [Fact]
    public void Disposing_ends_the_waits_of_the_instance_only()
    {
        using var host = new TestHost();
        var model = Model.Inst;
        var own = Outer.Inst.Delay(1000);
        var lazy = model.Delay(3600000);
        var shared = STask.Delay(1000);
        Outer.Inst.Dispose();
        // The wait of Outer is cancelled at once, that of the model only when the next frame runs.
        Assert.True(own.IsCanceled);
        model.Dispose();
        Assert.False(lazy.IsCompleted);
        host.Frames(1);
        Assert.True(lazy.IsCanceled);
        // Goes past the 1000 milliseconds of the shared wait, which belongs to no instance and so
        // must finish normally.
        host.Pass(1.1);
        Assert.True(shared.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_controller_lives_on_its_own_object_and_dies_with_it()
    {
        using var host = new TestHost();
        var scene = SceneWorld.Current.Open("one");
        SceneWorld.Current.ActiveScene = scene;
        // Made while scene "one" is active, yet it must survive the unloading of that scene.
        var controller = Controller.Inst;
        scene.Unload();
        Assert.Same(controller, Controller.Inst);
        var wait = controller.Delay(500);
        controller.Object.Destroy();
        Assert.True(wait.IsCanceled);
        Assert.NotSame(controller, Controller.Inst);
    }

    [Fact]
    public void Whoever_holds_an_ended_instance_cannot_end_its_successor()
    {
        using var host = new TestHost();
        var service = Outer.Inst;
        service.Dispose();
        var next = Outer.Inst;
        // A second Dispose on the old instance must leave the new one alone.
        service.Dispose();
        Assert.False(next.Destoryed);
        Assert.Same(next, Outer.Inst);

        var twin = new SceneObject("twin").Add<Controller>();
        var second = new SceneObject("twin").Add<Controller>();
        // The component added last becomes the instance, but the earlier one is not forgotten: the
        // reset has to end both.
        Assert.Same(second, Controller.Inst);
        SSingletonManager.DisposeAll();
        Assert.True(twin.IsDestroyed && second.IsDestroyed);
    }

    [Fact]
    public void What_comes_into_being_during_a_reset_ends_with_the_next()
    {
        using var host = new TestHost();
        _ = Reviving.Inst;
        SSingletonManager.DisposeAll();
        // Model was made by the ending of Reviving, after the reset had begun. It stays until the
        // next reset, which finds no Reviving to make another.
        Assert.True(Model.Exist());
        SSingletonManager.DisposeAll();
        Assert.False(Model.Exist());
    }

    [Fact]
    public async Task Games_that_begin_at_once_do_not_wait_for_each_other()
    {
        // Each thread makes one of the two first, and both need the other one.
        using var barrier = new Barrier(2);
        var games = new[] { true, false }.Select(left => Task.Run(() =>
        {
            using var host = new TestHost();
            Meeting.Barrier = barrier;
            if (left) Assert.True(Left.Inst.Met);
            else Assert.True(Right.Inst.Met);
        })).ToArray();
        // Should the two threads block each other, this limit turns the hang into a failed test.
        await Task.WhenAll(games).WaitAsync(TimeSpan.FromSeconds(20));
    }

    private static class Meeting
    {
        /// <summary>
        /// Kept per thread, so each game has its own mark of whether it has met the other.
        /// </summary>
        [ThreadStatic] public static Barrier? Barrier;

        public static void Wait()
        {
            var barrier = Barrier;
            // Cleared before waiting, because the same thread comes here again when it makes the
            // second singleton; another signal would wait for a partner that may not come.
            Barrier = null;
            barrier?.SignalAndWait(TimeSpan.FromSeconds(10));
        }
    }

    private sealed class Left : SSingleton<Left>
    {
        public bool Met { get; private set; }

        protected override void onInit()
        {
            // Both threads are inside a start once this returns. A lock shared between hosts would
            // now leave each waiting for the other.
            Meeting.Wait();
            Met = Right.Inst != null;
        }
    }

    private sealed class Right : SSingleton<Right>
    {
        public bool Met { get; private set; }

        protected override void onInit()
        {
            Meeting.Wait();
            // Inside the start of Left this finds Left still being made and must return it, or the
            // two would call each other without end.
            Met = Left.Inst != null;
        }
    }

    private sealed class Reviving : SSingleton<Reviving>
    {
        protected override void onDispose() => _ = Model.Inst;
    }

    private sealed class Outer : SSingleton<Outer>
    {
        protected override void onInit()
        {
            _ = Inner.Inst;
            // During its own start the instance is already the one that Inst gives.
            Assert.Same(this, Inst);
            Events.Add("outer");
        }

        protected override void onDispose() => Events.Add("outer ends");
    }

    private sealed class Inner : SSingleton<Inner>
    {
        protected override void onInit() => Events.Add("inner");

        protected override void onDispose() => Events.Add("inner ends");
    }

    private sealed class Fragile : SSingleton<Fragile>
    {
        [ThreadStatic] public static bool Fails;

        public bool Ready { get; private set; }

        protected override void onInit()
        {
            if (Fails) throw new InvalidOperationException();
            Ready = true;
        }

        protected override void onDispose()
        {
            if (Fails) throw new InvalidOperationException();
        }
    }

    private sealed class Model : SSingletonModel<Model>;

    private sealed class Controller : SSceneSingleton<Controller>;
}
