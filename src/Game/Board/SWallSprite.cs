using System.Numerics;

namespace tern.Game;

/// <summary>The wall behind the shelves. It fills the screen, however much of the board the camera shows.</summary>
internal sealed class SWallSprite : SpriteRenderer
{
    private readonly PinholeCamera whole = new();
    private Vector3 place;

    protected override void OnAwake()
    {
        base.OnAwake();
        place = Object.Position;
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        var camera = SPositionConvert.MainCamera;
        Object.Position = place + camera.Position - whole.Position;
        UnitSize = 1 / camera.ScaleAt(place.Z - camera.Position.Z);
    }
}
