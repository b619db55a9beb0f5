/*
 * Holds the commands and the vibration switch of the pause screen, on top of the sound switches it
 * inherits. Both the close and the OK button hide the screen and resume the level, while quitting
 * hides it and passes on to the quit declaration without resuming. The view calls Refresh on each
 * show.
 */
namespace tern.Game;

/// <summary>What the player can do and switch while the level waits.</summary>
public sealed class SGamePauseViewModel : SSoundSwitches
{
    private bool vibrateState = true;

    public SGamePauseViewModel()
    {
        ClickClose = new UiCommand(Continue);
        ClickOK = new UiCommand(Continue);
        ClickQuit = new UiCommand(OnQuit);
        ClickDebug = new UiCommand(SDebugWindow.Open);
    }

    public bool VibrateState
    {
        get => vibrateState;
        set => Set(ref vibrateState, value);
    }

    public UiCommand ClickClose { get; }
    public UiCommand ClickQuit { get; }
    public UiCommand ClickOK { get; }
    public UiCommand ClickDebug { get; }

    public override void Refresh()
    {
        base.Refresh();
        VibrateState = true;
    }

    public void OnVibrate(bool isOn)
    {
        // Stores the new state before the sound; the view's marker for switched-off vibration is
        // bound to it.
        VibrateState = isOn;
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
    }

    private static void Continue()
    {
        SViewCtl.Inst.uiGamePause.Hide();
        SGame.Inst.Resume();
    }

    /// <summary>The level stays paused until the player has confirmed.</summary>
    private static void OnQuit()
    {
        SViewCtl.Inst.uiGamePause.Hide();
        SViewCtl.Inst.ShowQuitDeclareView(0);
    }
}
