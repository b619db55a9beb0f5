namespace tern.Game;

/// <summary>The sound of a match. Quick ones in a row climb a scale; a pause begins it anew.</summary>
internal sealed class MatchLadder
{
    private const double RunSeconds = 4;
    private const int Steps = 12;
    private static readonly SPerHost<MatchLadder> Hosts = new(static _ => new MatchLadder());
    private double last = double.NegativeInfinity;

    public static MatchLadder Current => Hosts.Current;

    /// <summary>How many matches have followed the first one of this run.</summary>
    public int Step { get; private set; }

    public void Ring()
    {
        var now = SHost.Current.Loop.Time;
        Step = now - last <= RunSeconds ? Math.Min(Step + 1, Steps) : 0;
        last = now;
        SEffSound.Inst.Play(EEffSoundId.GameCardMatch);
        if (Step > 0) SEffSound.Inst.Play(EEffSoundId.ClearPlastic1 + Step - 1);
    }
}
