using Microsoft.Xna.Framework.Graphics;

namespace Tern.Engine;

/// <summary>
/// Quads on their way to the device. One joins an earlier batch of its texture when nothing that came since lies under it,
/// so a page of buttons leaves in a few batches, not in three for each button.
/// </summary>
internal sealed class QuadBatches
{
    private const int MaxQuads = 4096;
    private const int MaxBatches = 64;
    private readonly VertexPositionColorTexture[] vertices = new VertexPositionColorTexture[MaxQuads * 4];
    private readonly VertexPositionColorTexture[] leaving = new VertexPositionColorTexture[MaxQuads * 4];
    private readonly short[] indices = new short[MaxQuads * 6];
    private readonly Area[] areas = new Area[MaxQuads];

    /// <summary>Of each quad the one that follows it in its batch.</summary>
    private readonly int[] next = new int[MaxQuads];
    private readonly Batch[] batches = new Batch[MaxBatches];
    private int quads;
    private int count;

    public QuadBatches()
    {
        for (var i = 0; i < MaxQuads; i++)
        {
            var (vertex, index) = (i * 4, i * 6);
            indices[index] = (short)vertex;
            indices[index + 1] = indices[index + 3] = (short)(vertex + 1);
            indices[index + 2] = indices[index + 5] = (short)(vertex + 2);
            indices[index + 4] = (short)(vertex + 3);
        }
    }

    /// <summary>Sends a batch to the device, cut to the clip.</summary>
    public delegate void Draw(Texture2D texture, in Rect clip, VertexPositionColorTexture[] vertices, short[] indices, int quads);

    public bool IsFull => quads == MaxQuads || count == MaxBatches;

    /// <summary>The corners of the quad that comes next; <see cref="Add"/> takes them as they are then.</summary>
    public Span<VertexPositionColorTexture> Corners => vertices.AsSpan(quads * 4, 4);

    /// <param name="texture">What the quad is cut from.</param>
    /// <param name="clip">What can be seen of it, in pixels.</param>
    public void Add(Texture2D texture, in Rect clip)
    {
        var area = Area.Of(Corners).Within(clip);
        if (area.IsEmpty) return;
        areas[quads] = area;
        var found = Find(texture, clip, area);
        if (found < 0)
        {
            found = count++;
            batches[found] = new Batch(texture, clip, quads, area);
        }
        ref var batch = ref batches[found];
        next[batch.Last] = quads;
        batch.Last = quads;
        batch.Area = batch.Area.And(area);
        batch.Count++;
        quads++;
    }

    public void Flush(Draw draw)
    {
        foreach (ref readonly var batch in batches.AsSpan(0, count))
        {
            for (int i = 0, quad = batch.First; i < batch.Count; i++, quad = next[quad])
                vertices.AsSpan(quad * 4, 4).CopyTo(leaving.AsSpan(i * 4));
            draw(batch.Texture, batch.Clip, leaving, indices, batch.Count);
        }
        // Textures that have gone would be held.
        Array.Clear(batches, 0, count);
        quads = count = 0;
    }

    /// <summary>The last batch of the texture, if the area can still be drawn with it.</summary>
    private int Find(Texture2D texture, in Rect clip, in Area area)
    {
        for (var i = count - 1; i >= 0; i--)
        {
            ref readonly var batch = ref batches[i];
            if (batch.Texture == texture && batch.Clip == clip) return i;
            if (batch.Area.Touches(area) && LiesUnder(batch, area)) return -1;
        }
        return -1;
    }

    private bool LiesUnder(in Batch batch, in Area area)
    {
        for (int i = 0, quad = batch.First; i < batch.Count; i++, quad = next[quad])
            if (areas[quad].Touches(area)) return true;
        return false;
    }

    private struct Batch(Texture2D texture, in Rect clip, int first, in Area area)
    {
        public readonly Texture2D Texture = texture;
        public readonly Rect Clip = clip;
        public readonly int First = first;
        public int Last = first;
        public int Count;
        public Area Area = area;
    }

    /// <summary>The upright rectangle around a quad, in pixels.</summary>
    private readonly record struct Area(float Left, float Top, float Right, float Bottom)
    {
        public bool IsEmpty => !(Left < Right && Top < Bottom);

        public static Area Of(ReadOnlySpan<VertexPositionColorTexture> corners)
        {
            var (a, b, c, d) = (corners[0].Position, corners[1].Position, corners[2].Position, corners[3].Position);
            return new Area(MathF.Min(MathF.Min(a.X, b.X), MathF.Min(c.X, d.X)), MathF.Min(MathF.Min(a.Y, b.Y), MathF.Min(c.Y, d.Y)),
                MathF.Max(MathF.Max(a.X, b.X), MathF.Max(c.X, d.X)), MathF.Max(MathF.Max(a.Y, b.Y), MathF.Max(c.Y, d.Y)));
        }

        public Area Within(in Rect clip) =>
            new(MathF.Max(Left, clip.X), MathF.Max(Top, clip.Y), MathF.Min(Right, clip.Right), MathF.Min(Bottom, clip.Bottom));

        public Area And(in Area other) =>
            new(MathF.Min(Left, other.Left), MathF.Min(Top, other.Top), MathF.Max(Right, other.Right), MathF.Max(Bottom, other.Bottom));

        public bool Touches(in Area other) => Left < other.Right && other.Left < Right && Top < other.Bottom && other.Top < Bottom;
    }
}
