using System.Numerics;

namespace Quill.Common;

/// <summary>
/// A thing with a name and a place in a scene. World x points right, y up, and the camera looks along +z. What it does
/// and how it looks are its components.
/// </summary>
public sealed class SceneObject
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SceneObject));
    private readonly List<SceneObject> children = [];
    private readonly List<SceneComponent> components = [];
    private readonly SceneWorld world;
    private CancellationTokenSource? destroying;
    private SceneObject? parent;
    private bool active = true;

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        world = SceneWorld.Current;
        Scene = parent?.Scene ?? world.ActiveScene;
        this.parent = parent;
        if (parent != null) parent.children.Add(this);
        else Scene.Roots.Add(this);
    }

    public string Name { get; set; }

    /// <summary>The named layer that picking and drawing sort by.</summary>
    public string Layer { get; set; } = "Default";

    public Scene Scene { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public bool IsDestroyed { get; private set; }

    public Vector3 Position { get; set; }

    /// <summary>Degrees counter-clockwise as the camera sees it.</summary>
    public float Angle { get; set; }

    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Moves the object under another one; its local place stays as it is.</summary>
    public SceneObject? Parent
    {
        get => parent;
        set
        {
            if (parent == value) return;
            for (var above = value; above != null; above = above.parent)
                if (above == this) throw new InvalidOperationException($"{Name} cannot lie under itself.");
            Detach();
            parent = value;
            if (value != null) value.children.Add(this);
            else Scene.Roots.Add(this);
            if (value != null && value.Scene != Scene) MoveTo(value.Scene);
            Refresh();
        }
    }

    public bool ActiveSelf
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            Refresh();
        }
    }

    /// <summary>Active itself and under nothing but active parents.</summary>
    public bool Active => active && !IsDestroyed && (parent?.Active ?? true);

    public Vector3 WorldPosition
    {
        get => parent == null ? Position : parent.ToWorld(Position);
        set => Position = parent == null ? value : parent.ToLocal(value);
    }

    /// <summary>The place in the plane of the screen: scale, turn and shift of this object and all above it.</summary>
    public Matrix3x2 Plane
    {
        get
        {
            var own = Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateRotation(Angle * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(Position.X, Position.Y);
            return parent == null ? own : own * parent.Plane;
        }
    }

    public CancellationToken DestroyToken
    {
        get
        {
            if (IsDestroyed) return new CancellationToken(true);
            return (destroying ??= new CancellationTokenSource()).Token;
        }
    }

    public Vector3 ToWorld(Vector3 local)
    {
        var flat = Vector2.Transform(new Vector2(local.X, local.Y), Plane);
        return new Vector3(flat, local.Z + Depth());
    }

    public Vector3 ToLocal(Vector3 position)
    {
        Matrix3x2.Invert(Plane, out var back);
        return new Vector3(Vector2.Transform(new Vector2(position.X, position.Y), back), position.Z - Depth());
    }

    public T Add<T>() where T : SceneComponent, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    public void Add(SceneComponent component)
    {
        components.Add(component);
        component.Attach(this, world);
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public void KeepAcrossScenes()
    {
        if (Scene == world.Persistent || parent != null) return;
        Scene.Roots.Remove(this);
        MoveTo(world.Persistent);
        Scene.Roots.Add(this);
    }

    /// <summary>Ends the object, all below it and every wait bound to them.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Detach();
        End();
    }

    private void End()
    {
        if (IsDestroyed) return;
        while (children.Count > 0)
        {
            var child = children[^1];
            children.RemoveAt(children.Count - 1);
            child.End();
        }
        active = false;
        foreach (var component in components.ToArray())
        {
            try
            {
                component.End();
            }
            catch (Exception e)
            {
                // The others and the waits still have to end.
                logger.Error($"{component.GetType().Name} of {Name} failed to end.", e);
            }
        }
        IsDestroyed = true;
        destroying?.Cancel();
        destroying?.Dispose();
    }

    private void Detach()
    {
        if (parent != null) parent.children.Remove(this);
        else Scene.Roots.Remove(this);
    }

    private void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (var child in children) child.MoveTo(scene);
    }

    private void Refresh()
    {
        foreach (var component in components.ToArray()) component.Refresh();
        foreach (var child in children.ToArray()) child.Refresh();
    }

    private float Depth()
    {
        var depth = 0f;
        for (var at = this; at != null; at = at.parent) depth += at.Position.Z;
        return depth;
    }
}
