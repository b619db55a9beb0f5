namespace tern.Game;

/// <summary>Tells what it means to delete the account, before anything is asked.</summary>
public sealed class SDeleteUserWindow : SDialog<SDeleteUserWindow, SUIDeleteUser>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonDelete.Command = new UiCommand(() =>
        {
            SDeleteUserConfirmWindow.Open().Forget();
            Hide();
        });
        UI.m_buttonCancel.Command = new UiCommand(() =>
        {
            Hide();
            SViewCtl.Inst.uiSetting.Show();
        });
    }
}
