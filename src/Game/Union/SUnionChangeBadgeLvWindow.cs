namespace tern.Game;

/// <summary>The leader changes the union's badge and whom it lets in. Both together have one price.</summary>
public sealed class SUnionChangeBadgeLvWindow : SDialog<SUnionChangeBadgeLvWindow, SUIUnionChangeBadgeLv>
{
    private int selectBadgeId;

    private static SViewCtl Flow => SViewCtl.Inst;

    /// <summary>Opens with what the union has now.</summary>
    public static new async Task Open()
    {
        if (SPlayer.Inst.Union is not { } union) return;
        Inst.ChangeBadge(union.badge);
        Inst.UI.m_level.Level = union.requireLv;
        await Inst.Show(false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_badge.m_buttonBrowse.Command = new UiCommand(OnBrowse);
        UI.m_buttonChange.Command = new UiCommand(OnChange) { MustBeRead = true };
        UI.m_buttonClose.Command = new UiCommand(Hide);
    }

    protected override void OnBeforeShow() => UI.m_buttonChange.Text = $"{SServerConfig.Inst.UnionSetExpendCoins}";

    private void ChangeBadge(int aBadge)
    {
        selectBadgeId = aBadge;
        UI.m_badge.m_imageBadge.Show(SViewCtl.GetUnionFlagSprite(aBadge));
    }

    /// <summary>The badges lie below the windows: this one makes way for them, and comes back with what was chosen.</summary>
    private async Task OnBrowse()
    {
        var card = Flow.uiUnionTeamInfo;
        Hide();
        if (await SUnionSelectBadgeView.Choose() is { } chosen) ChangeBadge(chosen);
        // Unless a restart has taken everything away.
        if (card.Active) await Show(false);
    }

    private void OnChange()
    {
        var price = SServerConfig.Inst.UnionSetExpendCoins;
        var level = UI.m_level.Level;
        if (SPlayer.Inst.Coins < price)
        {
            // It lies over this window, which is there again afterwards.
            Flow.uiShopShow.Show();
            return;
        }
        if (SPlayer.Inst.Union is { } union && (union.badge != selectBadgeId || union.requireLv != level) && Flow.UnionSet(selectBadgeId, level))
        {
            Flow.HallTopView.PlayCoinsEffect(-price);
            Flow.UnionTeamInfoView.InitTeamView();
        }
        Hide();
    }
}
