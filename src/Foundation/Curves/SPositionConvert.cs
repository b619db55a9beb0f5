using System.Numerics;

namespace Quill.Common;

/// <summary>The layer of the interface: where a point of it lies on the screen and back.</summary>
public interface IScreenCanvas
{
    /// <summary>From the interface's own units, origin at the top left, to screen units, origin at the bottom left.</summary>
    Vector2 ToScreen(Vector2 position);

    Vector2 FromScreen(Vector2 screen);
}

/// <summary>Places things of the board over the interface and the reverse.</summary>
public static class SPositionConvert
{
    private static readonly SPerHost<View> Hosts = new(static _ => new View());

    /// <summary>The camera that sees the board. Rules ask it too, so there is one without any screen.</summary>
    public static PinholeCamera MainCamera
    {
        get => Hosts.Current.Camera;
        set => Hosts.Current.Camera = value;
    }

    public static IScreenCanvas Canvas
    {
        get => Hosts.Current.Canvas ?? throw new InvalidOperationException("There is no interface yet.");
        set => Hosts.Current.Canvas = value;
    }

    public static Vector3 WorldToScreenPoint(Vector3 aWorldPosition) => MainCamera.WorldToScreen(aWorldPosition);

    public static Vector3 ScreenToWorldPoint(Vector3 aScreenPoint) =>
        ScreenToWorldPoint(new Vector2(aScreenPoint.X, aScreenPoint.Y), aScreenPoint.Z);

    public static Vector3 ScreenToWorldPoint(Vector2 aScreenPoint, float aPlaneZ) =>
        MainCamera.ScreenToWorld(aScreenPoint, aPlaneZ);

    public static Vector3 UIToScreenPoint(Vector2 aUIPosition) => new(Canvas.ToScreen(aUIPosition), 0);

    public static Vector3 UIToWorldPoint(Vector2 aUIPosition) => ScreenToWorldPoint(UIToScreenPoint(aUIPosition));

    public static Vector2 ScreenToUIPoint(Vector2 aScreenPoint) => Canvas.FromScreen(aScreenPoint);

    /// <summary>The point of the interface that covers a thing of the board.</summary>
    public static Vector2 WorldToUIPoint(Vector3 aWorldPosition)
    {
        var screen = WorldToScreenPoint(aWorldPosition);
        return ScreenToUIPoint(new Vector2(screen.X, screen.Y));
    }

    public static Vector3 UIToolkitToScreenPoint(Vector2 aUIToolkitPosition) => new(aUIToolkitPosition, 0);

    public static Vector3 UIToolkitToWorldPoint(Vector2 aUIToolkitPosition) => UIToWorldPoint(aUIToolkitPosition);

    public static Vector2 WorldToUIToolkitPoint(Vector3 aWorldPosition) => WorldToUIPoint(aWorldPosition);

    public static bool InViewpoint(Vector3 aWorldPosition) => MainCamera.Sees(aWorldPosition);

    private sealed class View
    {
        public PinholeCamera Camera = new();
        public IScreenCanvas? Canvas;
    }
}
