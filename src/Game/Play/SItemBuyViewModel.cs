using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>Sells one batch of an item for coins.</summary>
public sealed class SItemBuyViewModel : SViewModelBase
{
    private EItemId itemUid;
    private bool isNext;

    public SItemBuyViewModel()
    {
        ClickBuy = new UiCommand(OnBuy);
        ClickClose = new UiCommand(OnClose);
    }

    /// <summary>What is offered.</summary>
    public EItemId ItemUid
    {
        get => itemUid;
        set => Set(ref itemUid, value);
    }

    /// <summary>The coins did not suffice: the shop lies over the offer.</summary>
    public bool IsNext
    {
        get => isNext;
        set => Set(ref isNext, value);
    }

    public UiCommand ClickBuy { get; }
    public UiCommand ClickClose { get; }

    private static void OnClose()
    {
        SViewCtl.Inst.uiItemBuy.Hide();
        GoBack();
    }

    /// <summary>Returns to the window that asked for the item.</summary>
    private static void GoBack()
    {
        if (SClientCfg.Inst.itemBuyBackWin == "GameStart") SGameStartWindow.Inst.Show();
    }

    private async Task OnBuy()
    {
        var flow = SViewCtl.Inst;
        if (SPlayer.Inst.Coins < SGameConfig.Inst.FindItem(ItemUid)!.price)
        {
            IsNext = true;
            if (flow.uiShopShow.Exists) flow.uiShopShow.Show();
            return;
        }
        if (!await flow.BuyLevelItem(ItemUid)) return;
        flow.uiItemBuy.Hide();
        SGameStartWindow.Inst.SetItemSelectState(ItemUid);
        flow.GameSettleView.SetItemSelectState(ItemUid);
        GoBack();
    }
}
