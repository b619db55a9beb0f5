using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>The ways out of the question: back to the pause, or out of the level.</summary>
public sealed class SGameExitConfirmViewModel : SViewModelBase
{
    public SGameExitConfirmViewModel()
    {
        // One answer counts.
        var gate = new UiGate();
        ClickClose = new UiCommand(OnClose, gate);
        ClickQuit = new UiCommand(OnQuit, gate) { MustBeRead = true };
    }

    public UiCommand ClickClose { get; }
    public UiCommand ClickQuit { get; }

    private static void OnClose()
    {
        SViewCtl.Inst.uiGameExitConfirm.Hide();
        SViewCtl.Inst.uiGamePause.Show();
    }

    private static void OnQuit()
    {
        SLevelEnd.GiveUp();
        SViewCtl.Inst.uiGameExitConfirm.Hide();
    }
}
