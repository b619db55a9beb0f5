namespace tern.Game;

/// <summary>The doors that close before the board while its goods change places.</summary>
public sealed class SSlidingDoorView : PartSprite
{
    private readonly ClipPlayer animator;

    internal SSlidingDoorView(ClipFile clips) : base(clips)
    {
        Role = BoardRole.Door;
        animator = new ClipPlayer(clips, this) { Target = this };
    }

    /// <summary>The doors come together.</summary>
    public Task PlayOpenEffect()
    {
        Object.ActiveSelf = true;
        return animator.Play("AnimationSlidingDoorOpen");
    }

    /// <summary>They give the board free again.</summary>
    public async Task PlayCloseEffect()
    {
        try
        {
            await animator.Play("AnimationSlidingDoorClose");
        }
        finally
        {
            Object.ActiveSelf = false;
        }
    }

    public void PlayInSound() => SEffSound.Inst.Play(EEffSoundId.GameCardShuffleInOrOut);

    public void PlayResetSound() => SEffSound.Inst.Play(EEffSoundId.GameCardShuffleWork);

    public void PlayOutSound() => SEffSound.Inst.Play(EEffSoundId.GameCardShuffleInOrOut);
}
