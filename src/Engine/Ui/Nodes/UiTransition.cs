namespace Tern.Engine.Ui;

/// <summary>A named motion of a component.</summary>
public sealed class UiTransition
{
    private readonly UiComponent owner;
    private ClipPlayer? player;

    internal UiTransition(UiComponent owner, string name)
    {
        this.owner = owner;
        Name = name;
    }

    /// <summary>The operations that the clip calls by name.</summary>
    public event Action<string, object?>? Raised;

    public string Name { get; }

    public bool IsPlaying => player is { IsPlaying: true };

    /// <summary>Ends when the clip has played, at once without one.</summary>
    public Task Play()
    {
        if (Player() is not { } clips) return Task.CompletedTask;
        return clips.Play(Name);
    }

    public void Play(Action done) => PlayThen(done).Forget();

    public void Skip() => player?.Skip();

    public void Stop()
    {
        player?.Dispose();
        player = null;
    }

    private async Task PlayThen(Action done)
    {
        await Play();
        if (!owner.IsDestroyed) done();
    }

    private ClipPlayer? Player()
    {
        if (player != null || owner.Motion is not { } motion) return player;
        player = new ClipPlayer(motion, owner);
        player.Raised += (name, argument) => Raised?.Invoke(name, argument);
        return player;
    }
}
