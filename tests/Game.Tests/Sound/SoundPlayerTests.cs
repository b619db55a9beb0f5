using Quill.Common;
using Tern.Tests;

namespace tern.Game.Tests;

public sealed class SoundPlayerTests : IDisposable
{
    private readonly TestHost test = new(packaged: PackedContent.Folder);

    public void Dispose() => test.Dispose();

    [Fact]
    public void EverySoundFileBelongsToAnId()
    {
        Assert.Equal(Enum.GetValues<EBgmSoundId>(), SBgmSound.Inst.AudioClips.Keys.Order());
        Assert.Equal(Directory.GetFiles(Path.Combine(PackedContent.Folder, "sound", "effects")).Length, SEffSound.Inst.AudioClips.Count);
    }

    [Fact]
    public void WhatWasAskedForWhileMutedIsHeardWhenPlayedAgain()
    {
        var music = SBgmSound.Inst;
        music.Play(EBgmSoundId.Hard);
        music.SetMute(true);
        music.Play(EBgmSoundId.Main);
        Assert.False(music.AudioSource.IsPlaying);
        music.SetMute(false);
        Assert.False(music.AudioSource.IsPlaying);
        music.Play();
        Assert.True(music.AudioSource.IsPlaying);
        Assert.Equal("music/Main", music.AudioSource.Clip?.Key);
    }

    [Fact]
    public void AnotherTrackTakesThePlaceOfTheOneThatPlays()
    {
        var music = SBgmSound.Inst;
        music.Play(EBgmSoundId.Level);
        music.Play(EBgmSoundId.Hard);
        Assert.Equal((EBgmSoundId.Hard, "music/Hard"), (music.SoundId, music.AudioSource.Clip?.Key));
    }

    [Fact]
    public void SettingsAndPlayersFollowEachOther()
    {
        // Loaded before anything sounds.
        (SSoundSetting.Inst.BgmVolume, SSoundSetting.Inst.BgmMute) = (35, true);
        var music = SBgmSound.Inst;
        Assert.Equal((35, 0.35f, false), (music.Volume, music.AudioSource.Volume, music.Enabled));

        SSoundSetting.Inst.BgmMute = false;
        Assert.True(music.Enabled);
        SEffSound.Inst.SetVolume(20);
        SEffSound.Inst.SetMute(true);
        Assert.Equal((20, true, 35, false), (SSoundSetting.Inst.SoundVolume, SSoundSetting.Inst.SoundMute, SSoundSetting.Inst.BgmVolume, SSoundSetting.Inst.BgmMute));
    }
}
