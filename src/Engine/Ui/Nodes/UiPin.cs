using System.Numerics;

namespace Tern.Engine.Ui;

/// <summary>
/// A panel that stands on something of the board: each frame it moves to where the camera shows that thing, as large
/// as it looks from there. Its pivot is what stands on the point.
/// </summary>
public sealed class UiPin : UiComponent
{
    /// <summary>What the panel stands on. It ends with it.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>The point relative to the target, in world units.</summary>
    public Vector3 Offset { get; set; }

    public UiPin() => UiRoot.Current.Pins.Add(this);

    internal void Follow()
    {
        if (Target == null) return;
        Visible = Target.Active;
        if (!Visible) return;
        var camera = SceneLayer.Current.Camera;
        var seen = camera.WorldToScreen(Target.WorldPosition + Offset);
        Scale = new Vector2(camera.ScaleAt(seen.Z) * SceneLayer.WorldPerUnit);
        SetPosition(seen.X - Pivot.X * Width, camera.Screen.Y - seen.Y - Pivot.Y * Height);
    }

    protected override void OnDestroy()
    {
        UiRoot.Current.Pins.Remove(this);
        base.OnDestroy();
    }
}
