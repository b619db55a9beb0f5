/*
 * Shows the sets of an album in a paged list, and the cards of a chosen set in large in a second
 * list. Open hands the set to SetData before the window shows; theme, pageIndex and selected then
 * tell the renderers what to draw. Turning a page or closing marks the page left as seen, but only
 * in the player's own album. Whose album it is also decides whether rewards can be claimed and
 * which window follows.
 */
namespace tern.Game;

/// <summary>The pages of an album, one for each set, and its cards in large. Another player's album can be looked at in the same way.</summary>
public sealed class SThemeCollectInfoWindow : SDialog<SThemeCollectInfoWindow, SUIThemeCollectInfo>
{
    private const float OtherStar = 44;
    private const float CurrentStar = 64;

    private SThemeCollectTheme theme = null!;
    private SThemeCollectCard selected = null!;
    private int pageIndex;

    private bool IsSelf => theme.Album == SThemeCollectSystem.Inst;

    /// <summary>Opens the album of a set at that set.</summary>
    public static async Task Open(SThemeCollectChild aChild)
    {
        Inst.SetData(aChild);
        await Open();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.ThemeCollectInfoViewModel;
        UI.m_btnClose.Command = model.ClickClose;
        UI.m_btnCardClose.Command = model.ClickCardClose;
        UI.m_btnLeft.Command = model.ClickLeft;
        UI.m_btnRight.Command = model.ClickRight;
        UI.m_listTheme.ItemRenderer = RenderListItem;
        UI.m_listTheme.Scrolled += OnScrollCallBack;
        UI.m_listCard.ItemRenderer = RenderListCardInfoItem;
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, OnCloseSuccess);
        set.On(asked => asked.CloseCardSuccessRequest, () => UI.m_isShowCard.Set(false));
        set.On(asked => asked.LeftSuccessRequest, () => UI.m_listTheme.TurnPages(-1));
        set.On(asked => asked.RightSuccessRequest, () => UI.m_listTheme.TurnPages(1));
        set.Build();
    }

    private void SetData(SThemeCollectChild aChild)
    {
        theme = aChild.Theme;
        UI.m_isShowCard.Set(false);
        UI.m_listTheme.ItemCount = theme.ChildCount;
        // Set before the scroll, so that a scroll event for this page finds no change and marks
        // nothing as seen.
        pageIndex = theme.Childs.IndexOf(aChild);
        UI.m_listTheme.ScrollToPage(pageIndex, 0);
        ShowStars();
    }

    private void RenderListItem(int index, UiNode item)
    {
        var page = (SUIGoChildItem)item;
        // A cell can be rendered again for another index; ??= adds the handlers only when it has
        // none, so one press does not call them twice.
        page.Asked ??= OnReceiveCallBack;
        page.Chosen ??= OnClickItem;
        page.Show(theme.Childs[index], IsSelf);
    }

    /// <summary>What lay on the page that is left has been seen.</summary>
    private void OnScrollCallBack()
    {
        // A page number beyond either end is folded into 0 to ChildCount - 1. With 5 sets, page 7
        // gives 2; page -1 stays -1 after the remainder and becomes 4 by the addition.
        var now = UI.m_listTheme.Page % theme.ChildCount;
        if (now < 0) now += theme.ChildCount;
        if (now == pageIndex) return;
        // Has to run before pageIndex moves on, because it marks the set at the old index.
        ChangePageNewState();
        pageIndex = now;
        ShowStars();
    }

    private void ChangePageNewState()
    {
        if (!IsSelf) return;
        theme.Childs[pageIndex].See();
        foreach (var page in UI.m_listTheme.Children.OfType<SUIGoChildItem>()) page.ShowNews();
    }

    private void OnClickItem(SThemeCollectCard card)
    {
        if (!card.Completed) return;
        // Set before the list is filled, since the renderer takes both the set and the card to
        // highlight from it.
        selected = card;
        UI.m_isShowCard.Set(true);
        UI.m_listCard.ItemCount = card.ThemeChild.CardCount;
        UI.m_listCard.ScrollToPage(card.ThemeChild.Cards.IndexOf(card), 0);
    }

    private void RenderListCardInfoItem(int index, UiNode item)
    {
        var (cell, card) = (((SUIGoThemeCollectCardItem)item).m_goCard, selected.ThemeChild.Cards[index]);
        cell.ShowLarge(card);
        if (card == selected) cell.m_gain.Play().Forget();
    }

    /// <summary>Claims the reward of a complete set; it flies out of the button.</summary>
    private async Task OnReceiveCallBack(SUIGoChildItem page)
    {
        var child = page.ThemeChild;
        if (!IsSelf || !child.Completed || child.Received) return;
        if (!child.Receive())
        {
            SAccountActions.Tell("tip.failed");
            return;
        }
        // Read before ShowState changes the page, as the rewards start from where the button was
        // pressed.
        var from = page.m_btnReceive.ScreenCenter;
        page.ShowState(true);
        // With true, the other rewards fly from that point to the hall, after any card packs have
        // been collected.
        await SClientCfg.Inst.GainThemeCollectPacakge(child.RewardPackage, true, from);
    }

    private void OnCloseSuccess()
    {
        // No scroll has left the page that is open now, so it is marked here.
        ChangePageNewState();
        Hide();
        (IsSelf ? SThemeCollectMainWindow.Open() : SThemeCollectVisitInfoWindow.Open()).Forget();
    }

    /// <summary>
    /// Adds or removes only the difference in stars, then restyles all of them: going from 8 sets
    /// to 5 drops three from the end.
    /// </summary>
    private void ShowStars()
    {
        while (UI.m_stars.Children.Count > theme.ChildCount) UI.m_stars.Remove(UI.m_stars.Children[^1]);
        while (UI.m_stars.Children.Count < theme.ChildCount) UI.m_stars.Add(new UiImage());
        for (var i = 0; i < theme.ChildCount; i++)
        {
            var (star, isCurrent) = ((UiImage)UI.m_stars.Children[i], i == pageIndex);
            star.Picture = isCurrent ? "album/star_on" : "album/star_off";
            star.SetSize(isCurrent ? CurrentStar : OtherStar, isCurrent ? CurrentStar : OtherStar);
        }
    }
}
