using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Tern.Engine;

/// <summary>All packed pictures of one graphics device; the games that draw on it share them.</summary>
internal sealed class PictureStore
{
    private static readonly ConditionalWeakTable<GraphicsDevice, Dictionary<string, PictureStore>> Devices = [];
    private readonly GraphicsDevice device;
    private readonly string folder;
    private readonly Dictionary<string, AtlasFile> atlases = [];
    private readonly Dictionary<string, (Picture Picture, AtlasFile Atlas)> pictures = [];
    private readonly List<AtlasFile> coming = [];
    private Picture? missing;

    private PictureStore(GraphicsDevice device, string packaged)
    {
        this.device = device;
        folder = Path.Combine(packaged, "atlas");
        if (!Directory.Exists(folder)) return;
        foreach (var path in Directory.EnumerateFiles(folder, "*.atlas")) Open(Path.GetFileNameWithoutExtension(path));
    }

    /// <summary>Stands out, so that nobody overlooks that a picture is missing.</summary>
    public Picture Missing => missing ??= MakeMissing();

    public bool IsLoading => coming.Count > 0;

    public static PictureStore Of(GraphicsDevice device, string packaged)
    {
        var stores = Devices.GetOrCreateValue(device);
        if (!stores.TryGetValue(packaged, out var store)) stores.Add(packaged, store = new PictureStore(device, packaged));
        return store;
    }

    /// <summary>The picture, its pixels on the way if they are not there; none for an unknown key.</summary>
    public Picture? Find(string key)
    {
        if (!pictures.TryGetValue(key, out var found))
        {
            // Large pictures that are shown alone have a file of their own.
            if (Open(key) == null || !pictures.TryGetValue(key, out found)) return null;
        }
        if (!found.Picture.IsReady) Load(found.Atlas);
        return found.Picture;
    }

    public bool Knows(string key) => pictures.ContainsKey(key) || File.Exists(Path.Combine(folder, key + ".atlas"));

    public Task Load(string name) => Open(name) is { } atlas ? Load(atlas) : Task.CompletedTask;

    /// <summary>
    /// Makes the pictures drawable whose pixels have come, one atlas a frame. Every host that draws here calls it, for
    /// the one that asked for an atlas may be gone before it comes.
    /// </summary>
    public void Update()
    {
        for (var i = 0; i < coming.Count; i++)
        {
            if (!coming[i].Finish(device)) continue;
            coming.RemoveAt(i);
            return;
        }
    }

    public bool IsLoaded(string name) => Open(name) is { IsLoaded: true };

    public void LoadNow(string name) => Open(name)?.LoadNow(device);

    public void LoadNowFor(string key)
    {
        if (Find(key) is { IsReady: false }) pictures[key].Atlas.LoadNow(device);
    }

    public void Release(string name)
    {
        if (atlases.TryGetValue(name, out var atlas)) atlas.Release();
    }

    private Task Load(AtlasFile atlas)
    {
        var loading = atlas.Load();
        if (atlas.IsLoading && !coming.Contains(atlas)) coming.Add(atlas);
        return loading;
    }

    private AtlasFile? Open(string name)
    {
        if (atlases.TryGetValue(name, out var atlas)) return atlas;
        var path = Path.Combine(folder, name + ".atlas");
        if (!File.Exists(path)) return null;
        atlases.Add(name, atlas = new AtlasFile(path));
        foreach (var picture in atlas.Pictures) pictures[picture.Key] = (picture, atlas);
        return atlas;
    }

    private Picture MakeMissing()
    {
        const int Size = 8;
        var texture = new Texture2D(device, Size, Size);
        var colours = new Color[Size * Size];
        for (var i = 0; i < colours.Length; i++)
            colours[i] = (i % Size / 4 + i / Size / 4) % 2 == 0 ? new Color(0xF5, 0x54, 0xC0) : new Color(0x4A, 0x1F, 0x3A);
        texture.SetData(colours);
        return new Picture("missing") { Texture = texture, Source = new Rect(0, 0, Size, Size), Size = new(100) };
    }
}
