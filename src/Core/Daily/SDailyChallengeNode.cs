namespace tern.Game;

/// <summary>A chest of the month, opened by won days.</summary>
/// <param name="aMonth">Its month.</param>
/// <param name="aIndex">Counted from 0.</param>
public sealed class SDailyChallengeNode(SDailyChallengeMonth aMonth, int aIndex)
    : SGift(() => aMonth.Config?.Nodes.ElementAtOrDefault(aIndex)?.Rewards ?? [])
{
    private const int Never = 32;

    public int Index { get; } = aIndex;

    /// <summary>Days to win, whatever the configuration says.</summary>
    public int NeedScore => Index switch
    {
        0 => 1,
        1 => 3,
        2 => 10,
        3 => aMonth.DayCount,
        _ => Never,
    };

    public bool Completed => aMonth.Score >= NeedScore;

    public bool IsClaimable => Completed && !Received;

    /// <summary>False when it is not earned yet, or was taken.</summary>
    public bool Receive() => SCommandService.Inst.CmdDailyChallengeEventReceiveNode(
        aMonth.Year, aMonth.Month, Index, SRewardPackage.NewSalt);
}
