namespace tern.Game;

/// <summary>The server needs a newer game. There is no other way on.</summary>
public sealed class SHardUpdateWindow : SDialog<SHardUpdateWindow, SUIHardUpdate>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        // The server asks whenever it likes, also while the shop lies over all windows.
        LieOnTop();
        UI.m_buttonConfirm.Command = new UiCommand(static () =>
        {
            SViewCtl.Inst.ToPkgUpdate();
            SLauncherCtl.Inst!.QuitGame();
        });
    }
}
