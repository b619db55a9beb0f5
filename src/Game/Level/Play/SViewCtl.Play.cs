namespace tern.Game;

// The screens around the running level.
public sealed partial class SViewCtl
{
    public SGameTopView GameTopView => uiGameTop.View<SGameTopView>();
    public SGameBottomView GameBottomView => uiGameBottom.View<SGameBottomView>();
    public SGameStartView GameStartView => uiGameStart.View<SGameStartView>();
    public SGameReadyView GameReadyView => uiGameReady.View<SGameReadyView>();
    public SQuitDeclareView QuitDeclareView => uiQuitDeclare.View<SQuitDeclareView>();
    public SGuideView GuideView => uiGuide.View<SGuideView>();
    public SItemBuyView ItemBuyView => uiItemBuy.View<SItemBuyView>();

    public IGiftShop GiftShop { get; set; } = new SGiftShop();
}
