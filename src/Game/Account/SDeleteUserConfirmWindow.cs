namespace tern.Game;

/// <summary>Asks for the deletion, once the player has typed the word for it.</summary>
public sealed class SDeleteUserConfirmWindow : SDialog<SDeleteUserConfirmWindow, SUIDeleteUserConfirm>
{
    private const string Word = "DELETE";

    private UiCommand delete = null!;

    public static bool IsConfirmed(string aTyped) => aTyped.ToUpper(System.Globalization.CultureInfo.CurrentCulture) == Word;

    protected override void OnCreate()
    {
        base.OnCreate();
        UI.m_inputDelete.Changed += CheckWord;
        UI.m_buttonDelete.Command = delete = new UiCommand(OnDelete);
        UI.m_buttonCancel.Command = new UiCommand(() =>
        {
            Hide();
            SViewCtl.Inst.uiSetting.Show();
        });
    }

    protected override void OnBeforeShow()
    {
        UI.m_inputDelete.Text = "";
        CheckWord();
    }

    private void CheckWord() => delete.IsAllowed = IsConfirmed(UI.m_inputDelete.Text);

    private async Task OnDelete()
    {
        if (SMainCtl.Inst.LoginResult.IsStranger)
        {
            await SAccountActions.BeginAnew();
            return;
        }
        if (!await SAccountActions.Delete()) return;
        SDeleteUserSuccessWindow.Open().Forget();
        Hide();
    }
}
