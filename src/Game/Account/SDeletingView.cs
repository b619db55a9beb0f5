namespace tern.Game;

/// <summary>Tells who wants to delete an account that it is about to go already, and lets them keep it.</summary>
public sealed class SDeletingView : SScreen<SUIDeleting>
{
    public static Task Open()
    {
        SViewCtl.Inst.uiDeleting.Show();
        return Task.CompletedTask;
    }

    protected internal override void OnCreate()
    {
        UI.m_buttonClose.Command = new UiCommand(Root.Hide);
        UI.m_buttonQuit.Command = new UiCommand(static () => SLauncherCtl.Inst!.QuitGame());
        UI.m_buttonCancel.Command = new UiCommand(async () =>
        {
            if (await SAccountActions.Undelete()) Root.Hide();
        });
    }

    protected internal override void OnShow() => UI.m_show.Play().Forget();
}
