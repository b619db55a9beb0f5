namespace tern.Game;

/// <summary>The server needs a newer game. There is no other way on.</summary>
public sealed class SHardUpdateWindow : SDialog<SHardUpdateWindow, SUIHardUpdate>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        // The server asks whenever it likes, also while the shop lies over all windows.
        LieOnTop();
        UI.m_leads.Set(SPublisher.Current.UpdatePage.Length == 0);
        UI.m_buttonQuit.Command = new UiCommand(static () => SLauncherCtl.Inst!.QuitGame());
        UI.m_buttonConfirm.Command = new UiCommand(async () =>
        {
            if (await SViewCtl.Inst.ToPkgUpdate()) SLauncherCtl.Inst!.QuitGame();
            // Without a browser the player reads first where the new version is.
            else UI.m_leads.Set(true);
        });
    }
}
