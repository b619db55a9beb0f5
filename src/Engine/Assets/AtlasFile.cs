using System.Buffers;
using System.IO.Compression;
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Tern.Engine;

/// <summary>
/// One packed atlas: what it holds is known at once, its pixels come when somebody needs them. They are read and
/// unpacked on other threads; the textures are made on the thread that draws, by <see cref="Finish"/>.
/// </summary>
internal sealed class AtlasFile
{
    private const int Levels = 4;
    private const int BandSize = 1 << 20;
    private static readonly ILog logger = LogManager.GetLogger(typeof(AtlasFile));
    private readonly string path;
    private readonly List<Page> pages = [];
    private readonly long pixelsAt;
    private Task<PixelBlock[][]>? reading;
    private TaskCompletionSource? loaded;

    public AtlasFile(string path)
    {
        this.path = path;
        using var file = new BinaryReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16));
        if (!file.ReadBytes(8).AsSpan().SequenceEqual("TERNATL1"u8)) throw new InvalidDataException($"{path} is no atlas.");
        for (var left = file.ReadInt32(); left > 0; left--)
        {
            var page = new Page(file.ReadInt32(), file.ReadInt32());
            for (var count = file.ReadInt32(); count > 0; count--) page.Pictures.Add(ReadPicture(file));
            pages.Add(page);
        }
        pixelsAt = file.BaseStream.Position;
    }

    public IEnumerable<Picture> Pictures => pages.SelectMany(static page => page.Pictures);

    public bool IsLoaded => pages.TrueForAll(static page => page.Texture != null);

    /// <summary>Pixels are on their way.</summary>
    public bool IsLoading => reading != null;

    /// <summary>Ends when every picture of the atlas can be drawn, or never will be.</summary>
    public Task Load()
    {
        if (IsLoaded) return Task.CompletedTask;
        if (loaded == null)
        {
            loaded = new TaskCompletionSource();
            reading = Task.Run(ReadPages);
        }
        return loaded.Task;
    }

    /// <summary>Makes textures of what has been read. False while the pixels are still on their way.</summary>
    public bool Finish(GraphicsDevice device)
    {
        if (reading == null) return true;
        if (!reading.IsCompleted) return false;
        var read = reading;
        reading = null;
        if (read.IsCompletedSuccessfully) Upload(device, read.Result);
        else logger.Error($"The pictures of {Path.GetFileName(path)} cannot be read.", read.Exception!.InnerException!);
        loaded?.SetResult();
        return true;
    }

    /// <summary>Loads at once, for tools and tests that draw a single picture.</summary>
    public void LoadNow(GraphicsDevice device)
    {
        if (!IsLoaded) Upload(device, ReadPages());
    }

    /// <summary>Pixels that are still on their way come to nothing.</summary>
    public void Release()
    {
        foreach (var page in pages) page.Release();
        reading = null;
        loaded?.TrySetResult();
        loaded = null;
    }

    private static Picture ReadPicture(BinaryReader file)
    {
        var picture = new Picture(file.ReadString())
        {
            Source = new Rect(file.ReadInt16(), file.ReadInt16(), file.ReadInt16(), file.ReadInt16()),
            Size = new Vector2(file.ReadSingle(), file.ReadSingle()),
            Air = ReadInsets(file),
        };
        picture.Slice = ReadInsets(file);
        picture.Pivot = new Vector2(file.ReadSingle(), file.ReadSingle());
        return picture;
    }

    private static Insets ReadInsets(BinaryReader file) =>
        new(file.ReadSingle(), file.ReadSingle(), file.ReadSingle(), file.ReadSingle());

    private static PixelBlock Unpack(byte[] packed, int width, int height)
    {
        var pixels = new PixelBlock(width * height * 4);
        using var stream = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        stream.ReadExactly(pixels.Bytes);
        return pixels;
    }

    private PixelBlock[][] ReadPages()
    {
        using var file = new BinaryReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16));
        file.BaseStream.Position = pixelsAt;
        var packed = pages.ConvertAll(_ => Enumerable.Range(0, Levels).Select(_ => file.ReadBytes(file.ReadInt32())).ToArray());
        var pixels = pages.ConvertAll(static _ => new PixelBlock[Levels]).ToArray();
        Parallel.For(0, pages.Count * Levels, i =>
        {
            var (page, level) = (i / Levels, i % Levels);
            pixels[page][level] = Unpack(packed[page][level], Math.Max(1, pages[page].Width >> level), Math.Max(1, pages[page].Height >> level));
        });
        return pixels;
    }

    private void Upload(GraphicsDevice device, PixelBlock[][] pixels)
    {
        for (var i = 0; i < pages.Count; i++)
            if (pages[i].Texture == null) pages[i].Upload(device, pixels[i]);
    }

    private sealed class Page(int width, int height)
    {
        public int Width { get; } = width;

        public int Height { get; } = height;

        public List<Picture> Pictures { get; } = [];

        public Texture2D? Texture { get; private set; }

        public void Upload(GraphicsDevice device, PixelBlock[] levels)
        {
            var texture = new Texture2D(device, Width, Height, true, SurfaceFormat.Color);
            var band = ArrayPool<byte>.Shared.Rent(BandSize);
            for (var level = 0; level < levels.Length; level++)
            {
                using var pixels = levels[level];
                var (wide, high) = (Math.Max(1, Width >> level), Math.Max(1, Height >> level));
                var rows = band.Length / (wide * 4);
                for (var y = 0; y < high; y += rows)
                {
                    rows = Math.Min(rows, high - y);
                    pixels.Bytes.Slice(y * wide * 4, rows * wide * 4).CopyTo(band);
                    texture.SetData(level, new Rectangle(0, y, wide, rows), band, 0, rows * wide * 4);
                }
            }
            ArrayPool<byte>.Shared.Return(band);
            Texture = texture;
            foreach (var picture in Pictures) picture.Texture = texture;
        }

        public void Release()
        {
            foreach (var picture in Pictures) picture.Texture = null;
            Texture?.Dispose();
            Texture = null;
        }
    }
}
