namespace tern.Game;

/// <summary>Offers the beginner bundle.</summary>
public sealed class SNewGiftWindow : SOfferWindow<SNewGiftWindow, SUINewGift>
{
    private protected override SOffer? Offer => SPurchaseMgr.Inst.BeginnerBundle is { } bundle ? SOffer.Of(bundle) : null;

    private protected override SUIPriceButton BuyButton => UI.m_buttonBuy;

    private protected override UiButton CloseButton => UI.m_buttonClose;

    /// <param name="aContinue">The player was on the way somewhere, and can go on.</param>
    public static Task<EOfferEnd> Open(bool aContinue)
    {
        Inst.UI.m_continue.Set(aContinue);
        return Ask();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_textInfo.Text = SOfferLook.Discount;
        UI.m_buttonContinue.Command = new UiCommand(() => Leave(EOfferEnd.Continued));
    }

    private protected override void Fill(SOffer offer)
    {
        UI.m_textCoin.Visible = offer.Coins > 0;
        UI.m_textCoin.Text = offer.Coins.ToString("N0", SLocalization.Inst.CultureInfo);
        SGainItemView.Fill(UI.m_rewardList, offer.Goods);
    }
}
