using Quill.UI.Animations;

namespace tern.Game;

/// <summary>What a win streak is good for. Closing it leads back to the window before the level.</summary>
public sealed class SGameWinHelpWindow : SDialog<SGameWinHelpWindow, SUIGameWinHelp>
{
    private const float FadeSeconds = 0.2f;

    private SUIGameWinHelpMainView View => UI.m_MainView;

    protected override void OnCreate()
    {
        base.OnCreate();
        EnterAnimation = new SAlphaAnimation(0, 1, FadeSeconds);
        ExitAnimation = new SAlphaAnimation(1, 0, FadeSeconds);
        View.m_btnClose.Click += Back;
        View.m_btnContinue.Click += Back;
    }

    protected override void OnBeforeShow()
    {
        var texts = SLocalization.Inst;
        View.m_go_title.m_text_title.SetKey("gamewinhelp.title");
        View.m_textInfo.SetKey("gamewinhelp.info");
        View.m_btnContinue.Text = texts.GetText("gamewinhelp.btn.continue");
        UiText[] wins = [View.m_text_win_1, View.m_text_win_2, View.m_text_win_3];
        for (var i = 0; i < wins.Length; i++) wins[i].Text = texts.GetFormattedText("gamewinhelp.win", i + 1);
    }

    private void Back()
    {
        Hide();
        SGameStartWindow.Inst.Show();
    }
}
