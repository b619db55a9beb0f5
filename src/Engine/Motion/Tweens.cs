using System.Numerics;

namespace Tern.Engine;

/// <summary>
/// Starts changes that run by themselves in game time: <c>await Tweens.Move(card, place, 0.2f)</c>. They begin at
/// what the target shows when they start, and the running host drives them.
/// </summary>
public static class Tweens
{
    private static readonly TweenChannel Place = new(
        static target => new(((ITweenTarget)target).Position, 0),
        static (target, value) => ((ITweenTarget)target).Position = new(value.X, value.Y));

    private static readonly TweenChannel Size = new(
        static target => new(((ITweenTarget)target).Scale, 0),
        static (target, value) => ((ITweenTarget)target).Scale = new(value.X, value.Y));

    private static readonly TweenChannel Turn = new(
        static target => new(((ITweenTarget)target).Rotation, 0, 0),
        static (target, value) => ((ITweenTarget)target).Rotation = value.X);

    private static readonly TweenChannel Opacity = new(
        static target => new(((ITweenTarget)target).Alpha, 0, 0),
        static (target, value) => ((ITweenTarget)target).Alpha = value.X);

    private static readonly TweenChannel ObjectPlace = new(
        static target => ((SceneObject)target).Position,
        static (target, value) => ((SceneObject)target).Position = value);

    private static readonly TweenChannel ObjectWorldPlace = new(
        static target => ((SceneObject)target).WorldPosition,
        static (target, value) => ((SceneObject)target).WorldPosition = value);

    private static readonly TweenChannel ObjectSize = new(
        static target => new(((SceneObject)target).Scale, 0),
        static (target, value) => ((SceneObject)target).Scale = new(value.X, value.Y));

    private static TweenPool Pool => Motion.Current.Tweens;

    public static Tween Move(ITweenTarget target, Vector2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Start(target, Place, new(to, 0), seconds, ease);

    /// <summary>Moves from the present place through all points, at an even pace before easing.</summary>
    public static Tween Path(ITweenTarget target, IReadOnlyList<Vector3> points, float seconds,
        Ease ease = Ease.OutQuad) => Along(target, Place, points, seconds, ease);

    public static Tween Scale(ITweenTarget target, Vector2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Start(target, Size, new(to, 0), seconds, ease);

    public static Tween Scale(ITweenTarget target, float to, float seconds, Ease ease = Ease.OutQuad) =>
        Scale(target, new Vector2(to), seconds, ease);

    /// <summary>Turns to so many degrees, clockwise; on request the shortest way round.</summary>
    public static Tween Rotate(ITweenTarget target, float to, float seconds, Ease ease = Ease.OutQuad,
        bool shortest = false) => Start(target, Turn, new(to, 0, 0), seconds, ease, shortest);

    public static Tween Fade(ITweenTarget target, float to, float seconds, Ease ease = Ease.OutQuad) =>
        Start(target, Opacity, new(to, 0, 0), seconds, ease);

    /// <summary>Moves an object of the scene in the space of its parent, or in that of the world.</summary>
    public static Tween Move(SceneObject target, Vector3 to, float seconds, Ease ease = Ease.OutQuad,
        bool world = false) => Start(target, world ? ObjectWorldPlace : ObjectPlace, to, seconds, ease);

    public static Tween Path(SceneObject target, IReadOnlyList<Vector3> points, float seconds,
        Ease ease = Ease.OutQuad, bool world = false) =>
        Along(target, world ? ObjectWorldPlace : ObjectPlace, points, seconds, ease);

    public static Tween Scale(SceneObject target, Vector2 to, float seconds, Ease ease = Ease.OutQuad) =>
        Start(target, ObjectSize, new(to, 0), seconds, ease);

    /// <summary>Hands the values between two numbers to <paramref name="apply"/>, which needs no closure.</summary>
    public static Tween Value<T>(T target, float from, float to, float seconds, Action<T, float> apply,
        Ease ease = Ease.OutQuad) where T : class
    {
        var run = Pool.Take(target, seconds, ease);
        run.From = new(from, 0, 0);
        run.To = new(to, 0, 0);
        run.Callback = apply;
        run.Apply = static (run, share) =>
            ((Action<T, float>)run.Callback!)((T)run.Target, run.From.X + (run.To.X - run.From.X) * share);
        return new Tween(run);
    }

    public static Tween Value(float from, float to, float seconds, Action<float> apply, Ease ease = Ease.OutQuad) =>
        Value(apply, from, to, seconds, static (apply, value) => apply(value), ease);

    /// <summary>Ends every tween of the target where it is, or at its last value.</summary>
    public static void Kill(object target, bool complete = false) => Pool.Kill(target, complete);

    public static bool IsRunning(object target) => Pool.IsRunning(target);

    private static Tween Along(object target, TweenChannel channel, IReadOnlyList<Vector3> points, float seconds,
        Ease ease)
    {
        var run = Pool.Take(target, seconds, ease);
        run.Channel = channel;
        run.Path = new TweenPath(points);
        return new Tween(run);
    }

    private static Tween Start(object target, TweenChannel channel, Vector3 to, float seconds, Ease ease,
        bool shortest = false)
    {
        var run = Pool.Take(target, seconds, ease);
        run.Channel = channel;
        run.To = to;
        run.Shortest = shortest;
        return new Tween(run);
    }
}
