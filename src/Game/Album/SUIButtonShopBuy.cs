namespace tern.Game;

public partial class SUIButtonShopBuy
{
    /// <summary>Price and ticket turn grey with the button when the player cannot pay.</summary>
    public override UiText? Title => m_textValue;

    public override UiImage? Icon => m_loadIcon;
}
