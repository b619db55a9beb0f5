using Microsoft.Xna.Framework.Audio;

namespace Tern.Engine;

/// <summary>
/// Sounds of a scene object: one clip that is played and stopped, and effects that overlap each other. It plays while
/// it is enabled; switched off it is silent at once.
/// </summary>
public sealed class SoundSource : SceneComponent
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SoundSource));
    private readonly List<SoundEffectInstance> voices = [];
    private MusicStream? stream;
    private bool awake;
    private int stops;

    public SoundClip? Clip { get; set; }

    /// <summary>From 0 to 1, also for what sounds already.</summary>
    public float Volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (stream != null) stream.Volume = field;
            foreach (var voice in voices) voice.Volume = field;
        }
    } = 1;

    public bool Loop { get; set; }

    public bool PlayOnAwake { get; set; }

    /// <summary>
    /// The clip has been started and is not over. Where nothing can be heard a looping clip still plays until it is
    /// stopped, and any other is over at once.
    /// </summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Anything of this source is heard at the moment.</summary>
    public bool IsSounding => stream is { IsHeard: true } || voices.Exists(static voice => voice.State == SoundState.Playing);

    /// <summary>Starts the clip from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (!awake || Clip == null) return;
        IsPlaying = Loop;
        if (!Sounds.Current.IsAudible) return;
        if (!Clip.IsMusic)
        {
            if (Clip.Start(Volume, Loop) is { } voice) voices.Add(voice);
            return;
        }
        stream = new MusicStream(Clip.Path, Loop) { Volume = Volume };
        IsPlaying = true;
        Sounds.Current.Add(this);
    }

    /// <summary>Plays an effect over all that sounds already.</summary>
    public void PlayOnce(SoundClip clip)
    {
        if (!awake || !Sounds.Current.IsAudible) return;
        if (!clip.IsRead)
        {
            PlayWhenRead(clip).Forget();
            return;
        }
        voices.RemoveAll(static voice => voice.State == SoundState.Stopped);
        if (clip.Start(Volume, false) is { } voice) voices.Add(voice);
    }

    public void Stop()
    {
        stops++;
        IsPlaying = false;
        foreach (var voice in voices) voice.Stop();
        voices.Clear();
        if (stream == null) return;
        Sounds.Current.Remove(this);
        stream.Dispose();
        stream = null;
    }

    internal void Pause(bool paused) => stream?.Pause(paused);

    internal void Pump()
    {
        try
        {
            if (stream!.Update()) return;
        }
        catch (Exception e) when (e is IOException or ArgumentException or InvalidDataException or InstancePlayLimitException)
        {
            logger.Error($"The music \"{Clip?.Key}\" cannot be played.", e);
        }
        Stop();
    }

    protected override void OnEnable()
    {
        awake = true;
        if (PlayOnAwake) Play();
    }

    protected override void OnDisable()
    {
        Stop();
        awake = false;
    }

    private async Task PlayWhenRead(SoundClip clip)
    {
        var asked = stops;
        await Task.Run(clip.Read);
        if (stops == asked) PlayOnce(clip);
    }
}
