using System.Numerics;
using Tern.Playground;

namespace tern.Game.Test;

/// <summary>A thing that can be made larger and pushed away; <see cref="CameraAdjuster"/> keeps it as high as the view.</summary>
internal sealed class CameraScene(Stage stage) : SceneComponent
{
    private const float Step = 1.25f;
    private readonly PinholeCamera view = SceneLayer.Current.Camera;
    private readonly float before = SceneLayer.Current.Camera.VisibleHeight;

    protected override void OnStart()
    {
        var picture = Assets.Current.Picture("boxes/w5");
        var thing = new SceneObject("thing") { Position = view.Position with { Z = 0 } };
        thing.Add(new SpriteRenderer { Picture = picture, UnitSize = CameraAdjuster.Plane / picture.Size.Y });
        // Its size tells how the view has changed.
        stage.Add("star", "icons/icons/icon_star", view.Position with { Z = 0 });
        stage.Add(new CameraAdjuster { Camera = new PhysicalCamera(view), Shower = thing });
        stage.AddButton(static () => "Larger", () => thing.Scale *= Step);
        stage.AddButton(static () => "Smaller", () => thing.Scale /= Step);
        stage.AddButton(static () => "Farther", () => thing.Position += new Vector3(0, 0, Step));
        stage.AddButton(static () => "Nearer", () => thing.Position -= new Vector3(0, 0, Step));
    }

    protected override void OnDestroy() => view.VisibleHeight = before;
}
