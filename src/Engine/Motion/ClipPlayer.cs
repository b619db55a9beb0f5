namespace Tern.Engine;

/// <summary>
/// One animator: plays the clips of a file on a stage, one at a time. A clip always ends and always raises its events,
/// also when parts are missing or clips are switched off: rules may wait for it. Only a destroyed stage, or a disposed
/// player, falls silent.
/// </summary>
public sealed class ClipPlayer : IAnimator, IDisposable
{
    private const int DeepestJump = 8;
    private static readonly ILog Logger = LogManager.GetLogger(typeof(ClipPlayer));

    private readonly Motion motion = Motion.Current;
    private readonly List<(IClipPart? Part, ClipKey Start)> parts = [];
    private Clip clip = Nothing("");
    private TaskCompletionSource firstRound = new();
    private double begin;
    private int rounds;
    private int nextCue;
    private bool isDriven;

    // Counts the clips begun: an event may start another one, and the work on the old one stops there.
    private int run;
    private int jumps;

    public ClipPlayer(ClipFile file, IClipStage stage, string? animator = null)
    {
        File = file;
        Stage = stage;
        Animator = animator;
    }

    /// <summary>An operation that a clip calls at its time, with its argument.</summary>
    public event Action<string, object?>? Raised;

    public ClipFile File { get; }

    public IClipStage Stage { get; }

    public string? Animator { get; }

    /// <summary>The piece whose public operations the clips call by name, beside <see cref="Raised"/>.</summary>
    public object? Target { get; set; }

    /// <summary>The clip played last, also after its end; empty before the first.</summary>
    public string State { get; private set; } = "";

    /// <summary>How many times the clip has run: 0.5 is its middle, 1 its end; loops count on.</summary>
    public float NormalizedTime { get; private set; }

    public bool IsPlaying { get; private set; }

    public bool IsDisposed { get; private set; }

    public bool IsDestroyed => IsDisposed || Stage.IsDestroyed;

    /// <summary>
    /// Plays a clip from its beginning, or from a share of it. The task ends with the clip, that of a loop with its
    /// first round, and both when another clip takes over.
    /// </summary>
    public Task Play(string name, float from = 0)
    {
        if (IsDisposed) return Task.CompletedTask;
        var next = File.Find(name, Animator);
        if (next == null) Logger.WarnFormat("There is no clip {0}.", name);
        next ??= Nothing(name);
        if (jumps > 0)
        {
            // Asked for by an event of a clip that is making room for another: it takes its turn at once.
            if (jumps < DeepestJump) JumpOver(next);
            else Logger.ErrorFormat("The clip {0} starts itself again without end.", name);
            return Task.CompletedTask;
        }
        var before = firstRound;
        if (IsPlaying) GiveWay(next);
        if (IsDisposed) return Task.CompletedTask;
        Start(next, from);
        var task = firstRound.Task;
        before.TrySetResult();
        return task;
    }

    void IAnimator.Play(string name) => Play(name);

    /// <summary>Shows the last values, raises the events that are left, and goes on as after the end.</summary>
    public void Skip()
    {
        if (IsPlaying) Finish();
    }

