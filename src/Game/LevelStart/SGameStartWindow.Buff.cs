/*
 * Offers a rewarded ad for a doubling buff and, while that buff runs, uses the same button to open
 * and close a bubble with the remaining times. An ad without its reward activates nothing; the
 * button is redrawn either way.
 */
namespace tern.Game;

// The button of the doubling buffs and the bubble that tells how long they last.
public sealed partial class SGameStartWindow
{
    private static bool IsOn(EBuffId buff) => SPlayer.Inst.IsBuffActivate(buff);

    private void RefreshBuff()
    {
        var offered = Flow.AdBuff.IsOffered;
        View.m_isbuff.Set(offered);
        // Two flags make one page index: SettleX2 adds 1 and AdSettleX2 adds 2, so both together
        // select page 3.
        if (offered) View.m_btn_buff.m_state.SelectedIndex = (IsOn(EBuffId.SettleX2) ? 1 : 0) + (IsOn(EBuffId.AdSettleX2) ? 2 : 0);
    }

    private async Task OnBuff()
    {
        if (IsOn(EBuffId.AdSettleX2))
        {
            popupBuff.Visible = !popupBuff.Visible;
            RefreshPopupBuff();
            return;
        }
        var result = await Flow.ShowRewardedAd("adBuff");
        if (result.Code == EShowRewardedAdCode.ReceivedReward) Flow.AdBuff.Activate(result.Revenue);
        RefreshBuff();
    }

    private void RefreshPopupBuff()
    {
        if (!popupBuff.Visible) return;
        var both = IsOn(EBuffId.AdSettleX2) && IsOn(EBuffId.SettleX2);
        popupBuff.m_itemcount.Set(both);
        // With one buff running, this row shows it; with both, the ad buff comes first.
        Fill(popupBuff.m_go_buff_item_1, IsOn(EBuffId.AdSettleX2) ? EBuffId.AdSettleX2 : EBuffId.SettleX2);
        Fill(popupBuff.m_go_buff_item_2, EBuffId.SettleX2);
    }

    private static void Fill(SUIGoButtonItem row, EBuffId buff)
    {
        row.m_state.Set(buff == EBuffId.SettleX2);
        row.m_text_time.Text = SViewCtl.GetFormatTime((int)(SPlayer.Inst.GetBuffExpireAt(buff) - STime.NowAt()));
    }
}
