using System.Buffers;
using System.IO.Compression;
using System.Numerics;
using System.Threading.Channels;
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
    private const int BandsInFlight = 8;

    /// <summary>More would be felt as a stumble when pictures come during play.</summary>
    private const int BandsPerFrame = 8;
    private static readonly ILog logger = LogManager.GetLogger(typeof(AtlasFile));
    private readonly string path;
    private readonly List<Page> pages = [];
    private readonly long pixelsAt;
    private Channel<Band>? coming;
    private CancellationTokenSource? stopping;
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
    public bool IsLoading => coming != null;

    /// <summary>Ends when every picture of the atlas can be drawn, or never will be.</summary>
    public Task Load()
    {
        if (IsLoaded) return Task.CompletedTask;
        if (loaded == null)
        {
            loaded = new TaskCompletionSource();
            coming = Channel.CreateBounded<Band>(BandsInFlight);
            stopping = new CancellationTokenSource();
            var (writer, stop) = (coming.Writer, stopping.Token);
            _ = Task.Run(() => Send(writer, stop));
        }
        return loaded.Task;
    }

    /// <summary>Puts what has been read into the textures, a little in each frame. False while more is to come.</summary>
    public bool Finish(GraphicsDevice device)
    {
        if (coming == null) return true;
        for (var left = BandsPerFrame; left > 0 && coming.Reader.TryRead(out var band); left--) band.Upload(device);
        if (!coming.Reader.Completion.IsCompleted) return false;
        if (coming.Reader.Completion.Exception is { } failure)
            logger.Error($"The pictures of {Path.GetFileName(path)} cannot be read.", failure.InnerException!);
        else foreach (var page in pages) page.Show();
        coming = null;
        loaded?.SetResult();
        return true;
    }

    /// <summary>Loads at once, for tools and tests that draw a single picture.</summary>
    public void LoadNow(GraphicsDevice device)
    {
        if (IsLoaded) return;
        Stop();
        foreach (var band in ReadBands()) band.Upload(device);
        foreach (var page in pages) page.Show();
        loaded?.TrySetResult();
    }

    /// <summary>Pixels that are still on their way come to nothing.</summary>
    public void Release()
    {
        Stop();
        foreach (var page in pages) page.Release();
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

    private void Stop()
    {
        stopping?.Cancel();
        stopping = null;
        coming = null;
    }

    private async Task Send(ChannelWriter<Band> writer, CancellationToken stop)
    {
        try
        {
            foreach (var band in ReadBands()) await writer.WriteAsync(band, stop);
            writer.Complete();
        }
        catch (Exception e)
        {
            writer.Complete(e);
        }
    }

    /// <summary>Whole atlases would take much memory twice, and long to upload in a single frame.</summary>
    private IEnumerable<Band> ReadBands()
    {
        using var file = new BinaryReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16));
        var next = pixelsAt;
        foreach (var page in pages)
        {
            for (var level = 0; level < Levels; level++)
            {
                file.BaseStream.Position = next;
                next += sizeof(int) + file.ReadInt32();
                using var pixels = new DeflateStream(file.BaseStream, CompressionMode.Decompress, leaveOpen: true);
                var (wide, high) = (Math.Max(1, page.Width >> level), Math.Max(1, page.Height >> level));
                var rows = Math.Max(1, BandSize / (wide * 4));
                for (var y = 0; y < high; y += rows)
                {
                    var area = new Rectangle(0, y, wide, Math.Min(rows, high - y));
                    var bytes = ArrayPool<byte>.Shared.Rent(area.Width * area.Height * 4);
                    pixels.ReadExactly(bytes, 0, area.Width * area.Height * 4);
                    yield return new Band(page, level, area, bytes);
                }
            }
        }
    }

    /// <summary>Some rows of a page.</summary>
    private readonly record struct Band(Page Page, int Level, Rectangle Area, byte[] Bytes)
    {
        public void Upload(GraphicsDevice device)
        {
            Page.Pixels(device).SetData(Level, Area, Bytes, 0, Area.Width * Area.Height * 4);
            ArrayPool<byte>.Shared.Return(Bytes);
        }
    }

    private sealed class Page(int width, int height)
    {
        private Texture2D? filling;

        public int Width { get; } = width;

        public int Height { get; } = height;

        public List<Picture> Pictures { get; } = [];

        /// <summary>None until all pixels are there.</summary>
        public Texture2D? Texture { get; private set; }

        public Texture2D Pixels(GraphicsDevice device) => filling ??= new Texture2D(device, Width, Height, true, SurfaceFormat.Color);

        public void Show()
        {
            Texture = filling;
            foreach (var picture in Pictures) picture.Texture = Texture;
        }

        public void Release()
        {
            foreach (var picture in Pictures) picture.Texture = null;
            filling?.Dispose();
            Texture = filling = null;
        }
    }
}
