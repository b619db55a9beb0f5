namespace tern.Game;

public partial class SUIGoWinInfo
{
    private const int StreakLength = 3;

    /// <summary>The level from which on wins in a row count.</summary>
    public static int UnlockLv => SGameConfig.Inst.WinStreakUnlockConditions is [var first, ..] ? first.Value : 0;

    /// <summary>Shows what the next level gets for the wins before it, or from when on there will be something.</summary>
    public void Refresh(bool aOpen)
    {
        m_text_lock.Text = SLocalization.Inst.GetFormattedText("unlocklevel1", UnlockLv);
        m_islock.Set(aOpen);
        var wins = aOpen ? Math.Clamp(SPlayer.Inst.WinStreak, 0, StreakLength) : 0;
        UiNode[] lights = [m_holder1, m_holder2, m_holder3];
        UiNode[] ticks = [m_img_win_1, m_img_win_2, m_img_win_3];
        UiNode[] clocks = [m_img_time_win_1, m_img_time_win_2, m_img_time_win_3];
        for (var i = 0; i < StreakLength; i++)
        {
            lights[i].Visible = i == wins - 1;
            ticks[i].Visible = i < wins;
            clocks[i].Alpha = i < wins ? 1 : 0.6f;
        }
        if (wins > 0) ClipSet!.Play("LightGlow").Forget();
        if (m_progress_win.Value < wins) m_progress_win.TweenValue(wins, 1);
        else m_progress_win.Value = wins;
    }

    partial void OnBound()
    {
        UiText[] wins = [m_text_win_1, m_text_win_2, m_text_win_3];
        for (var i = 0; i < StreakLength; i++) wins[i].SetKey("gamestart.win", i + 1);
    }
}
