using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace tern.Game;

/// <summary>
/// The track of boxes that roll or rise one behind the other. Where it ends on the screen they come out of a hatch and
/// leave by another one, and the track is an opening that they are seen through.
/// </summary>
internal sealed class BoardLane
{
    private const float Tile = 94.7f;
    private const float Rim = 9.5f;

    // How much of the screen the bars of the level leave to a lift, and how far a hatch reaches over the end of a track.
    private const float FieldTop = 386;
    private const float FieldBottom = 1773;
    private const float HatchInside = 10;

    private readonly (EBoxMoveOrientation Way, float Across, float Min, float Max) key;
    private readonly SceneObject thing;

    private BoardLane((EBoxMoveOrientation Way, float Across, float Min, float Max) key, int number, SceneObject under)
    {
        this.key = key;
        Number = number;
        thing = new SceneObject($"lane {number}", under);
        var upright = key.Way is EBoxMoveOrientation.Up or EBoxMoveOrientation.Down;
        var area = upright ? Lift() : Road();
        thing.Add(new Track(area, upright) { Role = BoardRole.Lane + number });
        if (!upright && area.X <= 0 && area.Right >= VirtualScreen.Width) return;
        // The opening also takes the rails on both sides.
        var opening = area.Grow(upright ? new Insets(Rim, 0, Rim, 0) : new Insets(0, Rim, 0, Rim));
        Clip = new SceneClip(BoardSpace.ToWholeBoard(opening.Position), BoardSpace.ToWholeBoard(new Vector2(opening.Right, opening.Bottom)));
        var (start, end) = upright
            ? (new Vector2(area.Center.X, area.Y - HatchInside), new Vector2(area.Center.X, area.Bottom + HatchInside))
            : (new Vector2(area.X - HatchInside, area.Center.Y), new Vector2(area.Right + HatchInside, area.Center.Y));
        var picture = Assets.Current.Picture(upright ? "boxes/lane_end_v" : "boxes/lane_end_h");
        Hatch(picture, start, Vector2.One);
        Hatch(picture, end, upright ? new Vector2(1, -1) : new Vector2(-1, 1));
    }

    /// <summary>From 1 on.</summary>
    public int Number { get; }

    /// <summary>None where the screen itself ends the track.</summary>
    public SceneClip? Clip { get; }

    /// <summary>The lane of a moving box, laid with its first one.</summary>
    public static BoardLane Of(SLevelBoxConfig config, List<BoardLane> lanes, SceneObject under)
    {
        var upright = config.moveOrientation is EBoxMoveOrientation.Up or EBoxMoveOrientation.Down;
        var key = (config.moveOrientation, upright ? config.pos.X : config.pos.Y, config.minFrontier, config.maxFrontier);
        if (lanes.Find(lane => lane.key == key) is { } known) return known;
        var made = new BoardLane(key, lanes.Count + 1, under);
        lanes.Add(made);
        return made;
    }

    private Rect Road()
    {
        var size = SGameConfig.BoxSize;
        var (low, high) = Ends(size.X, key.Way == EBoxMoveOrientation.Right);
        var from = BoardSpace.ToWholeScreen(new Vector3(low, key.Across + size.Y / 2, 0));
        var to = BoardSpace.ToWholeScreen(new Vector3(high, key.Across - size.Y / 2, 0));
        // Beside a narrowed view there is a little more to see.
        var (left, right) = (MathF.Max(-Tile, from.X), MathF.Min(VirtualScreen.Width + Tile, to.X));
        return new Rect(left, from.Y, right - left, to.Y - from.Y);
    }

    private Rect Lift()
    {
        var size = SGameConfig.BoxSize;
        var (low, high) = Ends(size.Y, key.Way == EBoxMoveOrientation.Up);
        var from = BoardSpace.ToWholeScreen(new Vector3(key.Across - size.X / 2, high, 0));
        var to = BoardSpace.ToWholeScreen(new Vector3(key.Across + size.X / 2, low, 0));
        var top = MathF.Max(FieldTop, from.Y);
        return new Rect(from.X, top, to.X - from.X, MathF.Min(FieldBottom, to.Y) - top);
    }

    /// <summary>Between which places a box is seen: it jumps back to its start behind a hatch.</summary>
    private (float Low, float High) Ends(float length, bool forward)
    {
        var step = length - SGameConfig.BoxEdgeThickness;
        return forward ? (key.Min + length / 2, key.Max + step - length / 2) : (key.Min - step + length / 2, key.Max - length / 2);
    }

    private void Hatch(Picture picture, Vector2 at, Vector2 scale) =>
        new SceneObject("hatch", thing) { Position = BoardSpace.ToWholeBoard(at), Scale = scale }
            .Add(new SpriteRenderer { Picture = picture, Role = BoardRole.LaneEnd });

    private sealed class Track(Rect area, bool upright) : SpriteRenderer
    {
        private readonly Picture tile = Assets.Current.Picture(upright ? "boxes/lane_v" : "boxes/lane_h");

        protected override void Draw(Painter painter)
        {
            // The area counts from the corner of the screen, the sprite from its own place.
            var corner = area.Position - BoardSpace.ToWholeScreen(Object.WorldPosition);
            var length = upright ? area.Height : area.Width;
            for (var at = 0f; at < length; at += Tile)
            {
                // The last tile is cut, so that nothing looks out behind the hatch.
                var part = MathF.Min(Tile, length - at) / Tile;
                var whole = upright
                    ? new Rect(corner.X - Rim, corner.Y + at, area.Width + 2 * Rim, Tile)
                    : new Rect(corner.X + at, corner.Y - Rim, Tile, area.Height + 2 * Rim);
                painter.DrawPart(tile, whole, upright ? new Rect(0, 0, 1, part) : new Rect(0, 0, part, 1), Color.White);
            }
        }
    }
}
