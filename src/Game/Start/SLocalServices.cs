namespace tern.Game;

/// <summary>
/// Partners for a game on one machine: ads, store, sign-in and event files that behave like the real ones. The start of the
/// game begins them in the background and waits for none.
/// </summary>
public sealed class SLocalServices : IOutsideServices
{
    // Under these the ad service would know the game's three kinds of ads.
    private const string RewardedUnit = "7e1d0c5ba2f34861";
    private const string InterstitialUnit = "b3925f7c60de184a";
    private const string BannerUnit = "04c8a61f9d7be352";

    /// <summary>Names the partners of the current host.</summary>
    /// <param name="aNotifier">Shows reminders on the desktop; none where it cannot.</param>
    public static void Use(INotifier? aNotifier = null)
    {
        var partners = SPartners.Current;
        partners.Store = new SLocalStore { Ask = SStoreDialog.Ask };
        partners.Ads = new SLocalAds();
        partners.SignIn = new SLocalSignIn();
        partners.Notifier = aNotifier;
        (partners.Attribution, partners.Analytics, partners.Social) = (new SEventFile("attribution"), new SEventFile("analytics"), new SEventFile("social"));
        SOutside.Current = new SLocalServices();
    }

    public Task InitSdks()
    {
        var ads = SMax.Inst;
        ads.SetIsAgeRestrictedUser(false);
        ads.SetServerId(SServer.Inst.SelectServerUid);
        ads.Init(RewardedUnit, InterstitialUnit, BannerUnit);
        SGooglePlay.Inst.Init();
        SFacebook.Inst.Init().Forget();
        return InitWaitSdk();
    }

    /// <summary>Those who count ads come after the ad service.</summary>
    private static async Task InitWaitSdk()
    {
        await SMax.Inst.WaitUntil(static () => SMax.Inst.IsInitialized);
        await SAdjust.Inst.Init();
        await SFirebase.Inst.Init();
    }

    public Task CheckUpdate() => SGooglePlay.Inst.CheckUpdate();
}
