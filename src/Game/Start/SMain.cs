using System.Numerics;
using Harbor.Pbs;

namespace tern.Game;

/// <summary>What the game knows of its build and its screen.</summary>
public sealed class SMain
{
    public const float MinBannerHeight = 168;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SMain));
    private static readonly SPerHost<SMain> Hosts = new(static _ => new SMain());

    private SMain()
    {
    }

    public static SMain Inst => Hosts.Current;

    public static string Version => SAppFacts.FullVersion;

    public static EStoreType StoreType => EStoreType.GooglePlay;

    public static int SCREEN_WIDTH => (int)SPositionConvert.MainCamera.Screen.X;

    public static int SCREEN_HEIGHT => (int)SPositionConvert.MainCamera.Screen.Y;

    /// <summary>The board was opened by itself, without the start that leads to it.</summary>
    public static bool DevModel => SLauncherCtl.Inst == null;

    public bool Initialized { get; private set; }

    /// <summary>The room for a banner, in units of the screen.</summary>
    public static float BannerHeight => MathF.Max(MinBannerHeight, SMax.Inst.AdaptiveBannerHeight);

    /// <summary>What a banner must keep free at the edges of the display: left, top, right, bottom. A desktop's window has none.</summary>
    public static Vector4 BannerSafeArea => Vector4.Zero;

    public void Init()
    {
        if (Initialized)
        {
            logger.Error("Initialized");
            return;
        }
        logger.Debug("Init");
        Initialized = true;
    }

    public void Dispose()
    {
        if (!Initialized)
        {
            logger.Error("Not Initialized");
            return;
        }
        Initialized = false;
        logger.Debug("Dispose");
    }
}
