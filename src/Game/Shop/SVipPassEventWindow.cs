namespace tern.Game;

/// <summary>Offers the VIP pass. Once it runs, <see cref="SVipPassEventOpenWindow"/> takes its place.</summary>
public sealed class SVipPassEventWindow : SOfferWindow<SVipPassEventWindow, SUIVipPassEvent>
{
    private protected override SOffer? Offer => SVipPassEvent.Inst.IsActivated() ? null : SOffer.VipPass;

    private protected override SUIPriceButton BuyButton => UI.m_buttonBuy;

    private protected override UiButton CloseButton => UI.m_buttonClose;

    public static new Task<EOfferEnd> Open() => Ask();

    private protected override void Fill(SOffer offer) => UI.m_textInfo3.Text = SLocalization.Inst.GetFormattedText("vip.s.info.3", offer.Coins);
}
