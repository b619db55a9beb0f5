namespace tern.Game;

/// <summary>The sign-in leads to another player of this game. Change to that one?</summary>
public sealed class SSwitchAccountWindow : SDialog<SSwitchAccountWindow, SUISwitchAccount>
{
    private Func<Task> onConfirm = static () => Task.CompletedTask;
    private Action onCancel = static () => { };

    public static async Task Open(Func<Task> aConfirm, Action aCancel)
    {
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
        }, gate);
        UI.m_buttonCancel.Command = UI.m_buttonClose.Command = new UiCommand(() =>
        {
            Hide();
            onCancel();
        }, gate);
    }

    protected override void OnBeforeShow() => UI.m_imageOwn.Picture = SViewCtl.GetHeadImageByUid(SPlayer.Inst.Avatar);
}
