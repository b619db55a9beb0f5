using System.Numerics;

namespace tern.Game;

/// <summary>
/// The track of boxes that roll or rise one behind the other. They come out of a hatch at one end and leave by one at
/// the other; in between the track is an opening that its boxes are seen through.
/// </summary>
internal sealed class BoardLane
{
    private const float Tile = 94.7f;
    private const float Rim = 9.5f;

    // How much of the screen the hatches leave between the bars of the level.
    private const float FieldTop = 386;
    private const float FieldBottom = 1773;
    private const float HatchInside = 10;

    private readonly (bool Upright, float Across, float Min, float Max) key;

    private BoardLane((bool Upright, float Across, float Min, float Max) key, int number, SceneObject under)
    {
        this.key = key;
        Number = number;
        Object = new SceneObject($"lane {number}", under);
        var size = SGameConfig.BoxSize / SceneLayer.WorldPerUnit;
        var middle = BoardSpace.ToScreen(key.Upright ? new Vector3(key.Across, 0, 0) : new Vector3(0, key.Across, 0));
        Rect area;
        if (key.Upright)
        {
            area = new Rect(middle.X - size.X / 2, FieldTop, size.X, FieldBottom - FieldTop);
            // The clip also takes the goods that hang over the frame.
            Clip = new SceneClip(area.Grow(new Insets(Rim, 0, Rim, 0)));
        }
        else
        {
            area = new Rect(0, middle.Y - size.Y / 2, VirtualScreen.Width, size.Y);
        }
        Object.Add(new Track(area, key.Upright) { Role = BoardRole.Lane + number });
        if (!key.Upright) return;
        Hatch(new Vector2(middle.X, FieldTop - HatchInside), 0);
        Hatch(new Vector2(middle.X, FieldBottom + HatchInside), 180);
    }

    /// <summary>From 1 on.</summary>
    public int Number { get; }

    /// <summary>None where the screen itself ends the track.</summary>
    public SceneClip? Clip { get; }

    public SceneObject Object { get; }

    /// <summary>The lane of a moving box, laid out with its first one.</summary>
    public static BoardLane Of(SLevelBoxConfig config, List<BoardLane> lanes, SceneObject under)
    {
        var upright = config.moveOrientation is EBoxMoveOrientation.Up or EBoxMoveOrientation.Down;
        var key = (upright, upright ? config.pos.X : config.pos.Y, config.minFrontier, config.maxFrontier);
        if (lanes.Find(lane => lane.key == key) is { } known) return known;
        var made = new BoardLane(key, lanes.Count + 1, under);
        lanes.Add(made);
        return made;
    }

    private void Hatch(Vector2 at, float turn)
    {
        var hatch = new SceneObject("hatch", Object) { Position = BoardSpace.ToBoard(at), Angle = turn };
        hatch.Add(new SpriteRenderer { Picture = Assets.Current.Picture("boxes/lane_end_v"), Role = BoardRole.LaneEnd });
    }

    private sealed class Track(Rect area, bool upright) : SpriteRenderer
    {
        private readonly Picture tile = Assets.Current.Picture(upright ? "boxes/lane_v" : "boxes/lane_h");

        protected override void Draw(Painter painter)
        {
            // The sprite stands in the middle of the screen, its area is told from the corner.
            var corner = area.Position - BoardSpace.ToScreen(Object.WorldPosition);
            var length = upright ? area.Height : area.Width;
            for (var at = 0f; at < length; at += Tile)
            {
                // The last tile is cut, so that nothing looks out behind the hatch.
                var part = MathF.Min(Tile, length - at) / Tile;
                var whole = upright
                    ? new Rect(corner.X - Rim, corner.Y + at, area.Width + 2 * Rim, Tile)
                    : new Rect(corner.X + at, corner.Y - Rim, Tile, area.Height + 2 * Rim);
                painter.DrawPart(tile, whole, upright ? new Rect(0, 0, 1, part) : new Rect(0, 0, part, 1), Microsoft.Xna.Framework.Color.White);
            }
        }
    }
}
