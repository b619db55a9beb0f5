using System.Runtime.CompilerServices;

namespace Tern.Engine;

/// <summary>A glyph as coverage from 0 to 255; the corner is given in pixels from the pen on the base line.</summary>
internal sealed record GlyphImage(byte[] Coverage, int Width, int Height, int Left, int Top)
{
    /// <summary>The glyph grown by an outline on all sides, round at its corners.</summary>
    // A window's first texts are drawn before these loops would have become hot.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public GlyphImage Grow(float outline)
    {
        var reach = (int)MathF.Ceiling(outline + 1);
        var (width, height) = (Width + 2 * reach, Height + 2 * reach);
        var grown = new byte[width * height];
        var disc = new float[(2 * reach + 1) * (2 * reach + 1)];
        for (int y = -reach, i = 0; y <= reach; y++)
            for (var x = -reach; x <= reach; x++)
                disc[i++] = outline - MathF.Sqrt(x * x + y * y);
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var ink = Coverage[y * Width + x];
                if (ink == 0) continue;
                // Every pixel of the letter's edge is a brush, the wider the more of it is covered.
                if (IsEdge(x, y)) Stamp(grown, width, x, y, reach, disc, ink / 255f);
                else grown[(y + reach) * width + x + reach] = 255;
            }
        }
        return new GlyphImage(grown, width, height, Left - reach, Top - reach);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Stamp(byte[] grown, int width, int atX, int atY, int reach, float[] disc, float ink)
    {
        var side = 2 * reach + 1;
        for (var y = 0; y < side; y++)
        {
            var row = grown.AsSpan((atY + y) * width + atX, side);
            var brush = disc.AsSpan(y * side, side);
            for (var x = 0; x < side; x++)
            {
                var covered = brush[x] + ink;
                if (covered <= 0 || row[x] == 255) continue;
                var value = covered >= 1 ? (byte)255 : (byte)(covered * 255);
                if (value > row[x]) row[x] = value;
            }
        }
    }

    private bool IsEdge(int x, int y) =>
        x == 0 || y == 0 || x == Width - 1 || y == Height - 1 || Coverage[y * Width + x] < 255
        || Coverage[y * Width + x - 1] < 255 || Coverage[y * Width + x + 1] < 255
        || Coverage[(y - 1) * Width + x] < 255 || Coverage[(y + 1) * Width + x] < 255;
}
