/*
 * Runs the guides that lie over the window as pages of one controller. DueGuides picks them by
 * level, ShowGuide turns to the page, remembers it in guideType and saves it as seen, and OnGuide
 * acts on that memory when the player taps. The tip about the win streak is not in DueGuides:
 * RefreshWinView shows it after its own animation.
 */
namespace tern.Game;

// The guides over the window. Each comes once in a player's life.
public sealed partial class SGameStartWindow
{
    private EGuideType guideType;

    private void ShowDueGuide()
    {
        // Clears a page left over from the last show.
        View.m_isguide.SelectedIndex = 0;
        // Each guide replaces the page of the one before, yet all of them are saved as seen.
        foreach (var guide in DueGuides(level)) ShowGuide(guide);
    }

    /// <summary>What the player meets first before this level. The last one stays up.</summary>
    internal static EGuideType[] DueGuides(SPlayLevel level)
    {
        var levels = SClientCfg.Inst;
        (EGuideType Guide, int Level)[] guides =
        [
            (EGuideType.InitCardChange, levels.InitCardChangeOpenLv), (EGuideType.InitTimeAdd, levels.InitTimeAddOpenLv), (EGuideType.StartHard, levels.HardOpenLv),
        ];
        // The level must match exactly: whoever is already past it no longer gets that guide.
        // Guides that share a level come in the order of the table, so the later one stays up.
        return [.. guides.Where(row => level.ShowId == row.Level && !levels.IsGuided(row.Guide)).Select(static row => row.Guide)];
    }

    private void ShowGuide(EGuideType aGuideType)
    {
        guideType = aGuideType;
        switch (aGuideType)
        {
            case EGuideType.InitCardChange:
                View.m_isguide.SelectedPage = SUIGameStartMainView.isguide_item1;
                View.m_go_item_1_text.m_text_1_info.SetKey("guide.initcardchange");
                View.m_go_hand_item_1.m_show.Play().Forget();
                break;
            case EGuideType.InitTimeAdd:
                View.m_isguide.SelectedPage = SUIGameStartMainView.isguide_item2;
                View.m_go_item_2_text.m_text_1_info.SetKey("guide.inittimeadd");
                View.m_go_hand_item_2.m_show.Play().Forget();
                break;
            case EGuideType.StartButton:
                View.m_isguide.SelectedPage = SUIGameStartMainView.isguide_play;
                // The guide has its own play button, laid exactly over the real start button.
                View.m_button_play.SetPosition(View.m_btn_start.X, View.m_btn_start.Y);
                View.m_go_hand_button_1.m_show.Play().Forget();
                break;
            case EGuideType.StartTip:
                View.m_isguide.SelectedPage = SUIGameStartMainView.isguide_info;
                View.m_go_hand_win_1.m_show.Play().Forget();
                break;
            case EGuideType.StartHard:
                View.m_isguide.SelectedPage = SUIGameStartMainView.isguide_hard;
                RefreshTitle(View.m_go_hard_title, level);
                break;
        }
        // Saved on showing, not on reading, so a guide closed unread does not return.
        SClientCfg.Inst.SaveData(aGuideType);
    }

    /// <summary>The player has read it.</summary>
    private void OnGuide()
    {
        // StartButton and StartTip have no case: their pages go when the level begins or the help
        // opens.
        switch (guideType)
        {
            case EGuideType.StartHard:
                View.m_isguide.SelectedIndex = 0;
                break;
            case EGuideType.InitTimeAdd:
                item2.Selected = true;
                View.m_isguide.SelectedIndex = 0;
                break;
            case EGuideType.InitCardChange:
                item1.Selected = true;
                // Moves guideType on to StartButton, so a further tap here changes nothing.
                ShowGuide(EGuideType.StartButton);
                break;
        }
    }
}
