using System.Collections.Concurrent;

namespace Quill.Common;

/// <summary>
/// What a scene object does. Steps run in this order: OnAwake when it is added, OnEnable and OnDisable as its object
/// becomes active or not, OnStart before its first update, OnUpdate and OnLateUpdate once per frame while active,
/// OnDestroy at the end.
/// </summary>
public abstract class SceneComponent
{
    private static readonly ConcurrentDictionary<Type, bool> Updaters = new();
    private bool enabled = true;
    private bool running;
    private bool started;

    public SceneObject Object { get; private set; } = null!;

    public bool IsDestroyed { get; private set; }

    public CancellationToken DestroyToken => Object.DestroyToken;

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Most components never update; only those that do cost anything in a frame.</summary>
    internal bool Updates => Updaters.GetOrAdd(GetType(), static type =>
        Overrides(type, nameof(OnStart)) || Overrides(type, nameof(OnUpdate)) || Overrides(type, nameof(OnLateUpdate)));

    internal bool Running => running;

    protected virtual void OnAwake()
    {
    }

    protected virtual void OnEnable()
    {
    }

    protected virtual void OnStart()
    {
    }

    protected virtual void OnUpdate()
    {
    }

    protected virtual void OnLateUpdate()
    {
    }

    protected virtual void OnDisable()
    {
    }

    protected virtual void OnDestroy()
    {
    }

    internal void Attach(SceneObject owner, SceneWorld world)
    {
        Object = owner;
        OnAwake();
        if (IsDestroyed) return;
        if (Updates) world.Add(this);
        Refresh();
    }

    internal void Refresh()
    {
        var now = enabled && !IsDestroyed && Object.Active;
        if (now == running) return;
        running = now;
        if (now) OnEnable();
        else OnDisable();
    }

    internal void Update()
    {
        if (!started)
        {
            started = true;
            OnStart();
        }
        if (running) OnUpdate();
    }

    internal void LateUpdate()
    {
        if (started) OnLateUpdate();
    }

    internal void End()
    {
        if (IsDestroyed) return;
        try
        {
            if (running)
            {
                running = false;
                OnDisable();
            }
        }
        finally
        {
            IsDestroyed = true;
            OnDestroy();
        }
    }

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!
            .DeclaringType != typeof(SceneComponent);
}
