using System.Numerics;
using Tern.Engine;

namespace Quill.Game;

/// <summary>How much of a scrolling world is seen, and how far around the view its objects live.</summary>
public sealed class GameEnv : SSingleton<GameEnv>
{
    public PinholeCamera mainCamera { get; } = SceneLayer.Current.Camera;

    /// <summary>World units that the camera shows.</summary>
    public Vector2 screenWorldSize { get; private set; }

    public Vector2 screenSize { get; private set; }

    /// <summary>From the middle of the view to a corner.</summary>
    public float screenRadius { get; private set; }

    public int tileSize { get; private set; }

    public int halfTileSize { get; private set; }

    /// <summary>Half the area around the view inside of which objects get a scene object.</summary>
    public Vector2 goActiveSize { get; private set; }

    /// <summary>Half the area outside of which they lose it.</summary>
    public Vector2 goRecycledSize { get; private set; }

    public void Init(int tileSize, int activeTileNum, int recycleTileNum)
    {
        this.tileSize = tileSize;
        halfTileSize = tileSize / 2;
        goActiveSize = screenSize + new Vector2(activeTileNum);
        goRecycledSize = screenSize + new Vector2(recycleTileNum);
    }

    protected override void onInit()
    {
        var (from, to) = (mainCamera.ScreenToWorld(Vector2.Zero, mainCamera.Reach), mainCamera.ScreenToWorld(mainCamera.Screen, mainCamera.Reach));
        screenWorldSize = Vector2.Abs(new Vector2(to.X - from.X, to.Y - from.Y));
        screenSize = screenWorldSize / 2;
        screenRadius = screenSize.Length();
    }
}
