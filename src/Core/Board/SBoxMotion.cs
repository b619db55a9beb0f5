using System.Numerics;

namespace tern.Game;

/// <summary>
/// The way of a moving box: from its first place to the finish line, then again and again from the start. The place
/// follows from the time alone, so that a game may skip over frames.
/// </summary>
public sealed class SBoxMotion
{
    private const float Overlap = 0.24f;
    private readonly Vector3 first;
    private readonly Vector3 direction;
    private readonly float speed;
    private readonly float toFinish;
    private readonly float round;
    private readonly float moveStart;
    private readonly bool upright;

    public SBoxMotion(SLevelBoxConfig aConfig)
    {
        first = aConfig.pos;
        speed = aConfig.moveSpeed;
        var size = SGameConfig.BoxSize;
        (direction, upright) = aConfig.moveOrientation switch
        {
            EBoxMoveOrientation.Left => (-Vector3.UnitX, false),
            EBoxMoveOrientation.Right => (Vector3.UnitX, false),
            EBoxMoveOrientation.Up => (Vector3.UnitY, true),
            EBoxMoveOrientation.Down => (-Vector3.UnitY, true),
            _ => (Vector3.Zero, false),
        };
        if (direction == Vector3.Zero) return;
        var forward = direction.X + direction.Y > 0;
        var length = (upright ? size.Y : size.X) - Overlap;
        moveStart = forward ? aConfig.minFrontier : aConfig.maxFrontier;
        var moveFinish = forward ? aConfig.maxFrontier + length : aConfig.minFrontier - length;
        toFinish = MathF.Abs(moveFinish - (upright ? first.Y : first.X));
        round = MathF.Abs(moveFinish - moveStart);
    }

    public bool Moves => speed > 0 && round > 0;

    public Vector3 At(double aSeconds)
    {
        var run = aSeconds * speed;
        if (run <= toFinish) return first + direction * (float)run;
        var since = (float)((run - toFinish) % round);
        return upright ? first with { Y = moveStart + direction.Y * since } : first with { X = moveStart + direction.X * since };
    }
}
