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

    public bool IsPlaying => Clip is { } clip && owner.ClipSet![clip.Animator] is { IsPlaying: true } player && player.State == clip.Name;

    /// <summary>Clips may call a motion by its member in code, as they do with parts.</summary>
    private Clip? Clip => owner.ClipSet?.File is { } file ? file.Find(Name) ?? file.Find("m_" + Name) : null;

    /// <summary>Ends when the clip has played, at once without one.</summary>
    public Task Play() => Clip is { } clip ? owner.ClipSet![clip.Animator].Play(clip.Name) : Task.CompletedTask;

    public void Play(Action done) => PlayThen(done).Forget();

    /// <summary>Jumps to the end of the clip.</summary>
    public void Stop()
    {
        if (IsPlaying) owner.ClipSet![Clip!.Animator].Skip();
    }

    private async Task PlayThen(Action done)
    {
        await Play();
        if (!owner.IsDestroyed) done();
    }
}
