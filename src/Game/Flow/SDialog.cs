namespace tern.Game;

/// <summary>
/// A window of which a game has one, over the whole screen: made when it is first asked for, and anew when a restart has
/// ended the last one. <typeparamref name="TUi"/> is the class of its layout. What it must know before it shows goes in
/// through an Open of its own that takes it.
/// <para>
/// A new window begins here: it needs no line anywhere else. What stands below all windows, or comes and goes with the hall
/// and the level, is an <see cref="SScreen{TUi}"/>.
/// </para>
/// </summary>
public abstract class SDialog<TSelf, TUi> : SWindow
    where TSelf : SDialog<TSelf, TUi>, new()
    where TUi : UiComponent, IUiLayout
{
    protected static new readonly ILog logger = LogManager.GetLogger(typeof(TSelf));

    private static readonly SPerHost<Holder> Hosts = new(static _ => new Holder());
    private static readonly string[] Address = TUi.Address["ui://".Length..].Split('/');

    public static TSelf Inst
    {
        get
        {
            var holder = Hosts.Current;
            if (holder.One is not { IsLeaving: false }) (holder.One = new TSelf()).Create();
            return holder.One;
        }
    }

    public override string UIPackageName => Address[0];

    public override string UIName => Address[1];

    public override SWindowType WindowType => SWindowType.FULL;

    protected new TUi UI => (TUi)base.UI!;

    /// <summary>Shows the window; ends when it has come up.</summary>
    public static async Task Open() => await Inst.Show(false);

    /// <summary>Makes the window while the way to it is still open, in several frames, and fetches its pictures.</summary>
    public static async Task Prepare()
    {
        if (Hosts.Current.One is not { IsLeaving: false }) await UiPackages.Current.Prepare(TUi.Address, static () => _ = Inst);
        await STask.While(UiPictures.Load(Inst.UI));
    }

    protected override void OnCreate()
    {
        Modal = true;
        SetFullScreen();
    }

    /// <summary>For what also opens from screens that lie over all windows.</summary>
    protected void LieOnTop() => Frame.SortingOrder = UiRoot.AboveWindows + 1;

    private sealed class Holder
    {
        public TSelf? One;
    }
}
