namespace tern.Game;

/// <summary>The persistent root of the scene. Whoever draws the board or places things over it gets the camera here.</summary>
public sealed class SRootCtl : SceneComponent, IDisposable
{
    private static readonly SPerHost<Slot> Hosts = new(static _ => new Slot());

    public static SRootCtl Inst
    {
        get
        {
            var slot = Hosts.Current;
            if (slot.Root is { IsDestroyed: false } root) return root;
            return slot.Root = SceneWorld.Current.Find<SRootCtl>() ?? Make();
        }
    }

    public static PinholeCamera MainCamera => SPositionConvert.MainCamera;

    /// <summary>Ends this root; the next look finds or makes a new one.</summary>
    public void Dispose() => Object.Destroy();

    protected override void OnAwake() => Object.KeepAcrossScenes();

    private static SRootCtl Make()
    {
        var root = new SRootCtl();
        new SceneObject(nameof(SRootCtl)).Add(root);
        return root;
    }

    private sealed class Slot
    {
        public SRootCtl? Root;
    }
}