    /// <summary>Stands still where the clip is now; what it had still to call is not called.</summary>
    public void Stop()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        run++;
        firstRound.TrySetResult();
    }

    /// <summary>A tap of the player, wherever: ends the clip where it may be skipped, but not one that this tap has begun.</summary>
    internal void TrySkip()
    {
        if (IsPlaying && clip.CanSkip && motion.Time > begin) Finish();
    }

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        IsPlaying = false;
        run++;
        firstRound.TrySetResult();
    }

    /// <summary>One frame; false when there is nothing left to do.</summary>
    internal bool Update()
    {
        if (IsPlaying && Stage.IsDestroyed) Dispose();
        if (IsPlaying) Advance();
        return isDriven = IsPlaying;
    }

    private static Clip Nothing(string name) => new() { Name = name, Length = 0, Tracks = [], Cues = [] };

    private void Start(Clip next, float from)
    {
        run++;
        clip = next;
        State = next.Name;
        NormalizedTime = from;
        IsPlaying = true;
        rounds = 0;
        begin = motion.Time - from * next.Length;
        nextCue = FirstCue(from * next.Length);
        firstRound = new TaskCompletionSource();
        parts.Clear();
        foreach (var track in next.Tracks) parts.Add(Find(track));
        Show(from * next.Length);
        if (isDriven) return;
        isDriven = true;
        motion.Add(this);
    }

    private void Advance()
    {
        // The tolerance lets a clip and a wait of the same length end in the same frame.
        var time = motion.Time - begin + 1e-6;
        while (time >= clip.Length || !motion.ClipsEnabled)
        {
            if (clip.LoopFrom is not { } from || !motion.ClipsEnabled)
            {
                Finish();
                return;
            }
            var current = run;
            if (!Raise(clip.Length)) return;
            firstRound.TrySetResult();
            if (current != run) return;
            rounds++;
            begin += clip.Length - from;
            time -= clip.Length - from;
            nextCue = FirstCue(from);
        }
        NormalizedTime = rounds + (float)(time / clip.Length);
        Show(time);
        Raise(time);
    }

    private void Finish()
    {
        var current = run;
        Show(clip.Length);
        if (!Raise(double.PositiveInfinity)) return;
        IsPlaying = false;
        NormalizedTime = Math.Max(1, rounds);
        firstRound.TrySetResult();
        // Who waited for the end may have gone on with another clip.
        if (current == run && clip.Then is { } then) Play(then);
    }

    /// <summary>
    /// Another clip takes over: what is left to call is called, and what the other one leaves alone comes to rest.
    /// </summary>
    private void GiveWay(Clip next)
    {
        jumps++;
        for (var i = 0; i < parts.Count; i++)
        {
            var track = clip.Tracks[i];
            if (parts[i].Part is { } part && !next.Tracks.Any(other => other.Part == track.Part && other.Prop == track.Prop))
                track.Show(part, clip.Length, parts[i].Start);
        }
        Raise(double.PositiveInfinity);
        jumps--;
        IsPlaying = false;
    }

    private void JumpOver(Clip skipped)
    {
        jumps++;
        foreach (var track in skipped.Tracks)
            if (Find(track) is ({ } part, var start)) track.Show(part, skipped.Length, start);
        foreach (var cue in skipped.Cues) Call(cue);
        jumps--;
    }

    private (IClipPart? Part, ClipKey Start) Find(ClipTrack track)
    {
        var part = Stage.FindPart(track.Part);
        return (part, part != null && track.StartsFromPart ? track.Capture(part) : default);
    }

    private int FirstCue(double time)
    {
        var index = 0;
        while (index < clip.Cues.Count && clip.Cues[index].Time < time) index++;
        return index;
    }

    private void Show(double time)
    {
        for (var i = 0; i < parts.Count; i++)
            if (parts[i].Part is { } part) clip.Tracks[i].Show(part, time, parts[i].Start);
    }

    /// <summary>Calls what is due by then; false when that put an end to this run.</summary>
    private bool Raise(double until)
    {
        var current = run;
        while (nextCue < clip.Cues.Count && clip.Cues[nextCue].Time <= until)
        {
            Call(clip.Cues[nextCue++]);
            if (current != run) return false;
        }
        return true;
    }

    private void Call(ClipCue cue)
    {
        if (IsDestroyed) return;
        try
        {
            if (cue.IsSound)
            {
                motion.PlaySound?.Invoke(cue.Name);
                return;
            }
            Raised?.Invoke(cue.Name, cue.Argument);
            if (Target != null) ClipOperations.Call(Target, cue.Name, cue.Argument);
        }
        catch (Exception e)
        {
            // A clip goes on: others wait for its end.
            Logger.Error($"The operation {cue.Name} of the clip {State} failed.", e);
        }
    }
}
