using System.Numerics;
using System.Text.Json;
using Tern.Engine;

namespace Quill.Game;

/// <summary>The packaged things of a world by their names. What is missing is asked for once.</summary>
public sealed class SResourceMgr : SSingleton<SResourceMgr>
{
    private readonly Dictionary<string, GoTemplate?> templates = [];
    private readonly Dictionary<string, Picture?> testure2ds = [];
    private readonly Dictionary<string, ClipFile?> animatorControllers = [];
    private readonly Dictionary<string, object?> soData = [];

    /// <summary>Names how objects are made. Without a word about it they show the picture of their name.</summary>
    public void AddTemplate(GoTemplate template) => templates[template.Name] = template;

    public GoTemplate? GetTemplate(string name) => Known(templates, name, key => GetSprite(key) is { } picture
        ? new GoTemplate(key, made =>
        {
            made.Add(new SpriteRenderer { Picture = picture });
            made.Add(new SGo2DCtl());
        }) : null);

    public Picture? GetTexture2D(string name) => Known(testure2ds, name, GetSprite);

    public Picture? GetSprite(string name)
    {
        var key = "Textures/" + name;
        return Assets.Current.HasPicture(key) ? Assets.Current.Picture(key) : null;
    }

    public ClipFile? GetAnimatorController(string name) => Known(animatorControllers, name, static key =>
        PathOf("Animations/" + key) is { } path ? ClipFile.Open(path) : null);

    public Clip? GetAniClip(string aniName, string clipName) => GetAnimatorController(aniName)?.Find(clipName);

    public SceneObject Instantiate(string name, Vector3 position, Quaternion rotation)
    {
        var made = new SceneObject(name) { Position = position, Angle = 2 * MathF.Atan2(rotation.Z, rotation.W) * 180 / MathF.PI };
        GetTemplate(name)?.Build(made);
        return made;
    }

    public T? Load<T>(string name) where T : class =>
        PathOf(name) is { } path ? JsonSerializer.Deserialize<T>(File.ReadAllBytes(path)) : null;

    public T? LoadSOData<T>(string name) where T : class => Known(soData, name, key => Load<T>("Data/" + key)) as T;

    private static TValue? Known<TValue>(Dictionary<string, TValue?> cache, string name, Func<string, TValue?> load) where TValue : class
    {
        if (!cache.TryGetValue(name, out var known)) cache.Add(name, known = load(name));
        return known;
    }

    private static string? PathOf(string name)
    {
        var path = Assets.Current.PathOf(name + ".json");
        return File.Exists(path) ? path : null;
    }
}
