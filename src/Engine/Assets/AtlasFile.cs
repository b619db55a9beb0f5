using System.IO.Compression;
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Tern.Engine;

/// <summary>
/// One packed atlas: what it holds is known at once, its pixels come when somebody needs them. Reading and unpacking
/// happen on any thread, the textures are made on the main one.
/// </summary>
internal sealed class AtlasFile
{
    private const int Levels = 4;
    private static readonly ILog logger = LogManager.GetLogger(typeof(AtlasFile));
    private readonly string path;
    private readonly List<Page> pages = [];
    private readonly long pixelsAt;
    private Task? loading;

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

    public bool IsLoading => loading is { IsCompleted: false };

    /// <summary>Ends when every picture of the atlas can be drawn.</summary>
    public Task Load(GraphicsDevice device) => loading ??= LoadPages(device);

    /// <summary>Loads at once, for tools and tests that draw a single picture.</summary>
    public void LoadNow(GraphicsDevice device)
    {
        if (IsLoaded) return;
        using var file = Open();
        foreach (var page in pages) page.Upload(device, ReadLevels(file, page));
    }

    public void Release()
    {
        foreach (var page in pages) page.Release();
        loading = null;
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

    private static byte[][] ReadLevels(BinaryReader file, Page page)
    {
        var levels = new byte[Levels][];
        for (var level = 0; level < Levels; level++)
        {
            var packed = new MemoryStream(file.ReadBytes(file.ReadInt32()));
            using var stream = new DeflateStream(packed, CompressionMode.Decompress);
            levels[level] = GC.AllocateUninitializedArray<byte>(Math.Max(1, page.Width >> level) * Math.Max(1, page.Height >> level) * 4);
            stream.ReadExactly(levels[level]);
        }
        return levels;
    }

    private BinaryReader Open()
    {
        var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16);
        file.Position = pixelsAt;
        return new BinaryReader(file);
    }

    private async Task LoadPages(GraphicsDevice device)
    {
        try
        {
            using var file = Open();
            foreach (var page in pages)
            {
                var levels = await Task.Run(() => ReadLevels(file, page));
                if (page.Texture == null) page.Upload(device, levels);
            }
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            logger.Error($"The pictures of {Path.GetFileName(path)} cannot be read.", e);
        }
    }

    private sealed class Page(int width, int height)
    {
        public int Width { get; } = width;

        public int Height { get; } = height;

        public List<Picture> Pictures { get; } = [];

        public Texture2D? Texture { get; private set; }

        public void Upload(GraphicsDevice device, byte[][] levels)
        {
            var texture = new Texture2D(device, Width, Height, true, SurfaceFormat.Color);
            for (var level = 0; level < levels.Length; level++) texture.SetData(level, null, levels[level], 0, levels[level].Length);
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
