using Tern.Playground;

namespace tern.Game.Test;

/// <summary>Switches and sounds of the two players. The captions follow the players, whoever switches them.</summary>
internal sealed class SSoundTest(Stage stage) : SceneComponent
{
    public EEffSoundId effSound1 { get; init; } = EEffSoundId.GameCardBeginDrag;
    public EEffSoundId effSound2 { get; init; } = EEffSoundId.ClearPlastic1;
    public EEffSoundId effSound3 { get; init; } = EEffSoundId.GameCardMatch;
    public EEffSoundId effSound4 { get; init; } = EEffSoundId.OpenBox;
    public EEffSoundId effSound5 { get; init; } = EEffSoundId.HomeDecorationHomeCompleted;

    protected override void OnStart()
    {
        stage.AddButton(static () => SBgmSound.Inst.Enabled ? "Music off" : "Music on", static () =>
        {
            SBgmSound.Inst.SetMute(SBgmSound.Inst.Enabled);
            if (SBgmSound.Inst.Enabled) SBgmSound.Inst.Play(EBgmSoundId.Main);
        });
        stage.AddButton(static () => SEffSound.Inst.Enabled ? "Effects off" : "Effects on", static () => SEffSound.Inst.SetMute(SEffSound.Inst.Enabled));
        foreach (var (sound, at) in new[] { effSound1, effSound2, effSound3, effSound4, effSound5 }.Select(static (sound, at) => (sound, at)))
            stage.AddButton(() => $"Effect {at + 1}", () => SEffSound.Inst.Play(sound));
    }

    protected override void OnDestroy() => SBgmSound.Inst.Stop();
}
