using System.Numerics;

namespace tern.Game;

/// <summary>
/// Where a room stands on the screen and how large: pushed about by the player, and lifted while a panel covers its foot.
/// The middle of the screen always shows some of it: at a corner it would lie under the counters, as good as lost.
/// </summary>
internal sealed class SHomeRoomPlace(UiNode aRoom)
{
    private const float LeastScale = 1.5f;
    private const float MostScale = 3.5f;
    private const float MoveSeconds = 0.35f;

    /// <summary>Moved further up, the room would end above the panel that covers its foot.</summary>
    private const float MostLift = 500;

    private float lift;

    private Vector2 Middle
    {
        get => new Vector2(aRoom.X, aRoom.Y) + aRoom.Size / 2;
        set => aRoom.SetPosition(value.X - aRoom.Width / 2, value.Y - aRoom.Height / 2);
    }

    /// <summary>As far as the middle may be from that of the screen, each way.</summary>
    private Vector2 Most => aRoom.Size * aRoom.Scale / 2;

    private static Vector2 Centre => UiRoot.Current.Size / 2;

    /// <summary>Each direction for itself: a step that would lead too far is not made, one that leads back always is.</summary>
    public void Push(Vector2 aBy)
    {
        var (from, most) = (Middle - Centre, Most);
        if (Allows(from.X, aBy.X, most.X)) aRoom.X += aBy.X;
        if (Allows(from.Y, aBy.Y, most.Y)) aRoom.Y += aBy.Y;
    }

    /// <summary>Makes the room larger or smaller. What lay under the fingers stays there.</summary>
    /// <param name="aBy">Added to the scale.</param>
    /// <param name="aFrom">Where the fingers were on the screen.</param>
    /// <param name="aTo">Where they are now.</param>
    public void Zoom(float aBy, Vector2 aFrom, Vector2 aTo)
    {
        var before = aRoom.Scale.X;
        aRoom.Scale = new Vector2(Math.Clamp(before + aBy, LeastScale, MostScale));
        Middle = aTo + (Middle - aFrom) * (aRoom.Scale.X / before);
        KeepInView();
    }

    /// <summary>Moves the room up until something in it can be seen whole.</summary>
    /// <param name="aTop">Where that begins on the screen.</param>
    /// <param name="aBottom">Where it ends.</param>
    /// <param name="aHead">So far the screen is covered from above.</param>
    /// <param name="aPanel">From here it is covered below.</param>
    public void LiftAbove(float aTop, float aBottom, float aHead, float aPanel) =>
        Lift(Math.Clamp(Math.Min(aBottom + lift - aPanel, aTop + lift - aHead), 0, MostLift));

    /// <summary>Lets the room down again.</summary>
    public void Lower() => Lift(0);

    private static bool Allows(float from, float by, float most) => MathF.Abs(from + by) < most || MathF.Abs(from + by) < MathF.Abs(from);

    /// <summary>Step by step: the player may push the room about meanwhile.</summary>
    private void Lift(float to)
    {
        Tweens.Kill(this);
        if (lift == to) return;
        Tweens.Value(this, lift, to, MoveSeconds, static (place, now) => place.StandAt(now), Ease.OutCubic);
    }

    private void StandAt(float height)
    {
        aRoom.Y += lift - height;
        lift = height;
        KeepInView();
    }

    private void KeepInView() => Middle = Vector2.Clamp(Middle, Centre - Most, Centre + Most);
}
