using System.Numerics;

namespace tern.Game;

/// <summary>Which picture a box wears: its kind, its behaviour and its way tell it from afar.</summary>
public static class BoxLook
{
    public static string Of(SLevelBoxConfig aConfig, EBox3Style aGlobalStyle)
    {
        if (aConfig.boxType == EBoxType.Box1 || aConfig.cols == 1) return Key(aConfig.box1Style);
        return Key(SBoxKind.All.FirstOrDefault(kind => kind.Behavior == aConfig.behavior)?.Look
            ?? (aConfig.moveOrientation == EBoxMoveOrientation.Still ? aGlobalStyle : aConfig.box3Style));
    }

    /// <summary>What lies behind the front row: glass over the back row, or a bright wall where none will ever stand.</summary>
    internal static string Behind(SBoxCtl aBox) => aBox switch
    {
        { cols: 1 } => "boxes/glass1",
        { hasBack: true } => "boxes/glass3",
        _ => "boxes/bare3",
    };

    /// <summary>Plain boxes overlap by a frame; a special one lies over them.</summary>
    public static bool IsPlain(string aLook) => aLook is "box3" or "box1";

    private static string Key<T>(T aStyle) where T : struct, Enum => aStyle.ToString().ToLowerInvariant();
}

/// <summary>The body of a box, with wheels that turn as it rolls.</summary>
internal sealed class BoxBody : SpriteRenderer
{
    // From the middle of the box to its wheels, and half their size.
    private static readonly Vector2 Wheels = new(168.6f, 113.2f);
    private const float WheelRadius = 10.9f;

    private Picture? wheel;

    public void Roll() => wheel = Assets.Current.Picture("boxes/roller");

    protected override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (wheel == null) return;
        var turn = Matrix3x2.CreateRotation(Object.Position.X / UnitSize / WheelRadius);
        for (var corner = 0; corner < 4; corner++)
        {
            turn.Translation = new Vector2((corner & 1) == 0 ? -Wheels.X : Wheels.X, (corner & 2) == 0 ? -Wheels.Y : Wheels.Y);
            painter.Push(turn);
            painter.Draw(wheel, new Rect(-WheelRadius, -WheelRadius, 2 * WheelRadius, 2 * WheelRadius));
            painter.Pop();
        }
    }
}
