using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>What the player can do and switch while the level waits.</summary>
public sealed class SGamePauseViewModel : SViewModelBase
{
    private bool soundState = true;
    private bool musicState = true;
    private bool vibrateState = true;

    public SGamePauseViewModel()
    {
        ClickClose = new UiCommand(Continue);
        ClickOK = new UiCommand(Continue);
        ClickQuit = new UiCommand(OnQuit);
        ClickDebug = new UiCommand(SDebugWindow.Open);
    }

    public bool SoundState
    {
        get => soundState;
        set => Set(ref soundState, value);
    }

    public bool MusicState
    {
        get => musicState;
        set => Set(ref musicState, value);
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

    /// <summary>Takes over how the sounds are set now.</summary>
    public void Refresh()
    {
        VibrateState = true;
        SoundState = !SSoundSetting.Inst.SoundMute;
        MusicState = !SSoundSetting.Inst.BgmMute;
    }

    public void OnSound(bool isOn)
    {
        SoundState = isOn;
        SEffSound.Inst.SetMute(!isOn);
        Confirm();
        SPlayer.Inst.Save();
    }

    public void OnMusic(bool isOn)
    {
        MusicState = isOn;
        SBgmSound.Inst.SetMute(!isOn);
        SBgmSound.Inst.Play();
        Confirm();
        SPlayer.Inst.Save();
    }

    public void OnVibrate(bool isOn)
    {
        VibrateState = isOn;
        Confirm();
    }

    // Heard as the switch now stands: a sound that is turned off is silent at once.
    private static void Confirm() => SEffSound.Inst.Play(EEffSoundId.BtnConfirm);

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
