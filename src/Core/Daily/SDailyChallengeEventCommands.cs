/*
 * Ties daily challenge commands to their effects on the calendar singleton, and start, win and
 * chest claims also to a check of the same date or index. Those three effects use the day or chest
 * they look up without a null test, so the check must have passed first.
 */
namespace tern.Game;

/// <summary>The calendar of challenges.</summary>
public static class SDailyChallengeEventCommands
{
    public static readonly SCommandRow<PbDailyChallengeOpenRequest> Open = new(SCommand.CMD_DAILYCHALLENGE_EVENT_OPEN,
        static (_, request) => Event.OnOpened(request.Year, request.Month, request.LevelVersion))
    { HasHappened = true };

    public static readonly SCommandRow<PbDailyChallengeLevelStartRequest> Start = new(SCommand.CMD_DAILYCHALLENGE_EVENT_START,
        static (_, request) => Event.FindDay(request.Year, request.Month, request.Day)!.OnStarted(),
        static (_, request) => Event.CheckStart(request.Year, request.Month, request.Day))
    { HasHappened = true };

    public static readonly SCommandRow<PbDailyChallengeLevelLossRequest> Loss = new(SCommand.CMD_DAILYCHALLENGE_EVENT_LOSS) { HasHappened = true };

    public static readonly SCommandRow<PbDailyChallengeLevelWinRequest> Win = new(SCommand.CMD_DAILYCHALLENGE_EVENT_WIN,
        static (_, request) =>
        {
            // The month's Score counts completed days, so a first win here can open a chest;
            // repeating it adds nothing.
            Event.FindDay(request.Year, request.Month, request.Day)!.Completed = true;
            SLevelLedger.PayPack(EPlayLevelType.Challenge, 0, request.RewardSalt);
        },
        static (_, request) => Event.CheckWin(request.Year, request.Month, request.Day))
    { HasHappened = true };

    /// <summary>
    /// Receive with a salt marks the chest taken and pays it; the overload without one only sends
    /// this command.
    /// </summary>
    public static readonly SCommandRow<PbDailyChallengeReceiveNodeRequest> ReceiveNode = new(SCommand.CMD_DAILYCHALLENGE_EVENT_RECEIVE_NODE,
        static (_, request) => Event.FindNode(request.Year, request.Month, request.NodeIndex)!.Receive(request.RewardSalt),
        static (_, request) => Event.CheckReceive(request.Year, request.Month, request.NodeIndex));

    /// <summary>
    /// Looked up at each use, so the static rows keep no instance.
    /// </summary>
    private static SDailyChallengeEvent Event => SDailyChallengeEvent.Inst;
}
