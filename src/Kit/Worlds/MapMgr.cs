using System.Numerics;
using Tern.Engine;

namespace Quill.Game;

/// <summary>
/// A ground without end: four tiles that follow a point. They are never made again, only moved ahead of the point or given
/// each other's roles.
/// </summary>
public sealed class MapMgr
{
    public MapMgr(Picture? sprite)
    {
        MapGo = new SceneObject("map");
        float tile = GameEnv.Inst.tileSize;
        currentBgGo = Make(0, 0);
        oppositeBgGo = Make(tile, tile);
        horizontalBgGo = Make(tile, 0);
        verticalBgGo = Make(0, tile);
        Name();

        SceneObject Make(float x, float y)
        {
            var made = new SceneObject("", MapGo) { Position = new Vector3(x, y, 0) };
            made.Add(new SpriteRenderer { Picture = sprite });
            return made;
        }
    }

    public SceneObject MapGo { get; }

    /// <summary>The tile under the point.</summary>
    public SceneObject currentBgGo { get; private set; }

    public SceneObject horizontalBgGo { get; private set; }

    public SceneObject verticalBgGo { get; private set; }

    /// <summary>The diagonal neighbour.</summary>
    public SceneObject oppositeBgGo { get; private set; }

    public void DoUpdate(Vector3 position)
    {
        var env = GameEnv.Inst;
        var (centre, half, tile) = (currentBgGo.Position, (float)env.halfTileSize, (float)env.tileSize);
        var (dx, dy) = (MathF.Abs(position.X - centre.X), MathF.Abs(position.Y - centre.Y));
        if (dx >= half || dy >= half)
        {
            if (dx >= half && dy >= half)
                (currentBgGo, oppositeBgGo, horizontalBgGo, verticalBgGo) = (oppositeBgGo, currentBgGo, verticalBgGo, horizontalBgGo);
            else if (dx >= half)
                (currentBgGo, horizontalBgGo, oppositeBgGo, verticalBgGo) = (horizontalBgGo, currentBgGo, verticalBgGo, oppositeBgGo);
            else
                (currentBgGo, verticalBgGo, horizontalBgGo, oppositeBgGo) = (verticalBgGo, currentBgGo, oppositeBgGo, horizontalBgGo);
            Name();
            return;
        }
        if (dx >= half - env.screenWorldSize.X && IsBehind(position.X, centre.X, horizontalBgGo.Position.X))
        {
            var ahead = centre.X + (position.X > centre.X ? tile : -tile);
            horizontalBgGo.Position = new Vector3(ahead, centre.Y, 0);
            oppositeBgGo.Position = new Vector3(ahead, oppositeBgGo.Position.Y, 0);
        }
        if (dy >= half - env.screenWorldSize.Y && IsBehind(position.Y, centre.Y, verticalBgGo.Position.Y))
        {
            var ahead = centre.Y + (position.Y > centre.Y ? tile : -tile);
            verticalBgGo.Position = new Vector3(centre.X, ahead, 0);
            oppositeBgGo.Position = new Vector3(oppositeBgGo.Position.X, ahead, 0);
        }
    }

    /// <summary>The neighbour lies on the side that the point is leaving.</summary>
    private static bool IsBehind(float point, float centre, float neighbour) => point > centre ? neighbour < centre : neighbour > centre;

    private void Name()
    {
        currentBgGo.Name = nameof(currentBgGo);
        horizontalBgGo.Name = nameof(horizontalBgGo);
        verticalBgGo.Name = nameof(verticalBgGo);
        oppositeBgGo.Name = nameof(oppositeBgGo);
    }
}
