/*
 * Shows one item with its price and batch size and reports a purchase to whoever opened it. Open
 * stores the callback and fills in the item before it shows the screen; OnShow then holds the
 * level and OnHide releases it. The view model does the buying, hides the offer and raises Bought
 * after that.
 */
namespace tern.Game;

/// <summary>Offers an item that the player has none of, above whatever screen or window asked for it. A level waits meanwhile.</summary>
public sealed class SItemBuyView : SScreen<SUIItemOffer>
{
    private Action<EItemId>? bought;

    public SItemBuyViewModel ViewModel { get; } = new();

    /// <param name="aItemId">The item.</param>
    /// <param name="aBought">Called when the player has bought it.</param>
    public static void Open(EItemId aItemId, Action<EItemId>? aBought = null)
    {
        var view = SViewCtl.Inst.ItemBuyView;
        // The view is shared, so this replaces the callback of the previous caller, also when the
        // new one is null.
        view.bought = aBought;
        view.SetItem(aItemId);
        view.Root.Show();
    }

    public static string GetItemName(EItemId aItemId) => SLocalization.Inst.GetText($"item.{(int)aItemId}.name");

    /// <summary>
    /// An item without a configuration reads as 0 here, and so does its batch below.
    /// </summary>
    public static string GetItemCoin(EItemId aItemUid) => $"{SGameConfig.Inst.FindItem(aItemUid)?.price ?? 0}";

    public static string GetItemCount(EItemId aItemUid) => $"{SGameConfig.Inst.FindItem(aItemUid)?.batch ?? 0}";

    protected internal override void OnCreate()
    {
        UI.m_buttonBuy.Command = ViewModel.ClickBuy;
        UI.m_buttonClose.Command = ViewModel.ClickClose;
        // Looks up the callback when the event is raised, so Open only has to swap the field and
        // need not subscribe again.
        ViewModel.Bought += () => bought?.Invoke(ViewModel.ItemUid);
    }

    protected internal override void OnShow()
    {
        ViewModel.HoldLevel();
        UI.m_show.Play().Forget();
    }

    protected internal override void OnHide() => ViewModel.ReleaseLevel();

    private void SetItem(EItemId aItemId)
    {
        ViewModel.ItemUid = aItemId;
        UI.m_title.Text = GetItemName(aItemId);
        UI.m_textInfo.Text = SLocalization.Inst.GetText($"item.{(int)aItemId}.info");
        UI.m_imageIcon.Picture = SViewCtl.GetImagePath(new SRewardItem(aItemId, 1));
        UI.m_textBuyCount.Text = GetItemCoin(aItemId);
        UI.m_textCount.Text = "x" + GetItemCount(aItemId);
    }
}
