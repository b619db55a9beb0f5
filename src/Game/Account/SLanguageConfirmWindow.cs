namespace tern.Game;

/// <summary>Another language starts the game anew: every screen is built again in it.</summary>
public sealed class SLanguageConfirmWindow : SDialog<SLanguageConfirmWindow, SUILanguageConfirm>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonConfirm.Command = new UiCommand(OnConfirm);
        UI.m_buttonCancel.Command = UI.m_buttonClose.Command = new UiCommand(Hide);
    }

    private void OnConfirm()
    {
        // Pressed twice: the game starts anew already.
        if (SLauncherCtl.GameOver) return;
        Hide();
        SLocalization.Inst.SetLanguage(SClientCfg.Inst.selectLanguageKey);
        SPlayer.Inst.OnSessionDeactive();
        SLauncherCtl.Inst!.RestartGame().Forget();
    }
}
