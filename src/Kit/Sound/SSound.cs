using Tern.Engine;

namespace Quill.Game;

/// <summary>Plays sounds by their names. Each has a source of its own; while that is busy, spare ones help out.</summary>
public sealed class SSound : SSceneSingleton<SSound>
{
    private const int MostSpare = 31;

    private readonly Dictionary<string, SoundClip> sounds = [];
    private readonly Dictionary<string, SoundSource> fixedPcms = [];
    private readonly Queue<SoundSource> dynamicPcms = [];
    private SoundSource defaultAudioSource = null!;

    public int volume { get; private set; } = 100;

    public SoundClip AddAudioClip(string aName, SoundClip aAudioClip)
    {
        sounds[aName] = aAudioClip;
        if (!fixedPcms.ContainsKey(aName)) fixedPcms.Add(aName, Object.Add<SoundSource>());
        return aAudioClip;
    }

    public void Play(string aName)
    {
        if (aName.Length == 0 || !Object.Active || !Enabled) return;
        if (!sounds.TryGetValue(aName, out var clip))
        {
            if (Sounds.Current.Find("Audios/" + aName) is not { } found) return;
            clip = AddAudioClip(aName, found);
        }
        if (FreeSource(aName) is not { } source) return;
        source.Clip = clip;
        source.Play();
    }

    public void Play(SoundClip aAudioClip) => defaultAudioSource.PlayOnce(aAudioClip);

    public void SetVolume(int aVolume)
    {
        volume = aVolume;
        Object.ActiveSelf = volume > 0;
    }

    public void SetMute(bool a_mute) => SetVolume(a_mute ? 0 : 100);

    protected override void onAwake() => defaultAudioSource = Object.Add<SoundSource>();

    private SoundSource? FreeSource(string name)
    {
        if (fixedPcms[name] is { IsSounding: false } own) return own;
        for (var i = dynamicPcms.Count; i > 0; i--)
        {
            var source = dynamicPcms.Dequeue();
            if (source.IsDestroyed) continue;
            dynamicPcms.Enqueue(source);
            if (!source.IsSounding) return source;
        }
        if (dynamicPcms.Count >= MostSpare) return null;
        var spare = Object.Add<SoundSource>();
        dynamicPcms.Enqueue(spare);
        return spare;
    }
}

/// <summary>Plays one piece of music, always from its beginning.</summary>
public sealed class SSoundBgm : SSceneSingleton<SSoundBgm>
{
    private SoundSource bgm = null!;

    public SoundClip? Clip { get => bgm.Clip; set => bgm.Clip = value; }

    public int Volume { get; private set; } = 100;

    public bool Loop { get => bgm.Loop; set => bgm.Loop = value; }

    public bool AutoPlay { get => bgm.PlayOnAwake; set => bgm.PlayOnAwake = value; }

    public void Play()
    {
        if (Object.Active && Enabled && Clip != null) bgm.Play();
    }

    public void Stop() => bgm.Stop();

    public void SetVolume(int aVolume)
    {
        Volume = aVolume;
        Object.ActiveSelf = Volume > 0;
    }

    public void SetMute(bool a_mute) => SetVolume(a_mute ? 0 : 100);

    protected override void onAwake() => Object.Add(bgm = new SoundSource { Loop = true });
}

/// <summary>Runs its callbacks whenever its interval has passed.</summary>
public sealed class STimer(float interval) : STimerEx(interval);
