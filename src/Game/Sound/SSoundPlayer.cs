namespace tern.Game;

/// <summary>
/// What the two players share: clips by the ids of an enumeration, which are named like the files, a volume in
/// percent, and the mute switch, which is the component's own <see cref="SceneComponent.Enabled"/>. Both are kept in
/// the player's sound settings and follow them.
/// </summary>
public abstract class SSoundPlayer<T, TId>(string folder) : SSceneSingleton<T>
    where T : SSoundPlayer<T, TId>, new()
    where TId : struct, Enum
{
    public SSerializableDictionary<TId, SoundClip> AudioClips = [];
    public int Volume = 100;
    public bool Loop;
    public bool AutoPlay;

    public SoundSource AudioSource { get; private set; } = null!;

    /// <summary>The player's wish for this kind of sound.</summary>
    protected abstract (int Volume, bool Mute) Setting { get; set; }

    protected bool CanPlay => Object.Active && Enabled;

    public void Stop() => AudioSource.Stop();

    public void SetVolume(int aVolume)
    {
        Volume = aVolume;
        AudioSource.Volume = aVolume / 100f;
        Setting = (aVolume, Setting.Mute);
    }

    /// <summary>Muting stops what sounds; unmuting starts nothing.</summary>
    public void SetMute(bool aMute)
    {
        if (aMute) Stop();
        Enabled = AudioSource.Enabled = !aMute;
        Setting = (Setting.Volume, aMute);
    }

    protected override void onAwake()
    {
        AudioSource = Object.Add<SoundSource>();
        AudioSource.Loop = Loop;
        AudioSource.PlayOnAwake = AutoPlay;
        foreach (var id in Enum.GetValues<TId>())
            if (Sounds.Current.Find($"{folder}/{id}") is { } clip) AudioClips.TryAdd(id, clip);
        if (AudioClips.Count == 0) logger.Error($"The sound files of \"{folder}\" are missing: the game plays without them.");
        Follow();
        SSoundSetting.Inst.PropertyChanged += (_, _) => Follow();
    }

    private void Follow()
    {
        if (IsDestroyed) return;
        var (volume, mute) = Setting;
        if (volume != Volume) SetVolume(volume);
        if (mute == Enabled) SetMute(mute);
    }
}
