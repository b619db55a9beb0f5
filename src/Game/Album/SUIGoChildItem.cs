namespace tern.Game;

/// <summary>A page of the album: one set.</summary>
public partial class SUIGoChildItem
{
    private SUIGoThemeCollectInfoItem[] cells = [];
    private UiCommand receive = null!;

    /// <summary>A press on one of its cards.</summary>
    public Action<SThemeCollectCard>? Chosen { get; set; }

    /// <summary>The player wants the reward of the set.</summary>
    public Func<SUIGoChildItem, Task>? Asked { get; set; }

    public SThemeCollectChild ThemeChild { get; private set; } = null!;

    /// <summary>Shows a set. Whatever the page has shown before is gone.</summary>
    /// <param name="aChild">The set.</param>
    /// <param name="aIsSelf">It is the player's own, who can claim its reward.</param>
    public void Show(SThemeCollectChild aChild, bool aIsSelf)
    {
        ThemeChild = aChild;
        m_themeIndex.SelectedIndex = Math.Clamp(aChild.Id, 0, m_themeIndex.PageCount - 1);
        m_loadIcon.Show(SViewCtl.LoadTexture2D(aChild.IconAssetKey));
        m_textName.Text = aChild.Name;
        m_textSet.Text = $"{SLocalization.Inst.GetText("themecollectinfo.set")} {aChild.Theme.Childs.IndexOf(aChild) + 1}/{aChild.Theme.ChildCount}";
        m_isSelf.Set(!aIsSelf);
        for (var i = 0; i < cells.Length; i++)
        {
            cells[i].Visible = i < aChild.CardCount;
            if (i < aChild.CardCount) cells[i].Show(aChild.Cards[i]);
        }
        var rewards = aChild.Config.Rewards;
        m_rewardCount.Set(rewards.Count != 1);
        ShowReward(rewards.ElementAtOrDefault(0), m_loadItem1, m_textCount1);
        ShowReward(rewards.ElementAtOrDefault(1), m_loadItem2, m_textCount2);
        ShowState(aIsSelf);
    }

    /// <summary>Shows whether the set is complete, and claimed.</summary>
    public void ShowState(bool aIsSelf)
    {
        var isComplete = aIsSelf && ThemeChild.Completed;
        m_isCompleted.SelectedIndex = !isComplete ? 0 : ThemeChild.Received ? 2 : 1;
        receive.IsAllowed = isComplete && !ThemeChild.Received;
    }

    /// <summary>Marks the cards that are new, and no others.</summary>
    public void ShowNews()
    {
        foreach (var cell in cells) cell.ShowNews();
    }

    partial void OnBound()
    {
        cells = [m_goItem1, m_goItem2, m_goItem3, m_goItem4, m_goItem5, m_goItem6, m_goItem7, m_goItem8, m_goItem9];
        foreach (var cell in cells) cell.Chosen = card => Chosen?.Invoke(card);
        m_btnReceive.Command = receive = new UiCommand(() => Asked?.Invoke(this) ?? Task.CompletedTask);
        m_textWin.SetKey("themecollectinfo.title");
        m_textCompleted.SetKey("themecollectinfo.completed");
        m_textReceived.SetKey("themecollectinfo.received");
        m_btnReceive.Text = SLocalization.Inst.GetText("themecollectinfo.collect");
    }

    private static void ShowReward(SReward? reward, UiLoader icon, UiText count)
    {
        icon.Picture = reward == null ? null : SViewCtl.GetImagePath(reward);
        count.Text = reward == null ? "" : SAmount.Of(reward, "x");
    }
}
