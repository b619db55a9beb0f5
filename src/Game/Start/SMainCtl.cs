using System.Numerics;
using Harbor.Pbs;

namespace tern.Game;

/// <summary>
/// Runs the game once it is launched: brings a newcomer into the first level and everybody else into the hall, drives the
/// services by the clock, hands the finger to the board and tells the level when the player looks away.
/// </summary>
public sealed partial class SMainCtl : SSceneSingleton<SMainCtl>
{
    private int ticks;
    private SSaveWatch? saving;
    private SWorldWatch? world;
    private STesterKeys? tools;

    /// <summary>Everything stands. Before, looking away changes nothing.</summary>
    public bool Prepared { get; private set; }

    /// <summary>The start is over and a board waits for the player's first move.</summary>
    public static bool IsPlayable => SGame.Exist() && SGame.Inst.IsGameing && Inst.Prepared;

    /// <summary>What testers see over the game: anything, the device's figures, the level's.</summary>
    public bool ShowInfo { get; set; } = true;

    public bool ShowDeviceInfo { get; set; }

    public bool ShowDebugInfo { get; set; }

    /// <summary>The login of this start.</summary>
    public SLoginResult LoginResult { get; private set; } = new();

    /// <summary>Drags the cards of the board.</summary>
    public DragGesture? Gesture { get; private set; }

    /// <summary>Where the finger is, in units of the screen.</summary>
    public Vector2 touchPosition { get; private set; }

    public Vector2 deltaPosition { get; private set; }

    /// <summary>The last part of the start that the bar shows: login, interface, and the first screen of the player.</summary>
    public async Task OnLaunchered()
    {
        logger.Debug("OnLaunchered");
        await STask.DelayFrame(1);
        SLogService.CreateLog("loadGameConfigFinished").CommitLauncher();
        _ = SPurchaseMgr.Inst;
        SLogService.CreateLog("initPurchaseFinished").CommitLauncher();
        SIllegalWordDetection.Init();
        SFeedback.Inst.SetUserId(SPlayer.Inst.Uid, SPlayer.Inst.Name);
        SCommandService.Inst.Start();
        SLogService.Inst.SetAccountId(SPlayer.Inst.AccountId);
        SLogService.CreateLog("loginStart").CommitLauncher();
        LoginResult = new SLoginResult();
        LoginResult.Login().Forget();
        await LoginResult.WaitForLogin();
        SLogService.CreateLog("loginEndWaiting").AddParameter("completed", LoginResult.Completed ? "1" : "0")
            .AddParameter("finished", LoginResult.Finished ? "1" : "0").AddParameter("result", LoginResult.Result).CommitLauncher();
        SLogService.CreateLog("createGameUI").CommitLauncher();
        var flow = SViewCtl.Inst;
        if (Display.Exists) SBoardView.Open();
        STimerCtl.Inst.Timer1s!.Sub(onUpdate1s);
        STimerCtl.Inst.Timer1m!.Sub(onUpdate1m);
        ticks++;
        flow.Init();
        SAccountActions.Listen();
        if (SPlayer.Inst.Lv == 1)
        {
            SBgmSound.Inst.SetSound(EBgmSoundId.Level);
            await this.While(flow.StartNewer());
        }
        else
        {
            SBgmSound.Inst.SetSound(EBgmSoundId.Main);
            await this.While(flow.LoadHall());
            flow.ShowHall();
        }
        WaitForComplete(LoginResult).Forget();
        logger.Info("Launcher Complete");
    }

    /// <summary>The start screen is about to go: from here on the player can act.</summary>
    public async Task Ready()
    {
        logger.Debug("Ready");
        await SViewCtl.Inst.Preload();
        InitGestures();
        Prepared = true;
        (saving, world) = (new SSaveWatch(), new SWorldWatch());
        if (STester.Inst.EnableTester) tools = new STesterKeys();
        SPlayer.Inst.OnSessionActive();
        SBgmSound.Inst.Play();
    }

    public void OnPause()
    {
        if (!Prepared) return;
        SPlayer.Inst.OnSessionDeactive();
        if (SGame.Exist()) SGame.Inst.OnPause();
        if (SPlayer.Inst.Connected) SCommandService.Inst.CmdPause();
        SPlayer.Inst.Save();
    }

