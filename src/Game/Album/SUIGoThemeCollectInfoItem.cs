namespace tern.Game;

public partial class SUIGoThemeCollectInfoItem
{
    /// <summary>The pages of the stars show owned cards first, then missing ones.</summary>
    private const int Levels = 5;

    /// <summary>Shows a card. What has been set for the last one is set anew.</summary>
    public void Show(SThemeCollectCard aCard)
    {
        var (config, child) = (aCard.Config, aCard.ThemeChild);
        m_loadIcon.Picture = aCard.IconAssetKey;
        m_textName.Text = m_textNameBg.Text = SLocalization.Inst.GetText($"themecollecthelp.{aCard.Theme.Id}.child.{child.Id}.card.{aCard.Uid}");
        m_themeIndex.SelectedIndex = Math.Clamp(child.Id, 0, m_themeIndex.PageCount - 1);
        m_starCount.SelectedIndex = Math.Clamp(config.Lv, 1, Levels) - 1 + (aCard.Completed ? 0 : Levels);
        m_isNew.Set(aCard.IsNew);
    }
}
