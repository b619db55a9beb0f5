using System.Numerics;
using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.Playground;

namespace Tern.Tests;

public sealed class PlaygroundTests
{
    private static readonly Vector3[] Points = [new(1, 2, 3), new(5, -2, 0), new(9, 6, -3), new(-7, 10, 1)];

    [Theory]
    [InlineData(0, 1, 2, 1, 2)]
    [InlineData(0.5f, 5, 1, 4.5f, 3)]
    [InlineData(1, 9, 6, -7, 10)]
    public void Curves_begin_and_end_at_their_outer_points(float t, float x2, float y2, float x3, float y3)
    {
        var (quadratic, cubic) = (BezierMath.Bezier_2(Points[0], Points[1], Points[2], t), BezierMath.Bezier_3(Points[0], Points[1], Points[2], Points[3], t));
        Assert.Equal((x2, y2, x3, y3), (quadratic.X, quadratic.Y, cubic.X, cubic.Y));
    }

    [Fact]
    public void Keys_are_sorted_by_length_and_then_by_their_characters() =>
        Assert.Equal(["B", "a", "w1", "w2", "w10"], new[] { "w10", "a", "w2", "B", "w1" }.Order(new DataKeyComparer()));

    [Fact]
    public void Every_scene_runs_without_a_failure() => Play((test, driver) =>
    {
        foreach (var row in Scenes.All)
        {
            ScenePictures.Run(driver, row).Close();
            UiRoot.Current.Child("Menu")!.Destroy();
            driver.Pass(1);
            Assert.True(!test.Log.Errors.Any(), $"{row.Name}: {test.Log.Errors.FirstOrDefault()}");
        }
    });

    [Fact]
    public void A_press_in_the_list_opens_a_scene_and_its_cross_leads_back() => Play((test, driver) =>
    {
        PlaygroundGame.ShowMenu();
        driver.Tap("MenuRow");
        driver.Tap("close");
        driver.WaitFor(static () => UiRoot.Current.PressPoint("MenuRow") != null, "the list");
        Assert.Null(SceneWorld.Current.Find<Stage>());

        // Also while its level is still being dealt.
        for (var frames = 0; frames < 6; frames++)
        {
            UiRoot.Current.Child("Menu")!.Destroy();
            PlaygroundGame.Open(Scenes.Find("board")!).Forget();
            test.Frames(frames);
            SceneWorld.Current.Find<Stage>()!.Close();
            driver.Pass(1);
            Assert.Null(SceneWorld.Current.Find<SAnimationEditorCtl>());
        }
        Assert.Empty(test.Log.Errors);
    });

    [Fact]
    public void A_swipe_goes_on_by_one_wall_and_several_taps_count_as_one_gesture() => Play((test, driver) =>
    {
        var design = new SceneObject("design").Add<SDesignCtl>();
        design.Init();
        for (var i = 0; i < 3; i++) driver.Drag(new Vector2(300, 900), new Vector2(700, 900));
        Assert.Equal(3, design.WallIndex);
        Assert.Equal(SGameConfig.Inst.Walls.Count, SDesignCtl.WallUids.Count);
        Assert.Equal(["w2", "w3", "w5", "w11"], SDesignCtl.WallUids.Take(4));

        driver.Tap(new Vector2(500, 900));
        driver.Tap(new Vector2(500, 900));
        driver.Pass(1);
        var ended = test.Log.Lines.Select(static row => row.Line).Where(static line => line.Contains("TapGesture Ended")).ToArray();
        Assert.Contains("DoubleTapGestureCallback", Assert.Single(ended));

        design.Object.Destroy();
        driver.Drag(new Vector2(300, 900), new Vector2(700, 900));
        Assert.Equal(3, design.WallIndex);
    });

    private static void Play(Action<TestHost, GameDriver> play)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Run(PlaygroundGame.Prepare);
            play(test, driver);
            SSingletonManager.DisposeAll();
        });
    }
}