    public void OnResume()
    {
        if (!Prepared) return;
        SPlayer.Inst.OnSessionActive();
        SViewCtl.Inst.OnResume();
        if (SPlayer.Inst.Connected) SCommandService.Inst.CmdResume();
    }

    protected override void onAwake()
    {
        var application = SApplication.Current;
        application.PauseChanged += OnPauseChanged;
        application.FocusChanged += OnFocusChanged;
        SMax.Inst.OnAdRevenuePaidMessage += SMaxOnAdRevenuePaid;
        SPerformanceManager.Inst.UpdateSettings();
        logger.Info("OnAwake Complete");
    }

    protected override void onDispose()
    {
        var application = SApplication.Current;
        application.PauseChanged -= OnPauseChanged;
        application.FocusChanged -= OnFocusChanged;
        SMax.Inst.OnAdRevenuePaidMessage -= SMaxOnAdRevenuePaid;
        ReleaseGestures();
        tools?.Dispose();
        if (ticks == 0) return;
        STimerCtl.Inst.Timer1s?.Unsub(onUpdate1s);
        STimerCtl.Inst.Timer1m?.Unsub(onUpdate1m);
    }

    private void onUpdate1s()
    {
        SNetwork.Tick();
        saving?.Check();
        world?.Check();
        SViewCtl.Inst.FollowOwned();
        if (SMain.DevModel) return;
        SCommandService.Inst.Tick().Forget();
        SLogService.Inst.Tick().Forget();
        SPlayer.Inst.Tick();
    }

    private static void onUpdate1m()
    {
        if (!SMain.DevModel) SPlayer.Inst.Heartbeat();
    }

    /// <summary>The game runs on behind another window; only the level waits for the player.</summary>
    private void OnFocusChanged(bool focus)
    {
        Remind(focus);
        if (!Prepared || !SGame.Exist()) return;
        if (focus) SViewCtl.Inst.OnResume();
        else SGame.Inst.OnPause();
    }

    /// <summary>What the player must be told, now that there is a screen; with a late answer for another account the game starts anew.</summary>
    private static async Task WaitForComplete(SLoginResult login)
    {
        await STask.WaitUntil(() => login.Completed);
        SCommandService.Inst.OnUpdateAsked(login.Result switch
        {
            ELoginResult.HardUpdate => ERCode.HardUpdated,
            ELoginResult.SoftUpdate => ERCode.SoftUpdated,
            ELoginResult.Restart => ERCode.Restart,
            _ => ERCode.Sucessed,
        });
        // Who has just moved in is not sold anything yet.
        if (login.Result == ELoginResult.Newer) SClientCfg.Inst.PauseNewGift();
        if (!login.Switched) return;
        login.Switch();
        SLauncherCtl.Inst?.RestartGame().Forget();
    }

    private void OnPauseChanged(bool paused)
    {
        logger.DebugFormat("Pause: {0}", paused);
        if (paused) OnPause();
        else OnResume();
    }

    private void InitGestures()
    {
        logger.Debug("InitGestures");
        Gesture = new DragGesture();
        Gesture.Updated += GestureUpdated;
        Gestures.Current.Add(Gesture);
    }

    private void ReleaseGestures()
    {
        if (Gesture == null) return;
        logger.Debug("ReleaseGestures");
        Gestures.Current.Remove(Gesture);
        Gesture = null;
    }

    private void GestureUpdated(Gesture gesture)
    {
        if (!SGame.Exist() || !SGame.Inst.TakesTouches)
        {
            gesture.Reset();
            return;
        }
        touchPosition = gesture.Focus;
        deltaPosition = gesture.Delta;
        var taken = gesture.State switch
        {
            GestureState.Began => SGame.Inst.OnBeginDrag(touchPosition),
            GestureState.Executing => SGame.Inst.OnDrag(touchPosition, deltaPosition),
            GestureState.Ended => SGame.Inst.OnEndDrag(touchPosition),
            _ => false,
        };
        if (!taken) gesture.Reset();
    }
}
