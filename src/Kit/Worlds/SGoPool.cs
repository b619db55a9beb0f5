using System.Numerics;
using System.Runtime.CompilerServices;

namespace Quill.Game;

/// <summary>How the objects of one kind are made.</summary>
/// <param name="Name">Under which the pool knows them.</param>
/// <param name="Build">Gives a new object its components.</param>
public sealed record GoTemplate(string Name, Action<SceneObject> Build);

/// <summary>Finds the controller of a scene object without looking through its components each time.</summary>
public sealed class SGoCtlCache : SSingleton<SGoCtlCache>
{
    private ConditionalWeakTable<SceneObject, SGo2DCtl?> goCtlCach = [];

    public T? GetGoCtl<T>(SceneObject objGo) where T : SGo2DCtl
    {
        if (!goCtlCach.TryGetValue(objGo, out var ctl)) goCtlCach.Add(objGo, ctl = objGo.Get<T>());
        return ctl as T;
    }

    public void Remove(SceneObject objGo) => goCtlCach.Remove(objGo);

    public void Clear() => goCtlCach = [];
}

/// <summary>Scene objects of one template. Who gives one back finds it again later.</summary>
public sealed class SGoSubPool(GoTemplate? template, SceneObject? parent)
{
    private readonly Stack<SceneObject> pool = [];

    public SceneObject rootTransform { get; } = new((template?.Name ?? "") + "Root", parent);

    /// <summary>Objects handed out and not returned.</summary>
    public int busyCount { get; private set; }

    public SceneObject PreAlloc()
    {
        var made = Make();
        made.ActiveSelf = false;
        pool.Push(made);
        return made;
    }

    public SceneObject Alloc(Vector3 position, Quaternion rotation)
    {
        busyCount++;
        var taken = pool.TryPop(out var free) ? free : Make();
        taken.WorldPosition = position;
        taken.Angle = 2 * MathF.Atan2(rotation.Z, rotation.W) * 180 / MathF.PI;
        taken.ActiveSelf = true;
        return taken;
    }

    public void Recycle(SceneObject? objGo)
    {
        if (objGo is not { ActiveSelf: true }) return;
        objGo.ActiveSelf = false;
        pool.Push(objGo);
        busyCount--;
    }

    public void RecycleAll()
    {
        for (var i = rootTransform.Children.Count - 1; i >= 0; i--) Recycle(rootTransform.Children[i]);
    }

    private SceneObject Make()
    {
        var made = new SceneObject(template?.Name ?? "", rootTransform);
        template?.Build(made);
        return made;
    }
}

/// <summary>Scene objects by the names of their templates.</summary>
public sealed class SGoPool : SSingleton<SGoPool>
{
    private readonly Dictionary<string, SGoSubPool> pools = [];
    private readonly ConditionalWeakTable<SceneObject, string> goTemplateNames = [];

    public SceneObject gameObject { get; } = new("SGoPoolRoot");

    public SGoSubPool GetSubPool(string templateName)
    {
        if (!pools.TryGetValue(templateName, out var pool))
            pools.Add(templateName, pool = new SGoSubPool(SResourceMgr.Inst.GetTemplate(templateName), gameObject));
        return pool;
    }

    public void PreAllocGo(string templateName, int preAllocCount)
    {
        for (var i = 0; i < preAllocCount; i++) goTemplateNames.AddOrUpdate(GetSubPool(templateName).PreAlloc(), templateName);
    }

    public SceneObject AllocGo(string templateName, Vector3 position, Quaternion rotation)
    {
        var taken = GetSubPool(templateName).Alloc(position, rotation);
        goTemplateNames.AddOrUpdate(taken, templateName);
        return taken;
    }

    /// <summary>An object of somebody else is left alone.</summary>
    public void RecycleGo(SceneObject? objGo)
    {
        if (objGo != null && goTemplateNames.TryGetValue(objGo, out var name)) pools[name].Recycle(objGo);
    }

    public void RecycleAll()
    {
        foreach (var pool in pools.Values) pool.RecycleAll();
    }

    public int BusyCount(string templateName) => GetSubPool(templateName).busyCount;

    public T? Alloc2DCtl<T>(string templateName, Vector3 position, Quaternion rotation) where T : SGo2DCtl =>
        SGoCtlCache.Inst.GetGoCtl<T>(AllocGo(templateName, position, rotation));

    public void Recycle2DCtl<T>(T obj) where T : SGo2DCtl => RecycleGo(obj.Object);

    protected override void onDispose() => gameObject.Destroy();
}
