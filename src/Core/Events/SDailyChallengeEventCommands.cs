/*
 * Declares the daily challenge commands as bare rows, each pairing a command id with its request
 * type and giving neither an effect nor a check.
 */
namespace tern.Game;

/// <summary>The calendar of challenges.</summary>
public static class SDailyChallengeEventCommands
{
    public static readonly SCommandRow<PbDailyChallengeOpenRequest> Open = new(SCommand.CMD_DAILYCHALLENGE_EVENT_OPEN) { Tells = true };

    public static readonly SCommandRow<PbDailyChallengeLevelStartRequest> Start = new(SCommand.CMD_DAILYCHALLENGE_EVENT_START);

    public static readonly SCommandRow<PbDailyChallengeLevelLossRequest> Loss = new(SCommand.CMD_DAILYCHALLENGE_EVENT_LOSS) { Tells = true };

    /// <summary>
    /// The row itself neither marks the day won nor pays for it.
    /// </summary>
    public static readonly SCommandRow<PbDailyChallengeLevelWinRequest> Win = new(SCommand.CMD_DAILYCHALLENGE_EVENT_WIN);

    public static readonly SCommandRow<PbDailyChallengeReceiveNodeRequest> ReceiveNode = new(SCommand.CMD_DAILYCHALLENGE_EVENT_RECEIVE_NODE);
}
