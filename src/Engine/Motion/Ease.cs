/*
 * Turns a share of time into a share of the way, which a tween then uses to blend between its
 * start and its end. Apply picks a formula by case: the inward shapes are computed directly, most
 * outward ones mirror them as 1 - f(1 - t), and most in-and-out ones join two half-sized copies
 * through Both. Results may leave 0 to 1 for the Back and Elastic shapes, so callers have to cope
 * with that.
 */
namespace Tern.Engine;

/// <summary>The shapes of a change over time, from 0 to 1.</summary>
public enum Ease
{
    /// <summary>
    /// Being first, it has the value 0 and so is what an unset Ease field means.
    /// </summary>
    OutQuad,
    Linear,
    InQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InSine,
    OutSine,
    InOutSine,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
}

public static class Eases
{
    private const float Overshoot = 1.70158f;

    /// <summary>The share of the way that is done at the share <paramref name="t"/> of the time (0 to 1).</summary>
    public static float Apply(this Ease ease, float t)
    {
        // Makes both ends exact: the elastic formula alone would give about -0.0005 at 0. It also
        // keeps the root in Circ from going negative.
        if (t <= 0) return 0;
        if (t >= 1) return 1;
        return ease switch
        {
            Ease.Linear => t,
            Ease.InQuad => In(2, t),
            Ease.OutQuad => 1 - In(2, 1 - t),
            Ease.InOutQuad => Both(Ease.InQuad, t),
            Ease.InCubic => In(3, t),
            Ease.OutCubic => 1 - In(3, 1 - t),
            Ease.InOutCubic => Both(Ease.InCubic, t),
            Ease.InQuart => In(4, t),
            Ease.OutQuart => 1 - In(4, 1 - t),
            Ease.InOutQuart => Both(Ease.InQuart, t),
            Ease.InQuint => In(5, t),
            Ease.OutQuint => 1 - In(5, 1 - t),
            Ease.InOutQuint => Both(Ease.InQuint, t),
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.InCirc => Circ(t),
            Ease.OutCirc => 1 - Circ(1 - t),
            Ease.InOutCirc => Both(Ease.InCirc, t),
            Ease.InBack => Back(t, Overshoot),
            Ease.OutBack => 1 - Back(1 - t, Overshoot),
            Ease.InOutBack => t < 0.5f
                ? Back(2 * t, Overshoot * 1.525f) / 2
                : 1 - Back(2 - 2 * t, Overshoot * 1.525f) / 2,
            Ease.InElastic => Elastic(t),
            Ease.OutElastic => 1 - Elastic(1 - t),
            Ease.InOutElastic => Both(Ease.InElastic, t),
            Ease.InBounce => 1 - Bounce(1 - t),
            Ease.OutBounce => Bounce(t),
            Ease.InOutBounce => Both(Ease.InBounce, t),
            _ => t,
        };
    }

    private static float In(int power, float t)
    {
        var result = t;
        for (var i = 1; i < power; i++) result *= t;
        return result;
    }

    /// <summary>
    /// Halves meet at 0.5. With InQuad, 0.25 gives 0.5² / 2 = 0.125 and 0.75 gives 1 - 0.125 =
    /// 0.875.
    /// </summary>
    private static float Both(Ease inward, float t) =>
        t < 0.5f ? inward.Apply(2 * t) / 2 : 1 - inward.Apply(2 - 2 * t) / 2;

    private static float Circ(float t) => 1 - MathF.Sqrt(1 - t * t);

    /// <summary>
    /// Negative while t is below overshoot / (overshoot + 1), about 0.63 for Overshoot, with a dip
    /// to about -0.1; exactly 1 at t = 1.
    /// </summary>
    private static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    private static float Elastic(float t) =>
        -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * (2 * MathF.PI) / 0.3f);

    /// <summary>
    /// Four parabolas that each reach 1 where the next begins; shift centres an arc and floor is
    /// its lowest value. At t = 1.5 / 2.75 the second arc is at 0.75.
    /// </summary>
    private static float Bounce(float t)
    {
        const float strength = 7.5625f, step = 2.75f;
        if (t < 1 / step) return strength * t * t;
        var (shift, floor) = t < 2 / step ? (1.5f, 0.75f) : t < 2.5f / step ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= shift / step;
        return strength * t * t + floor;
    }
}
