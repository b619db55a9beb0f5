namespace tern.Game;

/// <summary>Lies over a daily challenge that waits.</summary>
public sealed class SGamePauseWindow : SDialog<SGamePauseWindow, SUIGamePause>
{
    private readonly SSoundSwitches switches = new();

    private SUIPauseMainView View => UI.m_MainView;

    protected override void OnCreate()
    {
        base.OnCreate();
        SSoundSwitches.Bind(UI, switches, View.m_btn_sound, View.m_btn_music);
        var gate = new UiGate();
        View.m_btn_close.Command = View.m_btn_continue.Command = new UiCommand(OnBtnContinueCallback, gate);
        View.m_btn_quit.Command = new UiCommand(OnBtnQuitCallback, gate) { MustBeRead = true };
    }

    protected override void OnBeforeShow()
    {
        switches.Refresh();
        View.m_text_id.Text = $"ID:{SPlayer.Inst.AccountId}({SPlayer.Inst.Group})";
        View.m_text_ver.Text = $"Ver:{SMain.Version}";
    }

    private void OnBtnContinueCallback()
    {
        Hide();
        if (SGame.Exist()) SGame.Inst.Resume();
    }

    private void OnBtnQuitCallback()
    {
        Hide();
        SLevelEnd.GiveUp();
    }
}
