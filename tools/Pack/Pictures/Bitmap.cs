using System.Runtime.InteropServices;
using StbImageSharp;

namespace Tern.Pack.Pictures;

/// <summary>Pixels with premultiplied alpha, four bytes each.</summary>
public sealed class Bitmap(int width, int height)
{
    public int Width { get; } = width;

    public int Height { get; } = height;

    public byte[] Pixels { get; } = new byte[width * height * 4];

    public static Bitmap Load(string path)
    {
        using var file = File.OpenRead(path);
        var image = ImageResult.FromStream(file, ColorComponents.RedGreenBlueAlpha);
        var bitmap = new Bitmap(image.Width, image.Height);
        var (from, to) = (image.Data, bitmap.Pixels);
        for (var i = 0; i < from.Length; i += 4)
        {
            int alpha = from[i + 3];
            to[i] = (byte)((from[i] * alpha + 127) / 255);
            to[i + 1] = (byte)((from[i + 1] * alpha + 127) / 255);
            to[i + 2] = (byte)((from[i + 2] * alpha + 127) / 255);
            to[i + 3] = (byte)alpha;
        }
        return bitmap;
    }

    /// <summary>A smaller copy: each pixel is the average of the area that it covers.</summary>
    public Bitmap Scale(float factor)
    {
        if (factor >= 1) return this;
        return Resize(Math.Max(1, (int)MathF.Round(Width * factor)), Math.Max(1, (int)MathF.Round(Height * factor)));
    }

    public Bitmap Half() => Resize(Math.Max(1, Width / 2), Math.Max(1, Height / 2));

    public void Paste(Bitmap other, int x, int y)
    {
        for (var row = 0; row < other.Height; row++)
            other.Pixels.AsSpan(row * other.Width * 4, other.Width * 4).CopyTo(Pixels.AsSpan(((y + row) * Width + x) * 4));
    }

    /// <summary>Repeats the border of a region outwards, so that tiles meet without a seam when they are drawn smoothly.</summary>
    public void Extrude(int x, int y, int width, int height, int by)
    {
        var (left, right) = (Math.Max(0, x - by), Math.Min(Width, x + width + by));
        var pixels = MemoryMarshal.Cast<byte, int>(Pixels.AsSpan());
        for (var row = y; row < y + height; row++)
        {
            var line = pixels.Slice(row * Width, Width);
            line[left..x].Fill(line[x]);
            line[(x + width)..right].Fill(line[x + width - 1]);
        }
        for (var row = Math.Max(0, y - by); row < Math.Min(Height, y + height + by); row++)
        {
            var from = Math.Clamp(row, y, y + height - 1);
            if (from != row) pixels.Slice(from * Width + left, right - left).CopyTo(pixels[(row * Width + left)..]);
        }
    }

    private Bitmap Resize(int width, int height)
    {
        var columns = new Bitmap(width, Height);
        Average(Pixels, columns.Pixels, Width, width, Height, 4, Width * 4, 4, width * 4);
        var rows = new Bitmap(width, height);
        Average(columns.Pixels, rows.Pixels, Height, height, width, width * 4, 4, width * 4, 4);
        return rows;
    }

    /// <summary>Shrinks along one direction; the steps lead to the next pixel of a line and to the next line.</summary>
    private static void Average(byte[] from, byte[] to, int length, int newLength, int lines, int step, int line, int newStep, int newLine)
    {
        var ratio = (float)length / newLength;
        for (var i = 0; i < newLength; i++)
        {
            var (start, end) = (i * ratio, Math.Min(length, (i + 1) * ratio));
            for (var at = 0; at < lines; at++)
            {
                float r = 0, g = 0, b = 0, a = 0;
                for (var pixel = (int)start; pixel < end; pixel++)
                {
                    var part = Math.Min(end, pixel + 1) - Math.Max(start, pixel);
                    var source = pixel * step + at * line;
                    r += from[source] * part;
                    g += from[source + 1] * part;
                    b += from[source + 2] * part;
                    a += from[source + 3] * part;
                }
                var target = i * newStep + at * newLine;
                var share = 1 / (end - start);
                to[target] = (byte)(r * share + 0.5f);
                to[target + 1] = (byte)(g * share + 0.5f);
                to[target + 2] = (byte)(b * share + 0.5f);
                to[target + 3] = (byte)(a * share + 0.5f);
            }
        }
    }
}
