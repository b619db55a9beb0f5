namespace tern.Game;

public partial class SUIItemBuy
{
    /// <summary>Shows one batch of an item and its price.</summary>
    public void InitItemView(EItemId aItemUid)
    {
        m_MainView.m_go_title.m_text_title.Text = SItemBuyView.GetItemName(aItemUid);
        m_MainView.m_load_icon.Picture = SViewCtl.GetImagePath(new SRewardItem(aItemUid, 1));
        m_MainView.m_text_count.Text = "x" + SItemBuyView.GetItemCount(aItemUid);
        m_MainView.m_btn_buy.m_text_count.Text = SItemBuyView.GetItemCoin(aItemUid);
    }
}
