namespace Tern.Engine.Ui;

/// <summary>A named motion of a component: the clip of that name.</summary>
public sealed class UiTransition
{
    private readonly UiComponent owner;

    internal UiTransition(UiComponent owner, string name)
    {
        this.owner = owner;
        Name = name;
    }

    public string Name { get; }

    public bool IsPlaying => Player is { IsPlaying: true } player && player.State == Name;

    private ClipPlayer? Player => owner.ClipSet is { } clips && clips.File.Find(Name) is { } clip ? clips[clip.Animator] : null;

    /// <summary>Ends when the clip has played, at once without one.</summary>
    public Task Play() => Player?.Play(Name) ?? Task.CompletedTask;

    public void Play(Action done) => PlayThen(done).Forget();

    /// <summary>Jumps to the end of the clip.</summary>
    public void Stop()
    {
        if (IsPlaying) Player!.Skip();
    }

    private async Task PlayThen(Action done)
    {
        await Play();
        if (!owner.IsDestroyed) done();
    }
}
