/*
 * Shows one set as a cell, either in the album's main window or in a visited player's list. Both
 * kinds go through Fill, so a change there alters both.
 */
namespace tern.Game;

public partial class SUIGoThemeCollectMainItem
{
    public void Show(SThemeCollectChild aChild)
    {
        Fill(aChild, m_loadIcon, m_textName, m_progressValue);
        // Follows the new cards, not whether the set is complete; that shows in the colour of the
        // bar.
        m_isFinish.Set(aChild.NewsCount > 0);
    }

    /// <summary>A set at a glance, wherever it stands.</summary>
    internal static void Fill(SThemeCollectChild aChild, UiLoader aIcon, UiText aName, SUIBar aProgress)
    {
        aIcon.Show(SViewCtl.LoadTexture2D(aChild.IconAssetKey));
        aName.Text = aChild.Name;
        aProgress.Max = aChild.CardCount;
        aProgress.Value = aChild.OwnedCount;
        aProgress.m_color.SelectedPage = aChild.Completed ? SUIBar.color_green : SUIBar.color_yellow;
    }
}

public partial class SUIGoThemeCollectVisitInfoItem
{
    public void Show(SThemeCollectChild aChild) => SUIGoThemeCollectMainItem.Fill(aChild, m_loadIcon, m_textName, m_progressValue);
}
