using System.Numerics;

namespace tern.Game.Test;

/// <summary>Fits the camera's sensor in every frame, so that a thing fills the view from top to bottom.</summary>
public sealed class CameraAdjuster : SceneComponent
{
    /// <summary>World units of a thing at scale 1.</summary>
    public const float Plane = 10;

    private const float Degrees = 57.29578f;
    private static readonly ILog logger = LogManager.GetLogger(typeof(CameraAdjuster));

    public required PhysicalCamera Camera { get; init; }

    /// <summary>What is to be seen.</summary>
    public required SceneObject Shower { get; init; }

    public void UpdateSensorSize()
    {
        var distance = Vector3.Distance(Camera.View.Position, Shower.WorldPosition);
        var width = MathF.Abs(Plane * Shower.Scale.X);
        var height = MathF.Abs(Plane * Shower.Scale.Y);
        var fov = 2 * MathF.Atan(height / (2 * distance)) * Degrees;
        var sensor = 2 * Camera.FocalLength * MathF.Tan(fov * MathF.PI / 180 * 0.5f);
        logger.DebugFormat("Distance: {0}, TargetWidth: {1}, TargetHeight: {2}, RequiredFOV: {3}, SensorSizeY: {4}", distance, width, height, fov, sensor);
        Camera.SensorSize = Camera.SensorSize with { Y = sensor };
    }

    protected override void OnUpdate() => UpdateSensorSize();
}
