namespace tern.Game;

/// <summary>The music: one looping track at a time.</summary>
public sealed class SBgmSound : SSoundPlayer<SBgmSound, EBgmSoundId>
{
    public SBgmSound() : base("music") => Loop = true;

    /// <summary>The track asked for last: the one that <see cref="Play()"/> starts.</summary>
    public EBgmSoundId SoundId { get; private set; } = EBgmSoundId.Main;

    protected override (int Volume, bool Mute) Setting
    {
        get => (SSoundSetting.Inst.BgmVolume, SSoundSetting.Inst.BgmMute);
        set => (SSoundSetting.Inst.BgmVolume, SSoundSetting.Inst.BgmMute) = value;
    }

    /// <summary>Chooses the track that <see cref="Play()"/> starts.</summary>
    public void SetSound(EBgmSoundId aSoundId) => SoundId = aSoundId;

    public void Play() => Play(SoundId);

    /// <summary>Starts a track from its beginning, unless it plays already. Muted, it is the one that will be heard later.</summary>
    public void Play(EBgmSoundId aUid)
    {
        if (!AudioClips.TryGetValue(aUid, out var clip)) return;
        SoundId = aUid;
        if (!CanPlay || AudioSource.IsPlaying && AudioSource.Clip == clip) return;
        AudioSource.Clip = clip;
        AudioSource.Play();
        logger.DebugFormat("Play: {0}", aUid);
    }
}
