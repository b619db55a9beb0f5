using System.Numerics;

namespace Quill.Game;

/// <summary>What a pool of data objects must know of the view, and where it gets their scene objects.</summary>
public interface IDoPool
{
    /// <summary>The middle of the view.</summary>
    Vector3 GetPostion();

    Vector2 GetGoActivedSize();

    Vector2 GetGoRecycledSize();

    SceneObject AllocGo(SDObject sdo, Vector3 position, Quaternion rotation);

    void RecycleGo(SceneObject objGo);

    bool IsAllocGoOn();
}

/// <summary>A thing of the world that lives on everywhere, but has a scene object only near the view.</summary>
public abstract class SDObject
{
    private int uid;
    private IDoPool iPool = null!;
    private ITimerMgr iTimeMgr = null!;

    public int Uid => uid;
    public bool Actived { get; private set; }
    public float MoveSpeed => moveSpeed;
    public Vector3 Position => position;
    public Vector3 Direction => direction;

    /// <summary>None while it is far from the view.</summary>
    public SceneObject? gameObject { get; private set; }

    /// <summary>When a kind of object may end itself; 0 for never. The kit only keeps it.</summary>
    protected float autoDestoryTime { get; private set; }

    protected Vector3 position { get; set; }
    protected Quaternion rotation { get; set; } = Quaternion.Identity;
    protected float moveSpeed { get; set; }
    protected Vector3 direction { get; set; }

    public void SetAutoDestory(float last)
    {
        if (last > 0 && autoDestoryTime == 0) autoDestoryTime = (float)SHost.Current.Loop.Time + last;
    }

    protected virtual void OnInit()
    {
    }

    protected virtual void OnAlloc()
    {
    }

    protected virtual void OnRecycle()
    {
    }

    protected virtual void OnUpdate(float deltaTime)
    {
    }

    internal void doInit(IDoPool pool, ITimerMgr mgr, int uid)
    {
        (iPool, iTimeMgr, this.uid, autoDestoryTime) = (pool, mgr, uid, 0);
        OnInit();
    }

    internal void doAlloc(Vector3 position, Quaternion rotation)
    {
        (this.position, this.rotation, Actived) = (position, rotation, true);
        OnAlloc();
        iTimeMgr.Sub(doUpdate);
    }

    internal void doRecycle()
    {
        (autoDestoryTime, Actived) = (0, false);
        iTimeMgr.UnSub(doUpdate);
        RecycleGo();
        (moveSpeed, direction) = (0, Vector3.Zero);
        OnRecycle();
    }

    private void RecycleGo()
    {
        if (gameObject is not { } held) return;
        gameObject = null;
        iPool.RecycleGo(held);
    }

    private void doUpdate(float deltaTime)
    {
        if (moveSpeed != 0)
        {
            var offset = direction * moveSpeed * deltaTime;
            position += offset;
            if (gameObject != null) gameObject.WorldPosition += offset;
        }
        if (!IsWithin(iPool.GetGoRecycledSize())) RecycleGo();
        else if (gameObject == null && Actived && iPool.IsAllocGoOn() && IsWithin(iPool.GetGoActivedSize()))
            gameObject = iPool.AllocGo(this, position, rotation);
        OnUpdate(deltaTime);
    }

    private bool IsWithin(Vector2 size) => SUtil.IsInRect2D(position, iPool.GetPostion(), new Vector3(size, 0));
}

/// <summary>Data objects of one kind. They are used again and keep their numbers.</summary>
public sealed class SDoPool<T>(IDoPool ipool, ITimerMgr mgr) where T : SDObject, new()
{
    private readonly Stack<T> pool = [];
    private readonly Dictionary<int, T> busys = [];
    private int uidIdx = 1;

    public int BusyCount => busys.Count;

    public T Alloc(Vector3 position, Quaternion rotation)
    {
        if (!pool.TryPop(out var obj))
        {
            obj = new T();
            obj.doInit(ipool, mgr, uidIdx++);
        }
        obj.doAlloc(position, rotation);
        busys.Add(obj.Uid, obj);
        return obj;
    }

    public bool Recycle(T? obj)
    {
        if (obj is not { Actived: true }) return false;
        busys.Remove(obj.Uid);
        pool.Push(obj);
        obj.doRecycle();
        return true;
    }

    public void RecycleAll()
    {
        foreach (var obj in busys.Values.ToArray()) Recycle(obj);
    }

    public T? GetObj(int uid) => busys.GetValueOrDefault(uid);
}
