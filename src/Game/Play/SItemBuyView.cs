using Quill.UI;

namespace tern.Game;

/// <summary>Offers an item that the player has none of. The level waits meanwhile.</summary>
public sealed class SItemBuyView : SScreen<SUIItemOffer>
{
    private bool holdsLevel;

    public SItemBuyViewModel ViewModel { get; } = new();

    public static string GetItemName(EItemId aItemId) => SLocalization.Inst.GetText($"item.{(int)aItemId}.name");

    public static string GetItemCoin(EItemId aItemUid) => $"{SGameConfig.Inst.FindItem(aItemUid)?.price ?? 0}";

    public static string GetItemCount(EItemId aItemUid) => $"{SGameConfig.Inst.FindItem(aItemUid)?.batch ?? 0}";

    public Task InitImage(EItemId aItemUid)
    {
        UI.m_imageIcon.Picture = SViewCtl.GetImagePath(new SRewardItem(aItemUid, 1));
        return Task.CompletedTask;
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonBuy.Command = ViewModel.ClickBuy;
        UI.m_buttonClose.Command = ViewModel.ClickClose;
        UI.m_textBuutonTitle.SetKey("itembuy.btn.buy");
        ViewModel.ItemUid = SViewCtl.Inst.useItemUid;
        var set = UI.CreateBindingSet(ViewModel);
        set.Bind(UI.m_title).For(title => title.Text).To(model => GetItemName(model.ItemUid));
        set.Bind(UI.m_textBuyCount).For(text => text.Text).To(model => GetItemCoin(model.ItemUid));
        set.Bind(UI.m_textCount).For(text => text.Text).To(model => "x" + GetItemCount(model.ItemUid));
        // Until there is a shop to go to, a friendly word takes its place.
        set.Bind(UI.m_tip).For(tip => tip.Visible).To(model => model.IsNext && !SViewCtl.Inst.uiShopShow.Exists);
        set.Build();
    }

    protected internal override void OnShow()
    {
        ViewModel.ItemUid = SViewCtl.Inst.useItemUid;
        ViewModel.IsNext = false;
        InitImage(ViewModel.ItemUid).Forget();
        // Only a level that was paused for the offer goes on after it. One that is lost stays lost.
        holdsLevel = SGame.Exist() && SGame.Inst.Status == EPlayStatus.Pause;
        UI.m_show.Play().Forget();
    }

    protected internal override void OnHide()
    {
        if (holdsLevel && SGame.Exist()) SGame.Inst.Resume();
        holdsLevel = false;
    }
}
