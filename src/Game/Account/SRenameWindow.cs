namespace tern.Game;

/// <summary>Asks for the name by which the rankings know the player.</summary>
public sealed class SRenameWindow : SDialog<SRenameWindow, SUIRename>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_buttonContinue.Command = new UiCommand(OnContinue);
        UI.m_buttonClose.Command = new UiCommand(Hide);
    }

    protected override void OnBeforeShow() => UI.m_inputName.Text = "";

    private async Task OnContinue()
    {
        if (string.IsNullOrWhiteSpace(UI.m_inputName.Text)) SAccountActions.Tell("rename.nametip");
        else if (SAccountActions.Read(UI.m_inputName.Text) is { } name && await SViewCtl.Inst.SetName(name)) Hide();
    }
}
