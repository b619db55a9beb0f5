using System.Numerics;
using System.Reflection;

namespace tern.Game;

/// <summary>
/// The flow between the screens: it holds their roots, shows and hides them, and takes the running level from its opening
/// to its result. Every screen acts through it.
/// </summary>
public sealed partial class SViewCtl : SSceneSingleton<SViewCtl>, IScreenCanvas
{
    /// <summary>Most requests are through before anybody would call it waiting.</summary>
    private const float ShadeDelay = 0.4f;
    private const float ShadeSeconds = 0.3f;

    private static readonly PropertyInfo[] rootProperties =
        [.. typeof(SViewCtl).GetProperties().Where(static property => property.PropertyType == typeof(SScreenRoot))];

    private readonly List<SScreenRoot> roots = [];
    private readonly SBoardSnapshot snapshot = new();
    private readonly SLevelFlow level;
    private int hideClickCounter;
    private bool isMasked;

    public SViewCtl() => level = new SLevelFlow(this);

    /// <summary>Carries the screens below the windows.</summary>
    public UiComponent Canvas { get; } = new() { Name = "screens" };

    /// <summary>Carries the screens above them.</summary>
    public UiComponent Above { get; } = new() { Name = "above", SortingOrder = UiRoot.AboveWindows };

    /// <summary>Keeps touches from the screens while windows are open.</summary>
    public UiComponent goUiHideClick { get; } = new() { Name = "goUiHideClick", Opaque = true, Visible = false };

    public static PinholeCamera MainCamera => SRootCtl.MainCamera;

    /// <summary>Opens the windows that lie over the screens.</summary>
    public static SGlobalWindowManager GlobalWindowManager => SGlobalWindowManager.Instance;

    /// <summary>The player has been seen connected in this run.</summary>
    public bool isConnected { get; private set; }

    /// <summary>The pages of the hall keep their state while a level is played.</summary>
    private SScreenRoot[] HallPages => [uiUnion, uiRanking, uiTask, uiShop];

    /// <summary>Once, when the interface stands.</summary>
    public void Init() => logger.Debug("Init");

    /// <summary>Switches from the hall to the level's bars.</summary>
    public void ShowGameUI()
    {
        foreach (var root in roots)
            if (!HallPages.Contains(root)) root.SetActive(root == uiGameTop || root == uiGameBottom);
        goUiHideClick.Visible = false;
    }

    /// <summary>Behind the doors to a level: whatever has opened over the hall meanwhile must not lie over the board.</summary>
    public void LeaveHall()
    {
        foreach (var root in roots)
            if (!root.IsAbove && !HallPages.Contains(root)) root.SetActive(false);
    }

    /// <summary>Makes the hall and its place while the player still looks at the end of a level.</summary>
    public async Task PrepareHall()
    {
        await uiPlace.Prepare<SUIHallScene>();
        await uiHallTop.Prepare<SUIHallTop>();
        await uiHall.Prepare<SUIHall>();
    }

    /// <summary>Ends when the hall can come up at once.</summary>
    public Task LoadHall() => Task.WhenAll(uiHall.Load(), uiHallTop.Load());

    public void ShowHall()
    {
        uiHall.Show();
        uiHallTop.Show();
        uiPlace.Hide();
    }

    /// <param name="aCounter">The caller holds the mask until it closes it the same way.</param>
    public void ShowUiHideClick(bool aCounter)
    {
        if (aCounter) hideClickCounter++;
        goUiHideClick.Visible = true;
    }

    public void CloseUiHideClick(bool aCounter)
    {
        if (aCounter) hideClickCounter = Math.Max(hideClickCounter - 1, 0);
        if (hideClickCounter == 0) goUiHideClick.Visible = false;
    }

    /// <summary>Switches the same mask for what the hall plays by itself.</summary>
    public void ChangeMask(bool aState)
    {
        if (isMasked == aState) return;
        isMasked = aState;
        if (aState) ShowUiHideClick(true);
        else CloseUiHideClick(true);
    }

