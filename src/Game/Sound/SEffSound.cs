namespace tern.Game;

/// <summary>Short sounds, which may overlap. Clips of the interface and the board play theirs here too.</summary>
public sealed class SEffSound() : SSoundPlayer<SEffSound, EEffSoundId>("effects")
{
    private readonly Dictionary<EEffSoundId, long> frames = [];

    protected override (int Volume, bool Mute) Setting
    {
        get => (SSoundSetting.Inst.SoundVolume, SSoundSetting.Inst.SoundMute);
        set => (SSoundSetting.Inst.SoundVolume, SSoundSetting.Inst.SoundMute) = value;
    }

    public void Play(EEffSoundId aUid)
    {
        if (CanPlay && AudioClips.TryGetValue(aUid, out var clip)) AudioSource.PlayOnce(clip);
    }

    /// <summary>For things that start or land in numbers: those of one frame make one sound, for more of it at the same moment is only louder.</summary>
    public void PlayTogether(EEffSoundId aUid)
    {
        var now = SHost.Current.Loop.FrameCount;
        if (frames.GetValueOrDefault(aUid, -1) == now) return;
        frames[aUid] = now;
        Play(aUid);
    }

    protected override void onAwake()
    {
        base.onAwake();
        Sounds.Current.Preload(AudioClips.Values).Forget();
        Motion.Current.PlaySound = name =>
        {
            if (Enum.TryParse<EEffSoundId>(name, out var id)) Inst.Play(id);
            else logger.Error($"A clip names the unknown sound \"{name}\".");
        };
    }
}
