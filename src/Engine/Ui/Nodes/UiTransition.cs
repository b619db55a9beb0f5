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

    public bool IsPlaying => Found is var (player, clip) && player.IsPlaying && player.State == clip.Name;

    /// <summary>
    /// Clips may call a motion by its member in code, as they do with parts. A component without clips of its own plays those
    /// that are kept for it where it is used: their animator is called like the part.
    /// </summary>
    private (ClipPlayer Player, Clip Clip)? Found
    {
        get
        {
            if (owner.ClipSet is { } own) return (own.File.Find(Name) ?? own.File.Find("m_" + Name)) is { } clip ? (own[clip.Animator], clip) : null;
            var above = owner.Parent;
            while (above is { ClipSet: null }) above = above.Parent;
            if (above?.ClipSet is not { } set) return null;
            foreach (var kept in set.File.Clips)
                if (kept.Animator != null && IsCalled(kept.Animator, owner.Name) && IsCalled(kept.Name, Name)) return (set[kept.Animator], kept);
            return null;
        }
    }

    /// <summary>Ends when the clip has played, at once without one.</summary>
    public Task Play() => Found is var (player, clip) ? player.Play(clip.Name) : Task.CompletedTask;

    public void Play(Action done) => PlayThen(done).Forget();

    /// <summary>Jumps to the end of the clip.</summary>
    public void Stop()
    {
        if (IsPlaying) Found!.Value.Player.Skip();
    }

    /// <summary>Shows how it all looks before the clip: for a part that is used again.</summary>
    public void Rewind()
    {
        if (Found is not var (player, clip)) return;
        player.Play(clip.Name).Forget();
        player.Stop();
    }

    private static bool IsCalled(string name, string wanted) =>
        name == wanted || (name.StartsWith("m_", StringComparison.Ordinal) && name.AsSpan(2).SequenceEqual(wanted));

    private async Task PlayThen(Action done)
    {
        await Play();
        if (!owner.IsDestroyed) done();
    }
}
