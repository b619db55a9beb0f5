namespace Tern.Engine;

/// <summary>
/// All animators of one screen. Beside the clips that code plays, it starts the clip named like a part each time that
/// part is shown.
/// </summary>
public sealed class ClipSet : IDisposable
{
    private readonly List<ClipPlayer> players = [];
    private readonly List<OwnClip> ownClips = [];

    public ClipSet(ClipFile file, IClipStage stage)
    {
        File = file;
        Stage = stage;
        foreach (var clip in file.Clips)
            if (file.Parts.ContainsKey(clip.Name)) ownClips.Add(new OwnClip(clip, new ClipPlayer(file, stage, clip.Animator)));
        foreach (var own in ownClips) own.Player.Raised += Raise;
        if (ownClips.Count > 0) Motion.Current.Add(this);
    }

    /// <summary>An operation that a clip calls at its time, with its argument.</summary>
    public event Action<string, object?>? Raised;

    public ClipFile File { get; }

    public IClipStage Stage { get; }

    public bool IsDisposed { get; private set; }

    /// <summary>The animator of that name; clips that name none share one.</summary>
    public ClipPlayer this[string? animator]
    {
        get
        {
            foreach (var player in players)
                if (player.Animator == animator) return player;
            var made = new ClipPlayer(File, Stage, animator);
            made.Raised += Raise;
            if (IsDisposed) made.Dispose();
            players.Add(made);
            return made;
        }
    }

    /// <summary>Plays a clip on the animator that it belongs to; the task ends with it.</summary>
    public Task Play(string name) => this[File.Find(name)?.Animator].Play(name);

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        foreach (var player in players) player.Dispose();
        foreach (var own in ownClips) own.Player.Dispose();
    }

    /// <summary>One frame; false when there is nothing left to watch.</summary>
    internal bool Update()
    {
        if (Stage.IsDestroyed) Dispose();
        if (IsDisposed) return false;
        foreach (var own in ownClips)
        {
            var isShown = (own.Part ??= Stage.FindPart(own.Clip.Name))?.IsShown == true;
            if (isShown == own.WasShown) continue;
            own.WasShown = isShown;
            if (isShown && !IsPlaying(own.Clip.Name)) own.Player.Play(own.Clip.Name);
            else if (!isShown && own.Clip.LoopFrom != null) own.Player.Skip();
        }
        return true;
    }

    private bool IsPlaying(string clip)
    {
        foreach (var player in players)
            if (player.IsPlaying && player.State == clip) return true;
        return false;
    }

    private void Raise(string operation, object? argument) => Raised?.Invoke(operation, argument);

    private sealed class OwnClip(Clip clip, ClipPlayer player)
    {
        public Clip Clip { get; } = clip;

        public ClipPlayer Player { get; } = player;

        public IClipPart? Part { get; set; }

        public bool WasShown { get; set; }
    }
}
