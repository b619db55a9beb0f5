namespace tern.Game;

/// <summary>How loud the player wants the game. It lies in the player's save; what plays sounds watches it.</summary>
public sealed class SSoundSetting : SSingletonModel<SSoundSetting>, IPlayerFeature
{
    private static readonly SSettingFields<SSoundSetting> fields = new(PbSave.Descriptor);

    /// <summary>0 to 100, as the music's.</summary>
    public int SoundVolume { get; set => Set(ref field, Math.Clamp(value, 0, 100)); } = 100;
    public int BgmVolume { get; set => Set(ref field, Math.Clamp(value, 0, 100)); } = 100;
    public bool SoundMute { get; set => Set(ref field, value); }
    public bool BgmMute { get; set => Set(ref field, value); }

    void IPlayerFeature.Save(PbSave aSave) => fields.Write(this, aSave);

    void IPlayerFeature.Load(PbSave aSave) => fields.Copy(aSave, this);

    // The device stays as loud when another account comes.
    void IPlayerFeature.Reset()
    {
    }
}
