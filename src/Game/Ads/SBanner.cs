using System.Numerics;

namespace tern.Game;

/// <summary>The banner under the board. Board and items make room for it, always from the same starting point.</summary>
internal sealed class SBanner(SViewCtl aScreens)
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SBanner));
    private static readonly PinholeCamera WholeView = new();

    private static SMax Network => SMax.Inst;

    private static bool IsDue => Network.IsBannerAdReady() && SAdFlow.MeetsAds;

    /// <summary>Before the player sees the level: later an item would come up where the hand reaches for the lowest goods.</summary>
    public void Prepare()
    {
        // The last level may have left the room.
        if (SPlayer.Inst.IsExemptAd()) MakeRoom(0);
        else if (IsDue) MakeRoom(SMain.BannerHeight + SMain.BannerSafeArea.Y);
    }

    /// <summary>A level is played: shows the banner, or takes it away from who has bought that there be none.</summary>
    public void Check()
    {
        if (SPlayer.Inst.IsExemptAd())
        {
            if (Network.bannerShowing) Network.HideBannerAd();
        }
        else if (IsDue && !Network.bannerShowing)
        {
            ShowBannerAd("level");
        }
        Prepare();
    }

    private static bool ShowBannerAd(string place)
    {
        var request = new AdRequest("Banner", place);
        request = new AdRequest("Banner", place) { Guid = request.Guid, FillGuid = request.Guid };
        request.Begin();
        if (!Network.IsBannerAdReady())
        {
            request.Log("adNotReady");
            return false;
        }
        Network.ShowBannerAd(request.Guid, place, OnBannerPaid);
        return true;
    }

    private static void OnBannerPaid(string unit, AdInfo impression, AdCode code)
    {
        logger.Debug($"OnBannerPaid: adUnitId={unit}, adSuid={code.suid}, adGuid={code.guid}, adType={code.adType}, adPlace={code.adPlace}");
        new AdRequest(code.adType, code.adPlace) { Guid = code.guid, FillGuid = code.guid, Suid = code.suid }
            .Report(impression.NetworkName, impression.Revenue, impression.RevenuePrecision);
    }

    /// <summary>The board shrinks towards its upper edge, and the items stand higher.</summary>
    /// <param name="height">Of the room, in units of the screen.</param>
    private void MakeRoom(float height)
    {
        aScreens.uiGameBottom.Lift(height);
        var (camera, whole) = (SViewCtl.MainCamera, WholeView.VisibleHeight);
        camera.VisibleHeight = whole * camera.Screen.Y / (camera.Screen.Y - height);
        camera.Position = WholeView.Position - new Vector3(0, (camera.VisibleHeight - whole) / 2, 0);
    }
}
