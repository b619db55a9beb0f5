namespace tern.Game;

/// <summary>The switches for sounds and music, wherever they stand. Set by code they neither click nor save.</summary>
public class SSoundSwitches : Quill.UI.ViewModels.SViewModelBase
{
    private bool soundState = true;
    private bool musicState = true;

    public bool SoundState { get => soundState; private set => Set(ref soundState, value); }

    public bool MusicState { get => musicState; private set => Set(ref musicState, value); }

    /// <summary>Lets the switches of a screen follow, and lead.</summary>
    public static void Bind(UiComponent aScreen, SSoundSwitches aModel, UiButton aSound, UiButton aMusic)
    {
        var set = aScreen.CreateBindingSet(aModel);
        set.Bind(aSound).For(toggle => toggle.Selected).To(model => model.SoundState);
        set.Bind(aMusic).For(toggle => toggle.Selected).To(model => model.MusicState);
        set.Build();
        Hear(aSound, aModel.OnSound);
        Hear(aMusic, aModel.OnMusic);
    }

    /// <summary>Calls what a switch leads to. It makes its sound itself, as it stands afterwards.</summary>
    public static void Hear(UiButton aToggle, Action<bool> aChanged)
    {
        aToggle.Sound = null;
        aToggle.Changed += () => aChanged(aToggle.Selected);
    }

    /// <summary>Takes over how the sounds are set now.</summary>
    public virtual void Refresh()
    {
        SoundState = !SSoundSetting.Inst.SoundMute;
        MusicState = !SSoundSetting.Inst.BgmMute;
    }

    public void OnSound(bool isOn)
    {
        SoundState = isOn;
        SEffSound.Inst.SetMute(!isOn);
        Confirm();
    }

    public void OnMusic(bool isOn)
    {
        MusicState = isOn;
        SBgmSound.Inst.SetMute(!isOn);
        SBgmSound.Inst.Play();
        Confirm();
    }

    // Heard as the switch now stands: a sound that is turned off is silent at once.
    private static void Confirm()
    {
        SEffSound.Inst.Play(EEffSoundId.BtnConfirm);
        SPlayer.Inst.Save();
    }
}
