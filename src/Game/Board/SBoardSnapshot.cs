using Microsoft.Xna.Framework.Graphics;

namespace tern.Game;

/// <summary>A blurred picture of the board, for what shall stand before it.</summary>
internal sealed class SBoardSnapshot : IDisposable
{
    private SoftPicture? board;

    /// <summary>Makes room for it, once; false where nothing is drawn.</summary>
    public bool Init()
    {
        if (Display.Exists) board ??= new SoftPicture();
        return board != null;
    }

    public Texture2D? Take()
    {
        if (!Init()) return null;
        board!.Take(static _ => Display.Current.DrawLayers(int.MinValue, UiRoot.Order));
        return board.Texture;
    }

    public void Dispose() => board?.Dispose();
}
