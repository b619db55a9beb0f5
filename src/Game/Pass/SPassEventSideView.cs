namespace tern.Game;

/// <summary>One of the two gifts of a step: shows it, and lets the player look into it or take it.</summary>
internal sealed class SPassEventSideView
{
    private readonly SUIPassEventSide ui;
    private readonly bool isPremium;
    private SPassEventInstanceLv lv = null!;
    private string state = "";

    public SPassEventSideView(SUIPassEventSide aUi, bool aIsPremium)
    {
        (ui, isPremium) = (aUi, aIsPremium);
        ui.m_button.Command = new UiCommand(OnClaim);
        ui.m_buttonPopup.Click += ShowRewards;
    }

    private SGift Gift => isPremium ? lv.PremiumGift : lv.Gift;

    private List<SReward> Rewards => Gift.RewardPackage.Rewards;

    public void SetData(SPassEventInstanceLv aLv)
    {
        lv = aLv;
        if (Rewards is [var only])
        {
            ui.m_image.Picture = SViewCtl.GetImagePath(only);
            ui.m_texValue.Text = SAmount.Of(only);
        }
        else if (Rewards.Count > 0)
        {
            ui.m_image.Picture = $"icons/icons/{(isPremium ? lv.Config.PremiumRewardIcon : lv.Config.RewardIcon)}";
            ui.m_texValue.Text = "";
        }
    }

    /// <summary>Follows what has become of the gift. What opens while the player looks on does so with its clip.</summary>
    /// <param name="aIsReached">The bar has come to its step.</param>
    public void UpdateView(bool aIsReached)
    {
        var now = Rewards.Count == 0 ? SUIPassEventSide.state_none
            : Gift.Received ? SUIPassEventSide.state_done
            : isPremium && !lv.Instance.Premium ? SUIPassEventSide.state_locked
            : aIsReached ? SUIPassEventSide.state_claimable : SUIPassEventSide.state_closed;
        // A taken chest holds nothing any more.
        ui.m_buttonPopup.Touchable = Rewards.Count > 1 && !Gift.Received;
        if (now != state) Turn(state, state = now).Forget();
    }

    private async Task Turn(string before, string now)
    {
        var clips = ui.ClipSet!;
        if (before == SUIPassEventSide.state_locked) await clips.Play("Unlock");
        if (state != now) return;
        ui.m_state.SelectedPage = now;
        switch (now)
        {
            case SUIPassEventSide.state_locked:
                // As it hung before the last pass was unlocked.
                clips.Play("Unlock").Forget();
                clips[null].Stop();
                break;
            case SUIPassEventSide.state_claimable:
                if (before == SUIPassEventSide.state_closed) await clips.Play("openEffect");
                if (state == now) await clips.Play("effect");
                break;
            case SUIPassEventSide.state_done:
                if (before == SUIPassEventSide.state_claimable) await clips.Play("gainEffect");
                break;
        }
    }

    private void ShowRewards() => SUIAutoPopup.Show(Rewards, ui.m_buttonPopup);

    private async Task OnClaim()
    {
        var flow = SViewCtl.Inst;
        if (!(isPremium ? flow.PassEventReceivePremiumRewards(lv.Index) : flow.PassEventReceiveRewards(lv.Index)))
        {
            // The pass was settled or replaced meanwhile.
            flow.PassEventView.UpdateList();
            return;
        }
        var (package, place) = (Gift.RewardPackage, ui.m_image.ScreenCenter);
        UpdateView(true);
        if (package.HaveCardPackage) await SClientCfg.Inst.GainThemeCollectPacakge(package, false);
        foreach (var reward in package.NormalRewards) flow.addGainItem(reward, place, true);
    }
}
