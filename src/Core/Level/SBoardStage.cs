namespace tern.Game;

/// <summary>Who shows the running level of this game and takes its outcomes; nobody until a screen registers.</summary>
public sealed class SBoardStage
{
    private static readonly SPerHost<SBoardStage> Hosts = new(static _ => new SBoardStage());

    public static SBoardStage Current => Hosts.Current;

    public IBoardStage Stage { get; set; } = SNoStage.Inst;

    public ILevelFlow Flow { get; set; } = SNoStage.Inst;
}
