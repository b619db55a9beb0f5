/*
 * Shows the win streak help as a dialog that either button hides; its texts are set once, on
 * creation.
 */
using Quill.UI.Animations;

namespace tern.Game;

/// <summary>What a win streak is good for.</summary>
public sealed class SGameWinHelpWindow : SDialog<SGameWinHelpWindow, SUIGameWinHelp>
{
    private const float FadeSeconds = 0.2f;

    private SUIGameWinHelpMainView View => UI.m_MainView;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Set after the base call, so that these fades replace any it may have chosen.
        EnterAnimation = new SAlphaAnimation(0, 1, FadeSeconds);
        ExitAnimation = new SAlphaAnimation(1, 0, FadeSeconds);
        View.m_btnClose.Click += Hide;
        View.m_btnContinue.Click += Hide;
        View.m_go_title.m_text_title.SetKey("gamewinhelp.title");
        UiText[] wins = [View.m_text_win_1, View.m_text_win_2, View.m_text_win_3];
        for (var i = 0; i < wins.Length; i++) wins[i].SetKey("gamewinhelp.win", i + 1);
    }
}
