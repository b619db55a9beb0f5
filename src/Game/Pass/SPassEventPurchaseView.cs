namespace tern.Game;

/// <summary>Sums up what premium brings, and sells it.</summary>
public sealed class SPassEventPurchaseView : SScreen<SUIPassEventPurchase>, IOfferDisplay
{
    private SPassEventInstance? offered;

    /// <summary>Premium is sold while the pass runs, and only when the server knows it: the order names it.</summary>
    public static void Open()
    {
        if (Refusal is { } refusal) SViewCtl.Inst.addTip(SLocalization.Inst.GetText(refusal));
        else SViewCtl.Inst.uiPassEventPurchase.Show();
    }

    private static string? Refusal => SPassEvent.Inst.Instance is not { IsEnded: false } pass ? "event.timeend" : pass.Uid.Length == 0 ? "connectedtip.info" : null;

    /// <summary>Paid late, it is theirs: the pass behind shows it.</summary>
    void IOfferDisplay.RefreshOffers()
    {
        if (SPassEvent.Inst.Instance is not { Premium: false }) Root.Hide();
    }

    protected internal override void OnCreate()
    {
        var gate = new UiGate();
        UI.m_buttonClose.Command = new UiCommand(Root.Hide, gate);
        UI.m_buttonStart.Command = new UiCommand(OnButtonStart, gate);
        SViewCtl.SetTextAutoColorName(UI.m_textItem5, SLocalization.Inst.GetText("passeventpurchase.item5"), true);
    }

    protected internal override void OnShow()
    {
        offered = SPassEvent.Inst.Instance;
        var (items, seconds, chests) = (0, 0, 0);
        foreach (var lv in offered?.Lvs ?? [])
        {
            foreach (var rewards in (List<SReward>[])[lv.Config.Rewards, lv.Config.PremiumRewards])
            {
                if (rewards.Count > 1) chests++;
                items += rewards.Sum(static reward => reward.IsItem ? reward.Amount : reward.IsCoin ? 1 : 0);
                seconds += rewards.Where(static reward => reward.IsBuff).Sum(static reward => reward.Amount);
            }
        }
        UI.m_textItem1.Text = $"x{items}";
        UI.m_textItem2.Text = SViewCtl.GetFormatBuffTime(seconds);
        UI.m_textItem3.Text = $"x{chests}";
        SViewCtl.LoadHeadImageByUid(UI.m_head.m_icon, SPlayer.Inst.Avatar);
        UI.m_show.Play().Forget();
    }

    private async Task OnButtonStart()
    {
        // The next pass may have begun while the player looked at this one.
        if ((offered == SPassEvent.Inst.Instance ? Refusal : "event.timeend") is { } refusal)
        {
            SViewCtl.Inst.addTip(SLocalization.Inst.GetText(refusal));
            return;
        }
        if (await SViewCtl.Inst.PassEventPremium()) SViewCtl.Inst.RefreshOffers();
    }
}
