/*
 * Plays shots, robots, the cart and a cannon, each started by a button of the stage. Fire and Send
 * are switches: while one is on, OnUpdate calls _Fire or _Send in every frame, and Firing or
 * Sending turns away the calls that come before the interval is over. Cart and cannon run once for
 * each press. Animations are mostly started without being awaited, so they may overlap. The scene
 * hands over targets and cards when it creates the script.
 */
namespace Tern.Playground;

/// <summary>Plays the pieces of the board on demand, with fixed timings, so that their motion can be watched and tuned.</summary>
internal sealed class SAnimationEditorCtl(Stage stage) : SceneComponent
{
    private const float Aim = 0.1f;
    /// <summary>
    /// Rounds of the cart and of each kind of cannon shot; Beat and Rest are the milliseconds after
    /// a round and after the last one.
    /// </summary>
    private const int Times = 9;
    private const int Beat = 100;
    private const int Rest = 1000;

    /// <summary>The one that is switched on.</summary>
    public static SAnimationEditorCtl? instance { get; private set; }

    public static bool IsActive => instance != null;

    // What the scene sets.
    public SceneObject? FireStart { get; init; }
    public SceneObject? FireEnd { get; init; }
    public float FireDuration { get; init; } = 1;
    public int FireInterval { get; init; } = 100;
    public SCardCtl? CallCard { get; init; }
    public SCardCtl? CallCard1 { get; init; }
    public float SendDuration { get; init; } = 1;
    public float SendCompleteDuration { get; init; } = 1;
    public int SendInterval { get; init; } = 100;

    /// <summary>A cannon that stands in the scene and keeps aiming.</summary>
    public SCannonCtl? CannonCtl { get; init; }

    public SceneObject? CannonTarget { get; init; }

    /// <summary>The template that is copied.</summary>
    public string? Box { get; init; }

    /// <summary>Stars are fired for as long as it is on.</summary>
    public bool Fire { get; set; }

    public bool Firing { get; private set; }

    /// <summary>Robots are sent for as long as it is on.</summary>
    public bool Send { get; set; }

    public bool Sending { get; private set; }

    private static SBoardView Board => SBoardView.Current;

    /// <summary>
    /// Firing is held for FireInterval, not for the flight, so a new shot can start while earlier
    /// ones are still under way. Start and end are read at each shot.
    /// </summary>
    public async Task _Fire()
    {
        if (Firing) return;
        Firing = true;
        SEffectCtl.Inst.PlayCardClip(FireStart!.WorldPosition, FireEnd!.WorldPosition, FireDuration).Forget();
        await this.Delay(FireInterval);
        Firing = false;
    }

    /// <summary>
    /// Sends two robots per interval, one to each card. Sending covers only the interval, so robots
    /// of several rounds can be on the board together.
    /// </summary>
    public async Task _Send()
    {
        if (Sending) return;
        Sending = true;
        _SendRobot(CallCard!).Forget();
        _SendRobot(CallCard1!).Forget();
        await this.Delay(SendInterval);
        Sending = false;
    }

    /// <summary>
    /// Every call has a robot of its own and removes it after both parts of the trip, which keeps
    /// overlapping trips apart.
    /// </summary>
    public async Task _SendRobot(SCardCtl aCardCtl)
    {
        var robot = SRobotCtl.Create(Board);
        await robot.Begin(aCardCtl, SendDuration);
        await robot.Complete(SendCompleteDuration);
        robot.Remove();
    }

    /// <summary>
    /// PlayLoading is not awaited, so its nine starts lie 100 ms apart however long one takes.
    /// Complete follows 1100 ms after the last start: one Beat and the Rest.
    /// </summary>
    public async Task _Departure()
    {
        var cart = SShoppingCartCtl.Create(Board);
        await cart.Begin();
        for (var i = 0; i < Times; i++)
        {
            cart.PlayLoading().Forget();
            await this.Delay(Beat);
        }
        await this.Delay(Rest);
        await cart.Complete();
    }

    /// <summary>
    /// Works with a new cannon, not with CannonCtl. It plays nine absorbs and then nine emissions;
    /// each round reads the target's place again and awaits the aim before it shoots, so that a
    /// moving star is followed.
    /// </summary>
    public async Task Cannon()
    {
        var cannon = SCannonCtl.Create(Board);
        await cannon.Begin();
        foreach (var shoot in (Func<Task>[])[cannon.PlayAbsorb, cannon.PlayEmission])
            for (var i = 0; i < Times; i++)
            {
                await cannon.LookAt(CannonTarget!.WorldPosition, Aim);
                shoot().Forget();
                await this.Delay(Beat);
            }
        await this.Delay(Rest);
        await cannon.Complete();
    }

    public void AddBox() => Quill.Game.SResourceMgr.Inst.Instantiate(Box!, default, System.Numerics.Quaternion.Identity);

    protected override void OnAwake() => instance = this;

    /// <summary>
    /// OnDisable clears the instance, so switching the script on again has to set it anew.
    /// </summary>
    protected override void OnEnable() => instance = this;

    protected override void OnStart()
    {
        // The first two buttons only flip a switch, and the work goes on in OnUpdate until the
        // next press. Cart and Cannon return at once, so a second press can start another run
        // beside the first.
        stage.AddButton(() => Fire ? "Stop firing" : "Fire", () => Fire = !Fire);
        stage.AddButton(() => Send ? "Stop the robots" : "Send robots", () => Send = !Send);
        stage.AddButton(static () => "Cart", () => _Departure().Forget());
        stage.AddButton(static () => "Cannon", () => Cannon().Forget());
        stage.AddButton(static () => "Add a box", AddBox);
    }

    protected override void OnUpdate()
    {
        if (Fire) _Fire().Forget();
        if (Send) _Send().Forget();
        // Aims again in every frame because the target moves. A scene may leave out the cannon or
        // its target.
        if (CannonCtl != null && CannonTarget != null) CannonCtl.LookAt(CannonTarget.WorldPosition, Aim).Forget();
    }

    protected override void OnDisable() => instance = null;

    protected override void OnDestroy() => instance = null;
}
