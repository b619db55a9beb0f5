/*
 * Checks the pools of scene objects, the endless ground and the curves of the kit. The pool of
 * things asks View where the viewer is and how near a thing must be, and is driven by the timers,
 * so a test moves View.At and calls Pass before it looks at the result. Sprites come from the
 * global SGoPool and need a template registered first.
 */
using System.Numerics;
using Quill.Common;
using Quill.Game;
using Tern.Tests;

namespace Tern.Kit.Tests;

public sealed class WorldTests
{
    private static readonly Quaternion Straight = Quaternion.Identity;

    /// <summary>
    /// Things get a scene object within 6 of the view and lose it beyond 7. At a distance of 6.5
    /// the second thing gets none, while the first, which has one already, keeps it.
    /// </summary>
    [Fact]
    public void Things_have_a_scene_object_only_near_the_view_and_keep_their_numbers()
    {
        using var test = new TestHost();
        var (view, timers) = (new View(), new STimerMgr1());
        var pool = new SDoPool<Thing>(view, timers);
        Thing[] things = [pool.Alloc(default, Straight), pool.Alloc(new Vector3(6.5f, 0, 0), Straight), pool.Alloc(default, Straight)];
        Assert.Equal([1, 2, 3], things.Select(static thing => thing.Uid));
        Pass(test, timers);
        Assert.True(things[0].gameObject != null && things[1].gameObject == null);

        // Between both borders it keeps what it has.
        view.At = new Vector3(-6.5f, 0, 0);
        Pass(test, timers);
        Assert.NotNull(things[0].gameObject);
        view.At = new Vector3(-7.5f, 0, 0);
        Pass(test, timers);
        Assert.Null(things[0].gameObject);

        Assert.True(pool.Recycle(things[1]));
        // Recycling twice is refused; otherwise the same thing could be handed out to two owners.
        Assert.False(pool.Recycle(things[1]));
        Assert.Same(things[1], pool.Alloc(default, Straight));
        pool.RecycleAll();
        Assert.Equal(0, pool.BusyCount);
    }

    [Fact]
    public void A_sprite_fades_and_returns_to_its_pool()
    {
        using var test = new TestHost();
        SResourceMgr.Inst.AddTemplate(new GoTemplate("spark", static made =>
        {
            made.Add(new Tern.Engine.SpriteRenderer());
            made.Add(new SGo2DCtl());
        }));
        var ctl = SGoPool.Inst.Alloc2DCtl<SGo2DCtl>("spark", default, Straight)!;
        ctl.SetScale(2);
        ctl.SetFlipX(true);
        ctl.SetFlipX(true);
        ctl.SetScale(3);
        // Flipping sets a state and does not toggle, so the second call changes nothing. The later
        // scale of 3 keeps the flip and gives -3 across.
        Assert.Equal(new Vector2(-3, 3), ctl.Object.Scale);
        ctl.SetCollider(2, 0, 0, 1, 1);
        ctl.SetCollider(2, 0, 0, 1, 0);
        Assert.False(ctl.GetBc2d(false)!.Enabled);

        var sprite = ctl.GetSprite()!;
        ctl.SetAutoRecycle(2, 0.5f);
        // The first setting stands and this one is ignored. Of the 2 seconds in which alpha goes
        // from 1 to 0.5, one has passed at the first check, which makes 0.75. After 2.1 seconds
        // the sprite is back in its pool.
        ctl.SetAutoRecycle(9, 1);
        test.Pass(1);
        ctl.OnRecycleUpdate(0);
        Assert.Equal(0.75f, sprite.Alpha, 0.01f);
        test.Pass(1.1);
        ctl.OnRecycleUpdate(0);
        Assert.Equal(0, SGoPool.Inst.BusyCount("spark"));
        Assert.Same(ctl, SGoPool.Inst.Alloc2DCtl<SGo2DCtl>("spark", default, Straight));
    }

    [Fact]
    public void The_ground_follows_a_point_for_ever()
    {
        using var test = new TestHost();
        GameEnv.Inst.Init(40, 1, 2);
        var map = new MapMgr(null);
        // Walks to (399, -199.5), far beyond the 40 given to Init. The ground must never be more
        // than half of that, 20, away from the point.
        for (var step = 0; step < 400; step++)
        {
            var at = new Vector3(step, -step / 2f, 0);
            map.DoUpdate(at);
            // A second update at the same place must not move the ground once more.
            map.DoUpdate(at);
            Assert.True(MathF.Abs(map.currentBgGo.Position.X - at.X) <= 20 && MathF.Abs(map.currentBgGo.Position.Y - at.Y) <= 20, $"{step}");
        }
    }

    /// <summary>
    /// The frame moves the clock first, then the timers let the pool look at the distances again.
    /// </summary>
    private static void Pass(TestHost test, STimerMgr1 timers)
    {
        test.Frames(1);
        timers.DoUpdate(true);
    }

    private sealed class Thing : SDObject;

    private sealed class View : IDoPool
    {
        public Vector3 At { get; set; }

        public Vector3 GetPostion() => At;

        /// <summary>
        /// The gap between this 6 and the 7 below keeps a thing at the border from being made and
        /// destroyed over and over.
        /// </summary>
        public Vector2 GetGoActivedSize() => new(6);

        public Vector2 GetGoRecycledSize() => new(7);

        public SceneObject AllocGo(SDObject sdo, Vector3 position, Quaternion rotation) => new("thing") { Position = position };

        public void RecycleGo(SceneObject objGo) => objGo.Destroy();

        public bool IsAllocGoOn() => true;
    }

    [Fact]
    public void A_curve_leads_through_its_middle()
    {
        Vector3[] curve = [Vector3.Zero, new(1, 2, 0), new(2, 0, 0)];
        // Point 1 of 4 lies at the middle of the curve: half of (1, 2, 0) and a quarter of each
        // end give (1, 1, 0).
        Assert.Equal(new Vector3(1, 1, 0), BezierUtils.GetBeizerPointList(4, curve)[1]);
        Assert.Equal(new Vector3(1, 0, 0), BezierUtils.FindPointD(curve[0], curve[2], new Vector3(1, 5, 0), 0));
    }

    /// <summary>
    /// With both vectors zero the flight stays on its line. Its path has 5 points, of which index 1
    /// is the start and the last is the target. With 0 as the last argument only 2 points are left,
    /// whatever the vectors say.
    /// </summary>
    [Fact]
    public void Flights_bend_between_their_ends()
    {
        using var host = new TestHost();
        var target = new Vector3(9, 0, 0);
        var straight = BezierUtils.GeneratePath(Vector3.Zero, target, Vector3.Zero, Vector3.Zero, 1);
        Assert.Equal(5, straight.Length);
        Assert.Equal(Vector3.Zero, straight[1]);
        Assert.Equal(target, straight[^1]);
        Assert.All(straight, point => Assert.Equal(0, point.Y));
        Assert.Equal(2, BezierUtils.GeneratePath(Vector3.Zero, target, -Vector3.One, Vector3.One, 0).Length);
    }
}
