using Microsoft.Xna.Framework;
using Quill.Common;
using Tern.Driver;
using Tern.Tests;

namespace Tern.Engine.Tests;

public sealed class SoundTests
{
    [Fact]
    public void LoopedMusicGoesOnFromItsFirstSample()
    {
        using var once = new MusicReader(Music("Hard"), false);
        using var looped = new MusicReader(Music("Hard"), true);
        var whole = new short[80 * once.SampleRate * once.Channels];
        var length = once.Read(whole);
        Assert.InRange(length, whole.Length / 2, whole.Length - 1);

        var past = new short[length + 10_000];
        Assert.Equal(past.Length, looped.Read(past));
        Assert.Equal(whole[..10_000], past[length..]);
    }

    [Fact]
    public void MusicSoundsOnlyWhileItsSourceIsOn() => Listen(test =>
    {
        var source = new SceneObject("music").Add<SoundSource>();
        source.Clip = Sounds.Current.Find("music/Main");
        source.Loop = true;
        source.Play();
        test.Run(async () =>
        {
            while (!source.IsSounding) await STask.Delay(16);
        });
        Assert.True(source.IsPlaying);

        source.Enabled = false;
        Assert.False(source.IsPlaying);
        source.Play();
        Assert.False(source.IsPlaying || source.IsSounding);
    });

    [Fact]
    public void TooManyEffectsAtOnceLeaveRoomForTheNext() => Listen(test =>
    {
        var source = new SceneObject("effects").Add<SoundSource>();
        var clips = Directory.GetFiles(Path.Combine(PackedContent.Folder, "sound", "effects"))
            .Select(static file => Sounds.Current.Find("effects/" + Path.GetFileNameWithoutExtension(file))!).ToArray();
        test.Run(() => Sounds.Current.Preload(clips));
        for (var i = 0; i < 12; i++)
            foreach (var clip in clips) source.PlayOnce(clip);
        source.Stop();
        FrameworkDispatcher.Update();
        source.PlayOnce(clips[0]);
        Assert.True(source.IsSounding);
        Assert.Empty(test.Log.Errors);
    });

    [Fact]
    public void SoundsThatAddUpAreTurnedDownOnEveryDevice() => Listen(static _ => Assert.True(SoundLimiter.TurnOn()));

    [Fact]
    public void MusicPlaysOnAfterAChangeOfDevice() => Listen(test =>
    {
        var source = new SceneObject("music").Add<SoundSource>();
        source.Clip = Sounds.Current.Find("music/Main");
        source.Play();
        test.Run(async () =>
        {
            while (!source.IsSounding) await STask.Delay(16);
        });
        Assert.True(SoundDevice.Watch());
        SoundDevice.Move();
        Assert.False(SoundDevice.HasToMove);
        Assert.True(source.IsSounding);
    });

    [Fact]
    public void AnEffectThatIsStillBeingReadSoundsALittleLaterUnlessItsSourceStops() => Listen(test =>
    {
        var (source, stopped) = (new SceneObject("effects").Add<SoundSource>(), new SceneObject("stopped").Add<SoundSource>());
        var file = new DirectoryInfo(Path.Combine(PackedContent.Folder, "sound", "effects")).GetFiles().MaxBy(static file => file.Length)!;
        var clip = Sounds.Current.Find("effects/" + Path.GetFileNameWithoutExtension(file.Name))!;
        stopped.PlayOnce(clip);
        stopped.Stop();
        source.PlayOnce(clip);
        test.Run(async () =>
        {
            while (!source.IsSounding) await STask.Delay(16);
        });
        Assert.False(stopped.IsSounding);
    });

    /// <summary>With a device that nobody hears.</summary>
    private static void Listen(Action<TestHost> play)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, _ =>
        {
            Sounds.Current.Open();
            Assert.True(Sounds.Current.IsAudible);
            play(test);
        });
    }

    private static string Music(string name) => Path.Combine(PackedContent.Folder, "sound", "music", name + ".ogg");
}
