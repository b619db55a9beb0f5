using System.Numerics;

namespace tern.Game;

// Measures of the board in world units: x right, y up, z into the picture, the board itself at z = 0.
public sealed partial class SGameConfig
{
    /// <summary>Inside of a three-column box.</summary>
    public const float BoxWidth = 3.33f;
    public const float BoxHeight = 2.16f;
    public const float BoxDepth = 0.7f;
    public const float BoxEdgeThickness = 0.24f;
    public static readonly float BoxGridSize = 0.12f;

    public const float FrontCardZ = -0.225f;
    public const float BackCardZ = 0.12f;

    /// <summary>One slot of a box.</summary>
    public const float CardCellWidth = 1f;
    public const float CardCellHeight = 2f;
    public static readonly float CardCellDepth = 0.7f;
    public const float CardCellSpacing = 0.1f;
    public const float CardCellMargin = 0.05f;

    /// <summary>The largest board: boxes across and down.</summary>
    public static readonly Vector2 LayoutMaxSize = new(3f, 6f);

    public const float CardWidth = 1f;
    public const float CardHeight = 2f;
    public const float CardDepth = 0.35f;

    // Planes in front of the boxes, each a little nearer to the camera than the one before.
    public const float UIOffsetZ = 0.001f;
    public const float UIZ = -0.351f;
    public const float EmergeCardOffsetZ = 0.002f;
    public const float EmergeCardZ = -0.352f;
    public const float EffectOffsetZ = 0.003f;
    public const float EffectZ = -0.353f;

    public static Vector3 BoxInternalSize => new(BoxWidth, BoxHeight, BoxDepth);

    /// <summary>A three-column box with its frame.</summary>
    public static Vector3 BoxSize => new(BoxWidth + 2 * BoxEdgeThickness, BoxHeight + 2 * BoxEdgeThickness, BoxDepth);

    /// <summary>A one-column box with its frame.</summary>
    public static Vector3 Box1Size => new(1.59f, BoxHeight + 2 * BoxEdgeThickness, BoxDepth);

    public static Vector3 CardCellSize => new(CardCellWidth, CardCellHeight, CardCellDepth);

    public static Vector3 CardSize => new(CardWidth, CardHeight, CardDepth);

    public static Vector2 LayoutSize =>
        (LayoutMaxSize + Vector2.One) * BoxEdgeThickness + LayoutMaxSize * new Vector2(BoxWidth, BoxHeight);

    public static Vector2 LayoutPos => new(-5.475f, -3.48f);

    /// <summary>From the camera to the board, along the view.</summary>
    public static float PlaneDistance => -SPositionConvert.MainCamera.Position.Z;
    public static float FrontCardPlaneDistance => PlaneDistance + FrontCardZ;
    public static float BackCardPlaneDistance => PlaneDistance + BackCardZ;
    public static float BoxPlaneDistance => PlaneDistance - BoxDepth / 2;
    public static float UIPlaneDistance => BoxPlaneDistance - UIOffsetZ;
    public static float EmergeCardPlaneDistance => BoxPlaneDistance - EmergeCardOffsetZ;
    public static float EffectDistance => BoxPlaneDistance - EffectOffsetZ;
}
