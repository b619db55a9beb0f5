/*
 * Lists the sets of the first album theme and leads to the help, the ticket shop or the pages of
 * one set; for the last two it hides itself first. OnCreate binds the buttons, while OnBeforeShow
 * works out the counts, the badge and the hint anew. The help also opens unasked as long as the
 * guide is not recorded.
 */
namespace tern.Game;

/// <summary>The card album: its sets, and the way to the ticket shop.</summary>
public sealed class SThemeCollectMainWindow : SDialog<SThemeCollectMainWindow, SUIThemeCollectMain>
{
    /// <summary>
    /// Set on entering the shop from here and not reset, so the hint stays away for the life of
    /// this window.
    /// </summary>
    private bool hasSeenShop;

    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    private static SThemeCollectTheme Theme => Album.Themes[0];

    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.ThemeCollectMainViewModel;
        UI.m_btnClose.Command = model.ClickClose;
        UI.m_btnHelp.Command = model.ClickHelp;
        UI.m_btnInfo.Command = model.ClickInfo;
        UI.m_listCard.ItemRenderer = static (index, item) => ((SUIGoThemeCollectMainItem)item).Show(Theme.Childs[index]);
        UI.m_listCard.ItemClicked += OnClickItem;
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, Hide);
        set.On(asked => asked.HelpSuccessRequest, static () => SThemeCollectHelpWindow.Open().Forget());
        set.On(asked => asked.InfoSuccessRequest, OnInfoSuccess);
        set.Build();
    }

    protected override void OnBeforeShow()
    {
        UI.m_listCard.ItemCount = Theme.ChildCount;
        var doubles = Album.ConvertibleCardCount;
        var isKnown = SClientCfg.Inst.IsGuided(EGuideType.ThemeShow);
        // One reason is enough: after an earlier exchange the shop still shows with no doubles and
        // no tickets left.
        UI.m_showShop.Set(doubles > 0 || SPlayer.Inst.Tickets > 0 || Album.ExchangeTimes > 0);
        UI.m_badge.Visible = doubles > 0;
        UI.m_badge.Text = $"{doubles}";
        // Who has never swapped anything is shown where that can be done.
        UI.m_isGuide.Set(isKnown && !hasSeenShop && doubles > 0 && Album.ExchangeTimes == 0);
        if (!isKnown) SThemeCollectHelpWindow.Open().Forget();
    }

    private void OnClickItem(int index, UiNode item)
    {
        Hide();
        SThemeCollectInfoWindow.Open(Theme.Childs[index]).Forget();
    }

    private void OnInfoSuccess()
    {
        hasSeenShop = true;
        Hide();
        SThemeCollectShopWindow.Open().Forget();
    }
}
