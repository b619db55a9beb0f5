namespace tern.Game;

/// <summary>The sign-in leads to another player of this game. Change to that one?</summary>
public sealed class SSwitchAccountWindow : SDialog<SSwitchAccountWindow, SUISwitchAccount>
{
    private Func<Task> onConfirm = static () => Task.CompletedTask;
    private Action onCancel = static () => { };

    /// <param name="aConfirm">Changes to it.</param>
    /// <param name="aCancel">The player stays.</param>
    /// <param name="aInfo">Key of what becomes of the present progress.</param>
    public static async Task Open(Func<Task> aConfirm, Action aCancel, string aInfo = "switchaccount.info")
    {
        Inst.UI.m_textInfo.SetKey(aInfo);
        (Inst.onConfirm, Inst.onCancel) = (aConfirm, aCancel);
        await Open();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var gate = new UiGate();
        UI.m_buttonConfirm.Command = new UiCommand(async () =>
        {
            await onConfirm();
            Hide();
        }, gate)
        { MustBeRead = true };
        UI.m_buttonCancel.Command = UI.m_buttonClose.Command = new UiCommand(() =>
        {
            Hide();
            onCancel();
        }, gate);
    }

    protected override void OnBeforeShow() => SViewCtl.LoadHeadImageByUid(UI.m_imageOwn, SPlayer.Inst.Avatar);
}
