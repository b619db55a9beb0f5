namespace tern.Game;

/// <summary>The till of the store that comes with the game. It says plainly that no money moves.</summary>
internal static class SStoreDialog
{
    public static Task<EStoreAnswer> Ask(StoreProduct aProduct)
    {
        var ui = SUIStore.CreateInstance()!;
        (ui.m_imageIcon.Picture, ui.m_textName.Text) = SOfferLook.Of(aProduct.Sku);
        ui.m_textPrice.Text = aProduct.LocalizedPrice;
        return SOnTop.Ask(ui, EStoreAnswer.Cancelled, answer =>
        {
            ui.m_buttonPay.Command = new UiCommand(() => answer(EStoreAnswer.Paid)) { MustBeRead = true };
            ui.m_buttonLater.Command = new UiCommand(() => answer(EStoreAnswer.PaidLater)) { MustBeRead = true };
            ui.m_buttonCancel.Click += () => answer(EStoreAnswer.Cancelled);
            ui.m_buttonClose.Click += () => answer(EStoreAnswer.Cancelled);
        });
    }
}
