using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Tern.Engine;

namespace Tern.Benchmarks;

/// <summary>The quads that a painter has drawn, once more through a SpriteBatch and nothing else.</summary>
internal sealed class BareRenderer(GraphicsDevice device)
{
    private readonly SpriteBatch batch = new(device);
    private readonly List<(Texture2D Texture, Vector2 At, Rectangle Source, Color Colour, Vector2 Scale)> quads = [];

    public int Count => quads.Count;

    public void Record(Painter painter, Action draw)
    {
        painter.Leaving = Take;
        draw();
        painter.Leaving = null;
    }

    public void Draw(Color ground)
    {
        device.Clear(ground);
        batch.Begin(SpriteSortMode.Deferred, BlendState.AlphaBlend, SamplerState.LinearClamp, DepthStencilState.None, RasterizerState.CullNone);
        foreach (var (texture, at, source, colour, scale) in quads)
            batch.Draw(texture, at, source, colour, 0, Vector2.Zero, scale, SpriteEffects.None, 0);
        batch.End();
    }

    private void Take(Texture2D texture, ReadOnlyMemory<VertexPositionColorTexture> vertices)
    {
        var corners = vertices.Span;
        for (var i = 0; i < corners.Length; i += 4)
        {
            var (first, last) = (corners[i], corners[i + 3]);
            var size = new Vector2(texture.Width, texture.Height);
            var (from, to) = (first.TextureCoordinate * size, last.TextureCoordinate * size);
            var source = new Rectangle((int)from.X, (int)from.Y, Math.Max(1, (int)(to.X - from.X)), Math.Max(1, (int)(to.Y - from.Y)));
            var at = new Vector2(first.Position.X, first.Position.Y);
            var area = new Vector2(last.Position.X, last.Position.Y) - at;
            quads.Add((texture, at, source, first.Color, area / new Vector2(source.Width, source.Height)));
        }
    }
}
