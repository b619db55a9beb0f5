/*
 * Registers a set of gestures with the shared Gestures.Current, logs each of their updates and
 * counts finished swipes in WallIndex. Whoever adds the script has to call Init, since no gesture
 * exists before that. Each gesture goes through Add, which also notes it in the list that Dispose
 * uses to take them all out again when the script is destroyed.
 */
using System.Numerics;

namespace Tern.Playground;

/// <summary>Knows a full set of gestures, logs what they tell, and goes through the walls with each swipe.</summary>
public sealed class SDesignCtl : SceneComponent
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SDesignCtl));
    private readonly List<Gesture> gestures = [];

    /// <summary>The one that woke last.</summary>
    public static SDesignCtl? Instance { get; private set; }

    /// <summary>Where the finger of a long press is.</summary>
    public Vector2 touchPosition { get; private set; }

    /// <summary>
    /// Set together with touchPosition, and only by updates of the long press.
    /// </summary>
    public Vector2 deltaPosition { get; private set; }

    /// <summary>Grows with each swipe, without an end.</summary>
    public int WallIndex { get; private set; }

    /// <summary>
    /// Sorted anew at each read. The order decides which wall an index stands for.
    /// </summary>
    public static List<string> WallUids => [.. SGameConfig.Inst.Walls.Keys.Order(new DataKeyComparer())];

    public void Init()
    {
        logger.Debug("Create Gestures");
        // The taps are made from three down to one because each names the longer one in After: a
        // single tap has to wait until a double is ruled out, and a double until a triple is.
        var triple = Add(new TapGesture { Taps = 3 }, "PlatformSpecificViewTapUpdated", static gesture =>
        {
            if (gesture.State == GestureState.Ended) EngineLog.Write("You triple tapped the platform specific label!");
        });
        var twice = Add(new TapGesture { Taps = 2, After = triple }, "DoubleTapGestureCallback");
        Add(new TapGesture { After = twice }, "TapGestureCallback");
        Add(new SwipeGesture(), "SwipeGestureCallback", gesture =>
        {
            // Updates come for other states too; counting only the end gives one step for each
            // swipe.
            if (gesture.State == GestureState.Ended) WallIndex++;
        });
        var pan = Add(new SwipeGesture { MinimumTouches = 2, MaximumTouches = int.MaxValue }, "PanGestureCallback");
        var scale = Add(new PinchGesture(), "ScaleGestureCallback");
        var rotate = Add(new RotateGesture(), "RotateGestureCallback");
        Add(new LongPressGesture { MinimumDuration = 2 }, "LongPressGestureCallback",
            gesture => (touchPosition, deltaPosition) = (gesture.Focus, gesture.Delta));
        // Add makes every gesture exclusive. Two fingers can move, spread and turn at once, so
        // these three are allowed in pairs.
        pan.AllowWith(scale);
        pan.AllowWith(rotate);
        scale.AllowWith(rotate);
    }

    /// <summary>
    /// The list is emptied as well, so a second call finds nothing to remove.
    /// </summary>
    public void Dispose()
    {
        foreach (var gesture in gestures) Gestures.Current.Remove(gesture);
        gestures.Clear();
    }

    protected override void OnAwake() => Instance = this;

    protected override void OnDestroy() => Dispose();

    private T Add<T>(T gesture, string callback, Action<Gesture>? react = null) where T : Gesture
    {
        gesture.IsExclusive = true;
        gesture.Updated += _ => logger.Debug($"{callback}: status={gesture}");
        gesture.Updated += react;
        Gestures.Current.Add(gesture);
        gestures.Add(gesture);
        return gesture;
    }
}
