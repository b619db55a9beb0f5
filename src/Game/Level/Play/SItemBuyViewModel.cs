using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>Sells one batch of an item for coins.</summary>
public sealed class SItemBuyViewModel : SViewModelBase
{
    private bool holdsLevel;

    public SItemBuyViewModel()
    {
        ClickBuy = new UiCommand(OnBuy) { MustBeRead = true };
        ClickClose = new UiCommand(SViewCtl.Inst.uiItemBuy.Hide);
    }

    public event Action? Bought;

    /// <summary>What is offered.</summary>
    public EItemId ItemUid { get; set; }

    public UiCommand ClickBuy { get; }
    public UiCommand ClickClose { get; }

    /// <summary>Buys the configured batch of an item, in a level or before one.</summary>
    public static bool Buy(EItemId aItemId)
    {
        var item = SGameConfig.Inst.FindItem(aItemId) ?? throw new InvalidDataException($"The item {aItemId} is not configured.");
        return SCommandService.Inst.CmdLevelItemBuy(SGame.Exist() && SGame.Inst.IsPrepared ? SGame.Inst.PlayLevel!.LevelCode : null,
            (int)aItemId, item.batch, item.price);
    }

    /// <summary>Only a level that waits for the offer goes on after it: one that is paused or lost stays so.</summary>
    public void HoldLevel()
    {
        // An offer that opens over itself finds its own pause.
        if (holdsLevel || !SGame.Exist() || !SGame.Inst.IsGameing) return;
        holdsLevel = true;
        SGame.Inst.Pause();
    }

    public void ReleaseLevel()
    {
        if (holdsLevel && SGame.Exist()) SGame.Inst.Resume();
        holdsLevel = false;
    }

    private async Task OnBuy()
    {
        var flow = SViewCtl.Inst;
        if (SPlayer.Inst.Coins < SGameConfig.Inst.FindItem(ItemUid)!.price)
        {
            // It lies over the offer, which is still there afterwards.
            flow.uiShopShow.Show();
            return;
        }
        if (!await flow.BuyLevelItem(ItemUid)) return;
        flow.uiItemBuy.Hide();
        Bought?.Invoke();
    }
}
