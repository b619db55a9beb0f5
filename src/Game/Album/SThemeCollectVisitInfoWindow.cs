/*
 * Shows a visited player's name, level, avatar and union above a list of their themes, all taken
 * from one SThemeCollectVisitInfo. Open stores that data on the shared instance before the window
 * opens, since OnBeforeShow and RenderListItem read it from there. The list gets one row per theme
 * and each row one cell per set; a press on a set leaves this window for that set's own.
 */
namespace tern.Game;

/// <summary>Another player's album: who they are, and how far they have come with each set.</summary>
public sealed class SThemeCollectVisitInfoWindow : SDialog<SThemeCollectVisitInfoWindow, SUIThemeCollectVisitInfo>
{
    /// <summary>
    /// Null until the Open that takes the data has run, so the window must first be shown through
    /// it.
    /// </summary>
    private SThemeCollectVisitInfo visit = null!;

    public static async Task Open(SThemeCollectVisitInfo aData)
    {
        Inst.visit = aData;
        await Open();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.ThemeCollectVisitInfoViewModel;
        UI.m_btnClose.Command = model.ClickClose;
        UI.m_golistTheme.m_listTheme.ItemRenderer = RenderListItem;
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, Hide);
        set.Build();
    }

    protected override void OnBeforeShow()
    {
        var (player, union) = (visit.PlayerInfo, visit.UnionInfo);
        SViewCtl.SetTextAutoColorName(UI.m_textName, player.Name, player.ColorName);
        UI.m_textLv.Text = SLocalization.Inst.GetFormattedText("gametop.lv", player.Lv);
        SViewCtl.LoadHeadImageByUid(UI.m_loadHead, player.Avatar);
        // Set with or without a union, as the window may have shown another player before. The
        // fields below are written only when there is a union.
        UI.m_isUnion.Set(union != null);
        if (union != null)
        {
            UI.m_loadFg.Show(SViewCtl.GetUnionFlagSprite(union.Badge));
            UI.m_textUnion.Text = union.Name;
            UI.m_textMember.Text = $"{union.MemberCount}/{union.MemberMaxCount}";
        }
        UI.m_golistTheme.m_listTheme.ItemCount = visit.ThemeCollectSystem.ThemeCount;
    }

    private void RenderListItem(int index, UiNode item)
    {
        var (row, theme) = ((SUIGoVisitInfoItem)item, visit.ThemeCollectSystem.Themes[index]);
        // A row holds six cells at most: a theme with 4 sets fills cells 0 to 3 and hides 4 and 5.
        SUIGoThemeCollectVisitInfoItem[] cells = [row.m_goChild1, row.m_goChild2, row.m_goChild3, row.m_goChild4, row.m_goChild5, row.m_goChild6];
        for (var i = 0; i < cells.Length; i++)
        {
            cells[i].Visible = i < theme.ChildCount;
            if (i >= theme.ChildCount) continue;
            // A local of its own for each turn of the loop: the command runs later, when a
            // captured i would be 6 for every cell.
            var child = theme.Childs[i];
            cells[i].Show(child);
            cells[i].Command = new UiCommand(() => OnClickItem(child));
        }
        row.m_textValue.Text = $"{theme.Percent}%";
    }

    private void OnClickItem(SThemeCollectChild child)
    {
        Hide();
        SThemeCollectInfoWindow.Open(child).Forget();
    }
}
