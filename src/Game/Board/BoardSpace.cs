using System.Numerics;

namespace tern.Game;

/// <summary>
/// Between the board and the screen. The board is drawn flat: rows are told apart by size, light and height, as their
/// true depth would only push the goods of the outer columns out of their slots.
/// </summary>
internal static class BoardSpace
{
    /// <summary>From a card's foot up to its middle.</summary>
    public static readonly Vector3 Middle = new(0, SGameConfig.CardHeight / 2, 0);

    private static readonly PinholeCamera WholeView = new();

    private static PinholeCamera Camera => SPositionConvert.MainCamera;

    /// <summary>The point of the board under a point of the screen, which counts downwards.</summary>
    public static Vector3 ToBoard(Vector2 point) => ToBoard(Camera, point);

    public static Vector2 ToScreen(Vector3 place) => ToScreen(Camera, place);

    /// <summary>The same while no banner takes room from the board: for what belongs to the board, and shrinks with it.</summary>
    public static Vector3 ToWholeBoard(Vector2 point) => ToBoard(WholeView, point);

    public static Vector2 ToWholeScreen(Vector3 place) => ToScreen(WholeView, place);

    public static Vector3 Flat(Vector3 place) => place with { Z = 0 };

    /// <summary>A way that bends by chance. Effects have their own dice, so that a picture never changes a game.</summary>
    public static Vector3[] Curve(Vector3 start, Vector3 target, float range)
    {
        const int Steps = 30;
        var (first, second) = (start + Chance(range), target + Chance(range));
        var way = new Vector3[Steps + 1];
        for (var i = 0; i <= Steps; i++) way[i] = SBezierMath.Bezier3(start, first, second, target, (float)i / Steps);
        return way;
    }

    private static Vector3 ToBoard(PinholeCamera camera, Vector2 point) =>
        camera.ScreenToWorld(new Vector2(point.X, VirtualScreen.Height - point.Y), -camera.Position.Z);

    private static Vector2 ToScreen(PinholeCamera camera, Vector3 place)
    {
        var at = camera.WorldToScreen(Flat(place));
        return new Vector2(at.X, VirtualScreen.Height - at.Y);
    }

    private static Vector3 Chance(float range)
    {
        var dice = SHost.Current.EffectRandom;
        return new Vector3((2 * dice.NextSingle() - 1) * range, (2 * dice.NextSingle() - 1) * range, 0);
    }
}
