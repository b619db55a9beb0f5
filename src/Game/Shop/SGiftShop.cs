using System.Numerics;

namespace tern.Game;

/// <summary>The offers on the screen of a paused level.</summary>
internal sealed class SGiftShop : IGiftShop
{
    private const float CellScale = 0.55f;
    private const int PerLine = 4;

    private SUIPauseGift? noAds;
    private SUIPauseGift? bundle;

    public UiComponent? NoAdPack() =>
        SOffer.IsNoAdsOnSale ? Fill(noAds ??= SUIPauseGift.CreateInstance()!, SUIPauseGift.color_red, SOffer.NoAds, "viplong.s.shop.info", SOfferLook.NoAdsIcon) : null;

    public UiComponent? BeginnerBundle() => SPurchaseMgr.Inst.BeginnerBundle is { } offer
        ? Fill(bundle ??= SUIPauseGift.CreateInstance()!, SUIPauseGift.color_purple, SOffer.Of(offer), $"pruchase.{offer.Uid}.desc", SOfferLook.Icon(offer.Config)) : null;

    private static SUIPauseGift Fill(SUIPauseGift card, string color, SOffer offer, string title, string icon)
    {
        card.m_color.SelectedPage = color;
        card.m_textDesc.SetKey(title);
        card.m_imageIcon.Picture = icon;
        card.m_buttonBuy.Text = offer.Price;
        card.m_buttonBuy.Command = offer.NewCommand();
        card.m_goods.RemoveAll();
        // Two lines of about the same length.
        if (offer.Rewards.Count > PerLine) card.m_goods.PerLine = (offer.Rewards.Count + 1) / 2;
        foreach (var reward in offer.Rewards) card.m_goods.Add(Cell(reward));
        return card;
    }

    private static UiComponent Cell(SReward reward)
    {
        var cell = SUIMallReward.CreateInstance()!;
        cell.View.SetData(reward);
        cell.Pivot = Vector2.Zero;
        cell.Scale = new Vector2(CellScale);
        var place = new UiComponent();
        place.SetSize(cell.Width * CellScale, cell.Height * CellScale);
        place.Add(cell);
        return place;
    }
}
