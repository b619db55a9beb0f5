using System.Numerics;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine;

/// <summary>
/// Draws the sprites of the scene as the board's camera sees them. Those of the highest roles are drawn by
/// <see cref="Above"/>, which lies over the interface.
/// </summary>
public sealed class SceneLayer : ILayer
{
    /// <summary>From this role on a sprite belongs to <see cref="Above"/>.</summary>
    public const int AboveRole = 10000;

    /// <summary>World units of one unit of the screen at the plane of the board.</summary>
    public const float WorldPerUnit = 22.8f / VirtualScreen.Height;

    private static readonly SPerHost<SceneLayer> Hosts = new(static _ => new SceneLayer());
    private static readonly Comparison<SpriteRenderer> BackToFront = static (a, b) =>
    {
        var role = a.Role.CompareTo(b.Role);
        if (role != 0) return role;
        var depth = b.Depth.CompareTo(a.Depth);
        return depth != 0 ? depth : a.Age.CompareTo(b.Age);
    };

    private readonly List<SpriteRenderer> sprites = [];
    private long age;

    private SceneLayer() => Above = new AboveLayer(this);

    public static SceneLayer Current => Hosts.Current;

    public ILayer Above { get; }

    public PinholeCamera Camera { get; } = new();

    public void Draw(Painter painter) => Draw(painter, int.MinValue, AboveRole);

    internal void Add(SpriteRenderer sprite)
    {
        sprite.Age = age++;
        sprites.Add(sprite);
    }

    internal void Remove(SpriteRenderer sprite) => sprites.Remove(sprite);

    private void Draw(Painter painter, int from, int below)
    {
        foreach (var sprite in sprites) sprite.Depth = sprite.Object.WorldPosition.Z;
        sprites.Sort(BackToFront);
        SceneClip? clip = null;
        foreach (var sprite in sprites)
        {
            if (sprite.Role < from || sprite.Role >= below || !sprite.IsShown || sprite.Alpha <= 0) continue;
            if (sprite.Clip != clip)
            {
                if (clip != null) painter.PopClip();
                if ((clip = sprite.Clip) != null) painter.PushClip(Seen(clip));
            }
            painter.Push(Place(sprite), sprite.Alpha >= 1 ? sprite.Color : Fade(sprite.Color, sprite.Alpha));
            sprite.Draw(painter);
            painter.Pop();
        }
        if (clip != null) painter.PopClip();
    }

    private Rect Seen(SceneClip clip)
    {
        var (corner, end) = (Camera.WorldToScreen(clip.Corner), Camera.WorldToScreen(clip.End));
        return new Rect(corner.X, VirtualScreen.Height - corner.Y, end.X - corner.X, corner.Y - end.Y);
    }

    private static Color Fade(Color colour, float alpha) => new(colour.R, colour.G, colour.B, (byte)(colour.A * alpha));

    /// <summary>From units around the sprite's pivot to units of the screen: y turns over, the world's grows up.</summary>
    private Matrix3x2 Place(SpriteRenderer sprite)
    {
        var thing = sprite.Object;
        var world = thing.WorldPosition;
        var distance = world.Z - Camera.Position.Z;
        var unit = Camera.ScaleAt(distance);
        var plane = thing.Plane;
        var at = Camera.WorldToScreen(world);
        var size = unit * sprite.UnitSize;
        // The object's own turn and scale, seen with y down.
        var own = new Matrix3x2(plane.M11 * size, -plane.M12 * size, -plane.M21 * size, plane.M22 * size,
            at.X, VirtualScreen.Height - at.Y);
        if (sprite.Offset == default && sprite.Turn == 0 && sprite.Stretch == Vector2.One) return own;
        return Matrix3x2.CreateScale(sprite.Stretch) * Matrix3x2.CreateRotation(sprite.Turn * MathF.PI / 180)
            * Matrix3x2.CreateTranslation(sprite.Offset) * own;
    }

    private sealed class AboveLayer(SceneLayer scene) : ILayer
    {
        public void Draw(Painter painter) => scene.Draw(painter, AboveRole, int.MaxValue);
    }
}

/// <summary>An opening in the world that its sprites are seen through.</summary>
/// <param name="corner">The upper left one.</param>
/// <param name="end">The lower right corner.</param>
public sealed class SceneClip(Vector3 corner, Vector3 end)
{
    public Vector3 Corner { get; } = corner;

    public Vector3 End { get; } = end;

    public bool Contains(Vector3 place) => place.X >= Corner.X && place.X < End.X && place.Y <= Corner.Y && place.Y > End.Y;
}
