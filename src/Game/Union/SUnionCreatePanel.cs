namespace tern.Game;

/// <summary>The form for a new union.</summary>
internal sealed class SUnionCreatePanel
{
    private const int FirstBadge = 4001;

    private readonly SUIUnionCreate ui;
    private int badge;

    public SUnionCreatePanel(SUIUnionCreate aUi)
    {
        ui = aUi;
        ui.m_level.Level = SUnion.LeastRequireLv;
        ui.m_buttonCreate.Command = new UiCommand(OnButtonCreate) { MustBeRead = true };
        ui.m_badge.m_buttonBrowse.Command = new UiCommand(async () =>
        {
            if (await SUnionSelectBadgeView.Choose() is { } chosen) ChangeCreateBadge(chosen);
        });
    }

    private static SViewCtl Flow => SViewCtl.Inst;

    private static int Price => SServerConfig.Inst.UnionCreateExpendCoins;

    public void InitCreateView()
    {
        ChangeCreateBadge(FirstBadge);
        ui.m_textJionLv.Text = $"{Price}";
    }

    private void ChangeCreateBadge(int aBadge)
    {
        badge = aBadge;
        ui.m_badge.m_imageBadge.Show(SViewCtl.GetUnionFlagSprite(aBadge));
    }

    /// <summary>The page follows by itself when there is a union.</summary>
    private async Task OnButtonCreate()
    {
        var name = ui.m_inputName.Text.Trim();
        if (!SUnion.IsNameLength(name))
        {
            Flow.addTip(SLocalization.Inst.GetText("union.creat.nametip"));
            return;
        }
        if (!SViewCtl.InputStrIsOK(name))
        {
            Flow.addTip(SLocalization.Inst.GetText("tip.uncomfortable"));
            return;
        }
        if (SPlayer.Inst.Coins < Price)
        {
            Flow.HallView.ScrollToPage(SHallPages.Shop, true);
            return;
        }
        var created = Flow.UnionCreate(name, badge, ui.m_level.Level);
        Flow.HallTopView.PlayCoinsEffect(-Price);
        if (await created != null) ui.m_inputName.Text = "";
    }
}
