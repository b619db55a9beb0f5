using Microsoft.Xna.Framework.Audio;

namespace Tern.Engine;

/// <summary>
/// The sounds of one host, by key. They are heard only after <see cref="Open"/>, which the window calls: tests and
/// machines without a sound device play the same game in silence.
/// </summary>
public sealed class Sounds
{
    /// <summary>Seconds between two tries to move to another device.</summary>
    private const int LongestRest = 30;

    private static readonly ILog logger = LogManager.GetLogger(typeof(Sounds));
    private static readonly SPerHost<Sounds> Hosts = new(static host => new Sounds(host));
    private readonly Dictionary<string, SoundClip?> clips = [];
    private readonly List<SoundSource> streaming = [];
    private readonly SHost host;
    private Task<bool>? opening;
    private bool isLost;

    private Sounds(SHost host) => this.host = host;

    public static Sounds Current => Hosts.Current;

    /// <summary>There is a device to play on. Waits for it when it is still being opened.</summary>
    public bool IsAudible => opening?.GetAwaiter().GetResult() ?? false;

    /// <summary>Takes the sound device, beside the start of the game. Without one the game stays silent.</summary>
    public void Open()
    {
        if (opening != null) return;
        opening = Task.Run(TakeDevice);
        FollowSystem().Forget();
        host.Loop.Updating += Pump;
        SApplication.Current.FocusChanged += focus => streaming.ForEach(source => source.Pause(!focus));
        SApplication.Current.Quitting += () =>
        {
            foreach (var source in streaming.ToArray()) source.Stop();
            opening = Task.FromResult(false);
        };
    }

    /// <summary>The clip of a key like "effects/OverClick" or "music/Main"; none where there is no such file.</summary>
    public SoundClip? Find(string key)
    {
        if (clips.TryGetValue(key, out var clip)) return clip;
        foreach (var type in (string[])[".wav", ".ogg"])
        {
            var path = Path.Combine(host.Folders.Packaged, "sound", key + type);
            if (File.Exists(path)) return clips[key] = new SoundClip(key, path);
        }
        return clips[key] = null;
    }

    /// <summary>Reads effects ahead, so that the first play of each comes without delay.</summary>
    public Task Preload(IEnumerable<SoundClip> sounds)
    {
        if (!IsAudible) return Task.CompletedTask;
        var all = sounds.ToArray();
        return Task.Run(() => Array.ForEach(all, static clip => clip.Preload()));
    }

    internal void Add(SoundSource source) => streaming.Add(source);

    internal void Remove(SoundSource source) => streaming.Remove(source);

    private static bool TakeDevice()
    {
        try
        {
            SoundEffect.Initialize();
            if (!SoundLimiter.TurnOn()) logger.Debug("Sounds that come together may be cut off.");
            return true;
        }
        catch (Exception e) when (e is NoAudioHardwareException or DllNotFoundException or TypeInitializationException)
        {
            logger.Warn($"There is no sound: {e.Message}");
            return false;
        }
    }

    private async Task FollowSystem()
    {
        if (!await opening! || !SoundDevice.Watch()) return;
        var rest = 1;
        while (true)
        {
            await host.Loop.WaitUntil(static () => SoundDevice.HasToMove);
            await Task.Run(SoundDevice.Move);
            isLost = !SoundDevice.IsConnected;
            // Each try interrupts what still sounds. Where none helps, they become rare.
            rest = SoundDevice.HasToMove ? Math.Min(2 * rest, LongestRest) : 1;
            await host.Loop.Delay(rest);
        }
    }

    private void Pump()
    {
        // Music that begins behind another window waits, too. Without a device it would rush through its file.
        if (!SApplication.Current.HasFocus || isLost) return;
        for (var i = streaming.Count - 1; i >= 0; i--) streaming[i].Pump();
    }
}
