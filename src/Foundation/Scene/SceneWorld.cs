/*
 * Keeps, for each host, the open scenes and the components that get a call in each frame. The
 * constructor hooks Update to the host's loop, which then drives all listed components, first
 * through Update and then through LateUpdate. Find walks the object trees of the scenes, and
 * Scene.Unload destroys its roots before it leaves the world. Persistent is added first and Remove
 * refuses it, so the list of scenes keeps at least one entry.
 */
namespace Quill.Common;

/// <summary>A named group of objects that come and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;

    public List<SceneObject> Roots { get; } = [];

    public void Unload()
    {
        // Walks a copy, so that a root may leave the list while it is destroyed.
        foreach (var root in Roots.ToArray()) root.Destroy();
        SceneWorld.Current.Remove(this);
    }
}

/// <summary>All scenes of one host and the components that update in them.</summary>
public sealed class SceneWorld
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SceneWorld));
    private static readonly SPerHost<SceneWorld> Hosts = new(static host => new SceneWorld(host));
    private readonly List<SceneComponent> updating = [];
    private readonly List<Scene> scenes = [];

    private SceneWorld(SHost host)
    {
        Persistent = new Scene("Persistent");
        ActiveScene = Persistent;
        scenes.Add(Persistent);
        host.Loop.Updating += Update;
    }

    public static SceneWorld Current => Hosts.Current;

    public IReadOnlyList<Scene> Scenes => scenes;

    /// <summary>Holds what outlives every scene.</summary>
    public Scene Persistent { get; }

    /// <summary>New root objects come into being here.</summary>
    public Scene ActiveScene { get; set; }

    public Scene Open(string name)
    {
        var scene = new Scene(name);
        scenes.Add(scene);
        return scene;
    }

    /// <summary>The first active component of the kind.</summary>
    public T? Find<T>() where T : SceneComponent
    {
        // Scenes are searched in the order of their opening, Persistent first.
        foreach (var scene in scenes)
            foreach (var root in scene.Roots)
                if (Find<T>(root) is { } found) return found;
        return null;
    }

    internal void Add(SceneComponent component) => updating.Add(component);

    internal void Remove(Scene scene)
    {
        if (scene == Persistent) return;
        scenes.Remove(scene);
        // Falls back to the scene opened last of those left: with Persistent, A and B open,
        // unloading an active B makes A active.
        if (ActiveScene == scene) ActiveScene = scenes[^1];
    }

    private static T? Find<T>(SceneObject below) where T : SceneComponent
    {
        // An inactive object hides its whole subtree from the search.
        if (!below.Active) return null;
        if (below.Get<T>() is { } own) return own;
        foreach (var child in below.Children)
            if (Find<T>(child) is { } found) return found;
        return null;
    }

    private void Update()
    {
        // Those that come into being in this frame begin with the next one.
        var count = updating.Count;
        for (var i = 0; i < count; i++) Run(updating[i], static component => component.Update());
        for (var i = 0; i < count; i++) Run(updating[i], static component => component.LateUpdate());
        // Entries leave only here, after both passes, so the indexes below count stay valid while
        // components run.
        updating.RemoveAll(static component => component.IsDestroyed);
    }

    private static void Run(SceneComponent component, Action<SceneComponent> step)
    {
        // Asked before each step, so a component that stops running in Update gets no LateUpdate.
        if (!component.Running) return;
        try
        {
            step(component);
        }
        catch (Exception e)
        {
            logger.Error($"{component.GetType().Name} failed in a frame.", e);
        }
    }
}
