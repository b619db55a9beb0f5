/*
 * Checks the life of scene components, the places of nested objects and the projection of the
 * camera. Components that record or throw are added to objects, the test drives frames by hand,
 * and the recorded steps are compared in full. The geometry tests compare distances with a small
 * tolerance, because rotation and projection are not exact in floats.
 */
using System.Numerics;
using Quill.Common;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class SceneTests
{
    private const float Near = 1e-3f;

    [Fact]
    public void Components_live_with_their_object()
    {
        using var host = new TestHost();
        var above = new SceneObject("above");
        var steps = new SceneObject("actor", above).Add<Actor>().Steps;
        // Two frames give one start but two pairs of update and late.
        host.Frames(2);
        above.ActiveSelf = false;
        // The object above is inactive, so this frame adds no step; switching it off and on adds
        // only disable and enable.
        host.Frames(1);
        above.ActiveSelf = true;
        above.Destroy();
        host.Frames(1);
        Assert.Equal(["awake", "enable", "start", "update", "late", "update", "late", "disable", "enable", "disable", "destroy"], steps);
    }

    [Fact]
    public void One_that_fails_to_end_keeps_neither_the_others_nor_the_waits()
    {
        using var host = new TestHost();
        var thing = new SceneObject("thing");
        // Added first and failing in OnDisable, so the actor behind it shows whether the rest
        // still ends.
        thing.Add<Clumsy>();
        var actor = thing.Add<Actor>();
        var wait = actor.Delay(1000);
        thing.Destroy();
        Assert.Equal("destroy", actor.Steps[^1]);
        Assert.True(wait.IsCanceled);
        Assert.Single(host.Log.Errors);
    }

    [Fact]
    public void Places_follow_the_objects_above()
    {
        using var host = new TestHost();
        var box = new SceneObject("box") { Position = new Vector3(10, 5, 1), Angle = 90, Scale = new Vector2(2) };
        var card = new SceneObject("card", box) { Position = new Vector3(1, 0, 0.5f) };
        // The place (1, 0) is doubled to (2, 0), turned by 90 degrees to (0, 2) and moved to (10,
        // 7). Depth is only added, 1 + 0.5, and not scaled.
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 7, 1.5f), card.WorldPosition), Near);
        card.WorldPosition = new Vector3(10, 9, 1);
        // The way back: the offset (0, 4) is turned back to (4, 0) and halved to (2, 0).
        Assert.Equal(0, Vector3.Distance(new Vector3(2, 0, 0), card.Position), Near);
        // The card already hangs under the box, so this would close a loop.
        Assert.Throws<InvalidOperationException>(() => box.Parent = card);
    }

    [Fact]
    public void The_camera_projects_there_and_back_and_sees_what_is_in_front_of_it()
    {
        var camera = new PinholeCamera();
        var card = new Vector3(3, -2, 1.5f);
        var screen = camera.WorldToScreen(card);
        // The depth in Z has to be handed back, since a point on the screen alone stands for a
        // whole ray.
        Assert.Equal(0, Vector3.Distance(card, camera.ScreenToWorld(new Vector2(screen.X, screen.Y), screen.Z)), Near);
        Assert.True(camera.Sees(card));
        Assert.False(camera.Sees(new Vector3(40, 0, 0)));
        // One unit behind the camera, where a projection without a check of depth could still land
        // on the screen.
        Assert.False(camera.Sees(camera.Position - new Vector3(0, 0, 1)));
    }

    private sealed class Actor : SceneComponent
    {
        public List<string> Steps { get; } = [];

        protected override void OnAwake() => Steps.Add("awake");

        protected override void OnEnable() => Steps.Add("enable");

        protected override void OnStart() => Steps.Add("start");

        protected override void OnUpdate() => Steps.Add("update");

        protected override void OnLateUpdate() => Steps.Add("late");

        protected override void OnDisable() => Steps.Add("disable");

        protected override void OnDestroy() => Steps.Add("destroy");
    }

    private sealed class Clumsy : SceneComponent
    {
        protected override void OnDisable() => throw new InvalidOperationException();
    }
}
