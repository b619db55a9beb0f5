/*
 * Lets gestures be tried without a touch screen: each button has ScriptedFingers play finger
 * paths, which Gestures reads beside the real input. SDesignCtl recognises them and raises its
 * WallIndex with each swipe. OnUpdate compares that index with the one last shown and switches the
 * wall when they differ, while dots mark all present pointers.
 */
using System.Numerics;

namespace Tern.Playground;

/// <summary>Shows the wall that <see cref="SDesignCtl"/> has come to and the fingers on the screen, and plays each gesture.</summary>
internal sealed class GestureScene(Stage stage) : SceneComponent
{
    private const double TapSeconds = 0.05;
    private const double MoveSeconds = 0.6;
    private const double HoldSeconds = 2.4;
    private static readonly Vector2 Middle = new(760, 800);
    private static readonly Vector2 Way = new(160, 0);
    private static readonly Vector2 Centre = new(VirtualScreen.Width / 2, VirtualScreen.Height / 2);

    private readonly UiText told = stage.AddText();
    private readonly List<SceneObject> dots = [];
    private SDesignCtl design = null!;
    /// <summary>
    /// WallIndex starts at 0, so -1 makes the first update show the first wall.
    /// </summary>
    private int shown = -1;

    protected override void OnStart()
    {
        design = stage.Add(new SDesignCtl());
        design.Init();
        var fingers = stage.Add(new ScriptedFingers());
        // One hand plays them all.
        var gate = new UiGate();
        Offer("Tap", () => Tap(1));
        Offer("Double tap", () => Tap(2));
        Offer("Triple tap", () => Tap(3));
        Offer("Swipe", () => fingers.Touch(MoveSeconds, Push(Middle)));
        // Both fingers move 160 to the right side by side: one from 760 to 920, the other from 920
        // to 1080.
        Offer("Pan", () => fingers.Touch(MoveSeconds, Push(Middle), Push(Middle + Way)));
        // Each finger goes from 80 to 240 away from the middle, so their distance grows from 160
        // to 480, threefold.
        Offer("Scale", () => fingers.Touch(MoveSeconds, static t => Middle - Way * (0.5f + t), static t => Middle + Way * (0.5f + t)));
        Offer("Rotate", () => fingers.Touch(MoveSeconds, static t => Middle + Turned(t), static t => Middle - Turned(t)));
        // HoldSeconds must stay above the MinimumDuration of 2 that SDesignCtl asks of a long
        // press.
        Offer("Long press", () => fingers.Touch(HoldSeconds, static _ => Middle));

        void Offer(string name, Func<Task> play) => stage.AddButton(() => name, new UiCommand(play, gate));

        async Task Tap(int times)
        {
            for (var i = 0; i < times; i++) await fingers.Touch(TapSeconds, static _ => Middle);
            // Until it is clear that no other tap follows.
            await this.Delay(1000);
        }
    }

    protected override void OnUpdate()
    {
        ShowFingers();
        if (shown == design.WallIndex) return;
        shown = design.WallIndex;
        var walls = SDesignCtl.WallUids;
        // The index grows without end, so the remainder picks the wall: with 3 walls, index 4
        // shows the one at 1. There must be at least one wall.
        var uid = walls[shown % walls.Count];
        told.Text = $"{shown}: {uid}";
        SBoardView.Current.SwitchWall(SGameConfig.Inst.FindWall(uid), BoardSpace.ToBoard(Centre)).Forget();
    }

    protected override void OnDestroy() => SBoardView.Current.Close();

    private void ShowFingers()
    {
        var fingers = Gestures.Current.Pointers;
        while (dots.Count < fingers.Count) dots.Add(stage.Add("finger", "places/knob", default));
        // Dots are never removed; those beyond the present number of fingers are hidden and used
        // again later.
        for (var i = 0; i < dots.Count; i++)
        {
            dots[i].ActiveSelf = i < fingers.Count;
            if (i < fingers.Count) dots[i].Position = BoardSpace.ToBoard(fingers[i].Point);
        }
    }

    private static Func<float, Vector2> Push(Vector2 from) => share => from + Way * share;

    /// <summary>
    /// A share of 1 is a quarter turn. The length stays the same, so Rotate does not also spread
    /// the fingers.
    /// </summary>
    private static Vector2 Turned(float share) => Vector2.Transform(Way, Matrix3x2.CreateRotation(share * MathF.PI / 2));
}
