namespace tern.Game;

// The screens around the running level.
public sealed partial class SViewCtl
{
    public SGameTopView GameTopView => uiGameTop.View<SGameTopView>()!;
    public SGameBottomView GameBottomView => uiGameBottom.View<SGameBottomView>()!;
    public SGameReadyView GameReadyView => uiGameReady.View<SGameReadyView>()!;
    public SItemBuyView ItemBuyView => uiItemBuy.View<SItemBuyView>()!;

    /// <summary>What the item purchase view offers; its opener says it.</summary>
    public EItemId useItemUid { get; set; }

    public IGiftShop GiftShop { get; set; } = new NoShop();

    private sealed class NoShop : IGiftShop;
}
