using System.Numerics;

namespace Tern.Playground;

/// <summary>Lets a star fly along a curve for as long as the scene is open.</summary>
internal sealed class CurveScene(Stage stage) : SceneComponent
{
    private static readonly Vector2[] Places = [new(200, 1200), new(540, 300), new(880, 1200)];

    /// <summary>What flies; others may follow it.</summary>
    public SceneObject Star { get; } = stage.Add("star", "icons/icons/icon_star", default, 0.5f);

    /// <summary>Where the curve begins, bends and ends.</summary>
    public SceneObject[] Points { get; } = [.. Places.Select(place => stage.Add("point", "places/knob", BoardSpace.ToBoard(place)))];

    protected override void OnStart() => Fly().Forget();

    private async Task Fly()
    {
        while (!IsDestroyed)
        {
            Star.Position = Points[0].Position;
            await BezierMath.test(Points[0], Points[1], Points[2], Star);
            await this.DelayFrame(1);
        }
    }
}
