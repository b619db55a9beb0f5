namespace tern.Game;

public partial class SUIGoThemeCollectInfoItem
{
    /// <summary>The pages of the stars: first owned cards, then missing ones.</summary>
    private const int Levels = 5;

    /// <summary>A press on a card that the player owns.</summary>
    public Action<SThemeCollectCard>? Chosen { get; set; }

    public SThemeCollectCard? Card { get; private set; }

    /// <summary>Shows a card as it lies in its set. Whatever the cell has shown before is gone.</summary>
    public void Show(SThemeCollectCard aCard)
    {
        Fill(aCard);
        m_isShowCount.Set(aCard.Doubles > 0);
        m_textCount.Text = $"+{aCard.Doubles}";
        m_btnSelect.Touchable = aCard.Completed;
    }

    /// <summary>Shows a card that has just come out of a pack.</summary>
    public void ShowGain(SThemeCollectCard aCard)
    {
        Fill(aCard);
        m_isShowGain.Set(true);
        m_textCount.Text = $"{aCard.Count}";
    }

    /// <summary>Shows a card large and alone.</summary>
    public void ShowLarge(SThemeCollectCard aCard)
    {
        Show(aCard);
        m_isNew.Set(false);
        m_btnSelect.Touchable = false;
    }

    public void ShowNews() => m_isNew.Set(Card is { IsNew: true });

    partial void OnBound() => m_btnSelect.Click += () => Chosen?.Invoke(Card!);

    private void Fill(SThemeCollectCard aCard)
    {
        Card = aCard;
        m_loadIcon.Show(SViewCtl.LoadTexture2D(aCard.IconAssetKey));
        m_textName.Text = m_textNameBg.Text = aCard.Name;
        m_themeIndex.SelectedIndex = Math.Clamp(aCard.ThemeChild.Id, 0, m_themeIndex.PageCount - 1);
        m_starCount.SelectedIndex = Math.Clamp(aCard.Config.Lv, 1, Levels) - 1 + (aCard.Completed ? 0 : Levels);
        ShowNews();
    }
}
