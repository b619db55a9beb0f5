using Quill.UI.Animations;

namespace tern.Game;

/// <summary>Offers an item as <see cref="SItemBuyView"/> does, in a window that stays open for the next batch.</summary>
public sealed class SItemBuyWindow : SDialog<SItemBuyWindow, SUIItemBuy>
{
    private const float FadeSeconds = 0.2f;

    private readonly SItemBuyViewModel model = new();
    private Action<EItemId>? bought;

    /// <param name="aItemId">The item.</param>
    /// <param name="aBought">Called each time the player has bought it.</param>
    public static async Task Open(EItemId aItemId, Action<EItemId>? aBought = null)
    {
        Inst.bought = aBought;
        Inst.InitItemData(aItemId);
        await Open();
    }

    public void InitItemData(EItemId aItemUid)
    {
        model.ItemUid = aItemUid;
        UI.InitItemView(aItemUid);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EnterAnimation = new SAlphaAnimation(0, 1, FadeSeconds);
        ExitAnimation = new SAlphaAnimation(1, 0, FadeSeconds);
        UI.m_MainView.m_btn_close.Click += Hide;
        UI.m_MainView.m_btn_buy.Command = model.ClickBuy;
        model.Bought += () => bought?.Invoke(model.ItemUid);
    }

    protected override void OnBeforeShow() => model.HoldLevel();

    protected override void OnClose() => model.ReleaseLevel();
}
