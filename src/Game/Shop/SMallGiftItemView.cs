using System.Numerics;

namespace tern.Game;

/// <summary>A card of the shop: what a pack brings, for how much, and for how long.</summary>
internal sealed class SMallGiftItemView
{
    private const int PerBlock = 4;
    private const float CellScale = 0.55f;
    private const float Side = 52;
    private const float Lower = -43;

    private static readonly string[] colors = [SUIMallGift.color_teal, SUIMallGift.color_blue, SUIMallGift.color_pink, SUIMallGift.color_gold];

    private readonly SUIMallGift ui = SUIMallGift.CreateInstance()!;
    private readonly List<SUIMallReward> leftItemList = [];
    private readonly List<SUIMallReward> rightItemList = [];
    private readonly PopupTip popup;
    private SPurchase? purchase;

    public SMallGiftItemView()
    {
        popup = new PopupTip(ui.m_goPopupInfo);
        ui.m_buttonInfo.Command = new UiCommand(popup.TogglePopup);
    }

    public UiComponent Node => ui;

    /// <param name="aData">A pack or the beginner bundle.</param>
    /// <param name="aPlace">Among the packs: each has a colour of its own.</param>
    public void SetData(SPurchase aData, int aPlace)
    {
        purchase = aData;
        var config = aData.Config;
        var title = SLocalization.Inst.GetText($"pruchase.{aData.Uid}.title");
        ui.m_kind.SelectedPage = config.IsNewGift ? SUIMallGift.kind_bundle : SUIMallGift.kind_pack;
        ui.m_color.SelectedPage = config.IsNewGift ? SUIMallGift.color_purple : colors[aPlace % colors.Length];
        ui.m_tag.Set(title.Length > 0);
        ui.m_goImageTitle.Text = config.IsNewGift ? SOfferLook.Discount : title;
        ui.m_textDesc.Text = SLocalization.Inst.GetText($"pruchase.{aData.Uid}.desc");
        ui.m_imageIcon.Picture = SOfferLook.Icon(config);
        ui.m_time.Set(!config.IsNewGift && aData.BeginAt > 0);
        if (!config.IsNewGift) ui.ClipSet!.Play(aData.BeginAt > 0 ? "Gift2" : "Gift1").Forget();
        InitGiftView(SOffer.Of(aData), 56);
        UpdateTime();
    }

    /// <summary>The pack that ends the ads.</summary>
    public void SetAdData()
    {
        purchase = null;
        ui.m_kind.SelectedPage = SUIMallGift.kind_noads;
        ui.m_color.SelectedPage = SUIMallGift.color_red;
        ui.m_tag.Set(false);
        ui.m_time.Set(false);
        ui.m_textDesc.Text = SLocalization.Inst.GetText("viplong.s.shop.info");
        ui.m_imageIcon.Picture = SOfferLook.NoAdsIcon;
        InitGiftView(SOffer.NoAds, 46);
    }

    /// <summary>Once a second: how long the offer still stands.</summary>
    public void UpdateTime()
    {
        if (purchase is { BeginAt: > 0 }) ui.m_textTime.Text = SOfferLook.Countdown(purchase.EndAt);
    }

    private void InitGiftView(SOffer offer, float upper)
    {
        popup.ClosePopup();
        ui.m_buttonBuy.Text = offer.Price;
        ui.m_buttonBuy.Command = offer.NewCommand();
        ui.m_textValue.Visible = offer.Coins > 0;
        ui.m_textValue.Text = offer.Coins.ToString("N0", SLocalization.Inst.CultureInfo);
        var goods = offer.Goods.ToList();
        Fill(ui.m_goLeftItemInfo, leftItemList, [.. goods.Take(PerBlock)], upper);
        Fill(ui.m_goRightItemInfo, rightItemList, [.. goods.Skip(PerBlock).Take(PerBlock)], upper);
    }

    private static void Fill(UiComponent block, List<SUIMallReward> cells, SReward[] rewards, float upper)
    {
        while (cells.Count < rewards.Length)
        {
            var cell = SUIMallReward.CreateInstance()!;
            cell.Scale = new Vector2(CellScale);
            cells.Add(cell);
            block.Add(cell);
        }
        var places = Places(rewards.Length, upper);
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Visible = i < rewards.Length;
            if (i >= rewards.Length) continue;
            cells[i].View.SetData(rewards[i]);
            cells[i].SetPosition(places[i].X - cells[i].Width / 2, -places[i].Y - cells[i].Height / 2);
        }
    }

    /// <summary>Upwards from the middle of the block.</summary>
    private static Vector2[] Places(int count, float upper) => count switch
    {
        0 => [],
        1 => [Vector2.Zero],
        2 => [new(-Side, 0), new(Side, 0)],
        3 => [new(-Side, upper), new(Side, upper), new(0, Lower)],
        _ => [new(-Side, upper), new(Side, upper), new(-Side, Lower), new(Side, Lower)],
    };
}