    /// <summary>While a request is under way nothing else takes touches. Where that lasts, an hourglass tells why.</summary>
    internal async Task<T> Send<T>(Task<T> aRequest)
    {
        var btnSend = SUISending.CreateInstance()!;
        using var way = UiRoot.Current.Ways.Open();
        UiRoot.Current.AddOnTop(btnSend);
        btnSend.Fill();
        LetWait(btnSend);
        try
        {
            return await STask.While(aRequest);
        }
        finally
        {
            btnSend.Destroy();
        }
    }

    /// <summary>Who is asked something in the middle of a request only waits from their answer on.</summary>
    internal static void BreakWaiting(bool aIsAsked)
    {
        foreach (var request in UiRoot.Current.Children.OfType<SUISending>())
        {
            request.Visible = !aIsAsked;
            LetWait(request);
        }
    }

    /// <summary>Whether the server can be asked; with the tip, a player who is offline is told.</summary>
    public bool GetIsConnected(bool aIsShowTip)
    {
        var connected = SPlayer.Inst.Connected;
        logger.DebugFormat("SPlayer.Inst.Connected:{0}", connected);
        if (!connected && aIsShowTip) uiConnectedTip.Show();
        return connected;
    }

    /// <summary>Notes that the player is connected. Nothing takes it back.</summary>
    public void ChangeConnectedState() => isConnected |= SPlayer.Inst.Connected;

    public bool GetGameConnected() => isConnected;

    public Task<bool> ToEvaluate() => OpenPage(SPublisher.Current.RatingPage);

    public Task<bool> ToPkgUpdate() => OpenPage(SPublisher.Current.UpdatePage);

    /// <summary>Leads out of the game. Whoever has no browser is told where the page is.</summary>
    private async Task<bool> OpenPage(string aAddress)
    {
        var isOpen = await SBrowser.Current.Open(aAddress);
        if (!isOpen) addTip(SLocalization.Inst.GetFormattedText("tip.nopage", aAddress));
        return isOpen;
    }

    Vector2 IScreenCanvas.ToScreen(Vector2 position) => position with { Y = VirtualScreen.Height - position.Y };

    Vector2 IScreenCanvas.FromScreen(Vector2 screen) => screen with { Y = VirtualScreen.Height - screen.Y };

    protected override void onAwake()
    {
        SPositionConvert.Canvas = this;
        UiRoot.Current.Insert(0, Canvas);
        UiRoot.Current.Add(Above);
        Canvas.Fill();
        Above.Fill();
        foreach (var property in rootProperties) Add((SScreenRoot)property.GetValue(this)!);
        Canvas.Add(goUiHideClick);
        goUiHideClick.Fill();
        SBoardStage.Current.Flow = level;
        SWindowManager.OnWindowShow += OnWindowShow;
        SWindowManager.OnWindowClose += OnWindowClose;
        ListenToShop();
    }

    protected override void onDispose()
    {
        logger.Debug("onDispose");
        SWindowManager.OnWindowShow -= OnWindowShow;
        SWindowManager.OnWindowClose -= OnWindowClose;
        if (SBoardStage.Current.Flow == level) SBoardStage.Current.Flow = SNoStage.Inst;
        foreach (var root in roots) root.Destroy();
        tips.Dispose();
        snapshot.Dispose();
        Canvas.Destroy();
        Above.Destroy();
    }

    private static void LetWait(SUISending request)
    {
        Tweens.Kill(request.m_shade);
        request.m_shade.Alpha = 0;
        Tweens.Fade(request.m_shade, 1, ShadeSeconds).Delay(ShadeDelay);
    }

    private void Add(SScreenRoot root)
    {
        roots.Add(root);
        root.Place.Name = root.Name;
        root.Place.Visible = false;
        (root.IsAbove ? Above : Canvas).Add(root.Place);
        root.Place.Fill();
    }

    private void OnWindowShow()
    {
        logger.Debug("OnWindowShow");
        ShowUiHideClick(false);
    }

    private void OnWindowClose()
    {
        var open = SWindowManager.TotalVisibleCount;
        logger.DebugFormat("OnWindowClose: {0}", open);
        if (open > 0) ShowUiHideClick(false);
        else CloseUiHideClick(false);
    }
}
