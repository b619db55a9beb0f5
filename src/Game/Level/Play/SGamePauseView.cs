/*
 * Binds the pause screen's buttons and switches to its view model in OnCreate, then refreshes the
 * switches, the texts and the offer on each show. ShowGift fills the offer slot both from OnShow
 * and through IOfferDisplay.RefreshOffers. The last choice stays in mShowGiftIndex between
 * showings, so the turns carry over from one pause to the next.
 */
namespace tern.Game;

/// <summary>Lies over a level that waits.</summary>
public sealed class SGamePauseView : SScreen<SUILevelPause>, IOfferDisplay
{
    private const int NoGift = -1;
    private const int AdGift = 0;
    private const int NewGift = 1;

    public SGamePauseViewModel ViewModel { get; } = new();

    /// <summary>Which offer was shown last: none, the pack without ads or the beginner bundle.</summary>
    public int mShowGiftIndex { get; private set; } = NoGift;

    /// <summary>Shows an offer; of two they take turns.</summary>
    public void ShowGift()
    {
        var shop = SViewCtl.Inst.GiftShop;
        var (noAds, bundle) = (shop.NoAdPack(), shop.BeginnerBundle());
        // With both offers at hand the last index decides: from -1 the pack without ads comes
        // first (0), then the bundle (1), then the pack again. A lone offer is shown each time,
        // and with neither the index falls back to -1, so the turns start over. A refresh while
        // the screen is open takes a turn too.
        var isAd = noAds != null && (bundle == null || mShowGiftIndex != AdGift);
        mShowGiftIndex = isAd ? AdGift : bundle != null ? NewGift : NoGift;
        UI.m_gift.SelectedPage = mShowGiftIndex == NoGift ? SUILevelPause.gift_none : SUILevelPause.gift_one;
        // Emptied first, so that an earlier offer neither stays beside the new one nor remains
        // when there is none.
        UI.m_goGift.RemoveAll();
        if ((isAd ? noAds : bundle) is { } offer) UI.m_goGift.Add(offer);
    }

    void IOfferDisplay.RefreshOffers() => ShowGift();

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = ViewModel.ClickClose;
        UI.m_buttonOK.Command = ViewModel.ClickOK;
        UI.m_buttonQuit.Command = ViewModel.ClickQuit;
        UI.m_buttonDebug.Command = ViewModel.ClickDebug;
        SSoundSwitches.Bind(UI, ViewModel, UI.m_toggleSound.m_toggle, UI.m_toggleMusic.m_toggle);
        var set = UI.CreateBindingSet(ViewModel);
        UI.m_vibration.Set(SApplication.Current.CanVibrate);
        set.Bind(UI.m_toggleVibrate.m_toggle).For(toggle => toggle.Selected).To(model => model.VibrateState);
        set.Bind(UI.m_goVibrate).For(marker => marker.Visible).To(model => !model.VibrateState);
        set.Build();
        SSoundSwitches.Hear(UI.m_toggleVibrate.m_toggle, ViewModel.OnVibrate);
    }

    protected internal override void OnShow()
    {
        ViewModel.Refresh();
        UI.m_buttonDebug.Visible = STester.Inst.EnableTester;
        UI.m_textId.Text = $"ID:{SPlayer.Inst.AccountId}({SPlayer.Inst.Group})";
        UI.m_textVer.Text = $"Ver:{SMain.Version}";
        ShowGift();
        UI.m_show.Play().Forget();
    }
}
