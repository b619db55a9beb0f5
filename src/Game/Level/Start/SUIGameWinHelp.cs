/*
 * Fills the win streak help with its title and three numbered texts once bound, and lets OnBack
 * hook one action to both buttons.
 */
namespace tern.Game;

public partial class SUIGameWinHelp
{
    /// <summary>Both buttons lead back.</summary>
    public void OnBack(Action aBack)
    {
        m_MainView.m_btnClose.Click += aBack;
        m_MainView.m_btnContinue.Click += aBack;
    }

    partial void OnBound()
    {
        m_MainView.m_go_title.m_text_title.SetKey("gamewinhelp.title");
        UiText[] wins = [m_MainView.m_text_win_1, m_MainView.m_text_win_2, m_MainView.m_text_win_3];
        for (var i = 0; i < wins.Length; i++) wins[i].SetKey("gamewinhelp.win", i + 1);
    }
}
