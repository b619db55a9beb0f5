namespace tern.Game;

/// <summary>The server has something new, for which the game must start anew.</summary>
public sealed class SSoftUpdateWindow : SDialog<SSoftUpdateWindow, SUISoftUpdate>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        // The server asks whenever it likes, also while the shop lies over all windows.
        LieOnTop();
        UI.m_buttonConfirm.Command = new UiCommand(() =>
        {
            Hide();
            SLauncherCtl.Inst!.RestartGame().Forget();
        });
    }
}
