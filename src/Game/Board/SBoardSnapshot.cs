using Microsoft.Xna.Framework.Graphics;

namespace tern.Game;

/// <summary>A blurred picture of the board, for what shall stand before it.</summary>
internal sealed class SBoardSnapshot : IDisposable
{
    private SoftPicture? board;

    public bool IsPossible => Display.Exists;

    public Texture2D? Take()
    {
        if (!IsPossible) return null;
        board ??= new SoftPicture();
        board.Take(static _ => Display.Current.DrawLayers(int.MinValue, UiRoot.Order));
        return board.Texture;
    }

    public void Dispose() => board?.Dispose();
}
