using Quill.Common;
using tern.Game;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class SingletonTests
{
    private static readonly List<string> Events = [];

    [Fact]
    public void Instances_belong_to_their_host_and_end_in_the_order_of_their_making()
    {
        using var first = new TestHost();
        Events.Clear();
        var outer = Outer.Inst;
        Assert.Same(outer, Outer.Inst);
        Assert.Equal(["inner", "outer"], Events);
        using (var second = new TestHost()) Assert.NotSame(outer, Outer.Inst);
        Assert.Same(outer, Outer.Inst);

        Events.Clear();
        SSingletonManager.DisposeAll();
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
        Assert.True(Fragile.Inst.Ready);
        var model = Model.Inst;
        Fragile.Fails = true;
        SSingletonManager.DisposeAll();
        Fragile.Fails = false;
        Assert.True(model.Destoryed);
        Assert.False(Model.Exist());
        Assert.Single(host.Log.Errors);
    }

    [Fact]
    public void Disposing_ends_the_waits_of_the_instance_only()
    {
        using var host = new TestHost();
        var model = Model.Inst;
        var own = Outer.Inst.Delay(1000);
        var lazy = model.Delay(1000);
        var shared = STask.Delay(1000);
        Outer.Inst.Dispose();
        Assert.True(own.IsCanceled);
        model.Dispose();
        Assert.False(lazy.IsCompleted);
        host.Pass(1.1);
        Assert.True(lazy.IsCanceled);
        Assert.True(shared.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_controller_lives_on_its_own_object_and_dies_with_it()
    {
        using var host = new TestHost();
        var scene = SceneWorld.Current.Open("one");
        SceneWorld.Current.ActiveScene = scene;
        var controller = Controller.Inst;
        scene.Unload();
        Assert.Same(controller, Controller.Inst);
        var wait = controller.Delay(500);
        controller.Object.Destroy();
        Assert.True(wait.IsCanceled);
        Assert.NotSame(controller, Controller.Inst);
    }

    private sealed class Outer : SSingleton<Outer>
    {
        protected override void onInit()
        {
            _ = Inner.Inst;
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
