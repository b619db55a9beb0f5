/*
 * Fills the shop from the album and the player's tickets, and turns presses into swaps and
 * purchases. OnCreate binds the buttons; OnBeforeShow writes the figures and is run again by
 * Refresh after a swap or purchase. Closing and swapping all go through requests of the shared
 * view model, while the buttons of a row call straight into the window. Both paths that change
 * tickets note the old count before they touch the album, because Refresh needs it as its starting
 * point.
 */
namespace tern.Game;

/// <summary>The ticket shop: doubles become tickets, and tickets boxes.</summary>
public sealed class SThemeCollectShopWindow : SDialog<SThemeCollectShopWindow, SUIThemeCollectShop>
{
    private const float CountSeconds = 0.6f;

    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    /// <summary>
    /// The same index picks a row's box here and is handed to OpenBox, so both must count in the
    /// same order.
    /// </summary>
    private static List<SThemeCollectBoxConfig> Boxes => SGameConfig.Inst.ThemeCollectConfig.SortBoxs;

    protected override void OnCreate()
    {
        base.OnCreate();
        var model = SUICtl.Inst.ThemeCollectShopViewModel;
        UI.m_btnClose.Command = model.ClickClose;
        UI.m_btnAll.Command = model.ClickAll;
        UI.m_GoList.m_listBuy.ItemRenderer = (index, item) => RenderListItem(index, (SUIGoThemeCollectShopItem)item);
        var set = UI.CreateBindingSet(model);
        set.On(asked => asked.CloseSuccessRequest, OnCloseSuccess);
        set.On(asked => asked.AllSuccessRequest, OnAllSuccess);
        set.Build();
    }

    protected override void OnBeforeShow()
    {
        UI.m_textCount.Text = $"x{Album.ConvertibleCardCount}";
        UI.m_textValue.Text = $"x{Album.ConvertibleTickets}";
        UI.m_textHaveValue.Text = $"{SPlayer.Inst.Tickets}";
        UI.m_GoList.m_listBuy.ItemCount = Boxes.Count;
        SUICtl.Inst.ThemeCollectShopViewModel.ClickAll.IsAllowed = Album.ConvertibleCardCount > 0;
    }

    private void RenderListItem(int index, SUIGoThemeCollectShopItem row)
    {
        var box = Boxes[index];
        // The looks repeat down the list: with 3 pages, row 4 takes page 1.
        row.m_state.SelectedIndex = index % row.m_state.PageCount;
        row.m_btnBuy.m_textValue.Text = $"{box.Price}";
        // IsAllowed is worked out when the row is rendered: with 50 tickets a box for 50 can be
        // bought, one for 51 cannot.
        row.m_btnBuy.Command = new UiCommand(() => OnBtnBuyCallback(index, row.m_btnBuy.ScreenCenter)) { MustBeRead = true, IsAllowed = SPlayer.Inst.Tickets >= box.Price };
        row.m_btnInfo.Command = new UiCommand(() => SUIAutoPopup.Show(box.Rewards, row.m_btnInfo));
    }

    /// <summary>Buys a box and opens its packs; what else lay in it flies out of the button then.</summary>
    private async Task OnBtnBuyCallback(int index, System.Numerics.Vector2 from)
    {
        var tickets = SPlayer.Inst.Tickets;
        var box = Album.OpenBox(index);
        // Comes before the packs open, so that the new count need not wait for them, and also runs
        // when no box was given.
        Refresh(tickets);
        if (box == null) SAccountActions.Tell("tip.failed");
        else await SClientCfg.Inst.GainThemeCollectPacakge(box.RewardPackage, true, from);
    }

    private void OnAllSuccess()
    {
        var tickets = SPlayer.Inst.Tickets;
        // With nothing to gain the swap is not tried and no failure is told; the tip is for a swap
        // that was refused.
        if (Album.ConvertibleTickets > 0 && !Album.ConvertibleCards2Ticket()) SAccountActions.Tell("tip.failed");
        Refresh(tickets);
    }

    /// <summary>The tickets run from what the player had to what they have.</summary>
    private void Refresh(int tickets)
    {
        // This writes the final count at once; the tween has to start after it to run from the old
        // one.
        OnBeforeShow();
        _ = Tweens.Value(UI.m_textHaveValue, tickets, SPlayer.Inst.Tickets, CountSeconds, static (text, count) => text.Text = $"{(int)count}", Ease.OutQuad);
    }

    private void OnCloseSuccess()
    {
        Hide();
        SThemeCollectMainWindow.Open().Forget();
    }
}
