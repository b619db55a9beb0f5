namespace tern.Game;

/// <summary>Carries a complete front row away. Its clip says when the match is heard and when the row has gone.</summary>
public sealed class SBoxElevatorCtl : PartSprite
{
    private readonly SBoxView box;
    private Action? finish;

    internal SBoxElevatorCtl(SBoxView box, ClipFile clips) : base(clips, "elevator_matching")
    {
        this.box = box;
        Animator = new ClipPlayer(clips, this) { Target = this };
        Role = BoardRole.Glow + box.Lane;
        Clip = box.Clip;
        // The anchors are the goods themselves.
        foreach (var part in Parts)
            if (part.Name.StartsWith('p')) part.Picture = null;
    }

    public ClipPlayer Animator { get; }

    public override IClipPart? FindPart(string name) =>
        name.StartsWith('p') ? box.Card(EBoxSoltSite.Front, name[^1] - '0') : base.FindPart(name);

    public Task Play(string aName) => Animator.Play(aName);

    public void PlaySound() => MatchLadder.Current.Ring();

    public void FinishMatching() => finish?.Invoke();

    internal Task Match(Action aFinishMatching)
    {
        finish = aFinishMatching;
        return Play("elevator_matching");
    }
}
