namespace tern.Game;

/// <summary>Tells what it means to delete the account, before anything is asked.</summary>
public sealed class SDeleteUserWindow : SDialog<SDeleteUserWindow, SUIDeleteUser>
{
    protected override void OnBeforeShow()
    {
        // Where nobody knows the player, nobody has to be asked, or could be asked to undo it.
        var isStranger = SMainCtl.Inst.LoginResult.IsStranger;
        UI.m_title.Title!.SetKey(isStranger ? "setting.btn.anew" : "setting.deleteuser.title");
        UI.m_textTime.Text = SLocalization.Inst.GetText(isStranger ? "setting.deleteuser.anew" : "setting.deleteuser.timeinfo");
        UI.m_textReturn.Text = SLocalization.Inst.GetText(isStranger ? "setting.deleteuser.copy" : "setting.deleteuser.returninfo");
    }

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
