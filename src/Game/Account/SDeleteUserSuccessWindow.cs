namespace tern.Game;

/// <summary>The account will go. So does the game, for now.</summary>
public sealed class SDeleteUserSuccessWindow : SDialog<SDeleteUserSuccessWindow, SUIDeleteUserSuccess>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonContinue.Command = new UiCommand(static () => SLauncherCtl.Inst!.QuitGame());
    }
}
