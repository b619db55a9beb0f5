/*
 * Shows how long two buffs still run, on a button and in a bubble below it. RefreshBuff works
 * everything out anew from the player's expiry times and the clock, so its owner calls it again
 * every second. A tap opens or closes the bubble while the ad buff runs; otherwise it leads to the
 * ad, and both ways end in another refresh.
 */
namespace tern.Game;

/// <summary>The button of the doubling buffs before a level, and the bubble that tells how long they last.</summary>
public sealed class SBuffButton
{
    private readonly SUIButtonBuff button;
    private readonly UiController offered;
    private readonly SUIPopupBuff popup = SUIPopupBuff.CreateInstance()!;

    /// <param name="aOffered">Shows the button on its second page.</param>
    public SBuffButton(SUIButtonBuff aButton, UiController aOffered, UiGate aGate)
    {
        button = aButton;
        offered = aOffered;
        button.Command = new UiCommand(OnBuff, aGate);
        popup.Visible = false;
        popup.SetPosition(button.X, button.Y + button.Height + 10);
        button.Parent!.Add(popup);
    }

    private static SViewCtl Flow => SViewCtl.Inst;

    public void ClosePopup() => popup.Visible = false;

    public void RefreshBuff()
    {
        var (settle, ad) = (LeftOf(EBuffId.SettleX2), LeftOf(EBuffId.AdSettleX2));
        offered.Set(SAdBuffEvent.Inst.CheckConditons());
        // The pages add up: 0 for no buff, 1 for SettleX2, 2 for AdSettleX2, 3 for both. With 300
        // and 120 left the clock shows 120; with only one running, Max skips the ended one.
        button.m_state.SelectedIndex = (settle > 0 ? 1 : 0) + (ad > 0 ? 2 : 0);
        // Two of them count together until the first one ends.
        button.m_text_time.Text = SViewCtl.GetFormatBuffTime(settle > 0 && ad > 0 ? Math.Min(settle, ad) : Math.Max(settle, ad));
        if (settle <= 0 && ad <= 0) ClosePopup();
        if (popup.Visible) RefreshPopupBuff(settle > 0, ad > 0);
    }

    private void RefreshPopupBuff(bool hasSettle, bool hasAd)
    {
        popup.m_itemcount.Set(hasSettle && hasAd);
        Fill(popup.m_go_buff_item_1, hasAd ? EBuffId.AdSettleX2 : EBuffId.SettleX2);
        Fill(popup.m_go_buff_item_2, EBuffId.SettleX2);
    }

    private async Task OnBuff()
    {
        if (LeftOf(EBuffId.AdSettleX2) > 0) popup.Visible = !popup.Visible;
        else await Flow.WatchAdBuff();
        RefreshBuff();
    }

    /// <summary>
    /// Zero or negative once the buff has ended, so callers test for more than zero.
    /// </summary>
    private static int LeftOf(EBuffId buff) => (int)(SPlayer.Inst.GetBuffExpireAt(buff) - STime.NowAt());

    private static void Fill(SUIGoButtonItem row, EBuffId buff)
    {
        row.m_state.Set(buff == EBuffId.SettleX2);
        row.m_text_time.Text = SViewCtl.GetFormatTime(LeftOf(buff));
    }
}
