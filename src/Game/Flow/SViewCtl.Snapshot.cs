using Microsoft.Xna.Framework.Graphics;

namespace tern.Game;

// The board, blurred, for what shall stand before it.
public sealed partial class SViewCtl
{
    private SoftPicture? board;

    /// <summary>False while there is nothing to take a picture of.</summary>
    public bool InitBackground()
    {
        if (!Display.Exists || Canvas.Width < 1 || Canvas.Height < 1) return false;
        board ??= new SoftPicture();
        return true;
    }

    /// <summary>The board as it is now, without the screens over it. The next call draws over the picture of this one.</summary>
    public Texture2D? makeBackgruond()
    {
        if (!InitBackground()) return null;
        board!.Take(static _ => Display.Current.DrawLayers(int.MinValue, UiRoot.Order));
        return board.Texture;
    }
}
