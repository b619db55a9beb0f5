namespace tern.Game;

// The calendar of challenges.
public sealed partial class SCommandService
{
    public bool CmdDailyChallengeEventOpen(int aYear, int aMonth, int aDay, int aLevelVersion) =>
        Do(SDailyChallengeEventCommands.Open, new() { Year = aYear, Month = aMonth, Day = aDay, LevelVersion = aLevelVersion });

    public bool CmdDailyChallengeEventStart(int aYear, int aMonth, int aDay, PbLevelCode aLevelCode, bool adModel) =>
        Do(SDailyChallengeEventCommands.Start, new() { Year = aYear, Month = aMonth, Day = aDay, LevelCode = aLevelCode, AdModel = adModel });

    public bool CmdDailyChallengeEventLoss(int aYear, int aMonth, int aDay, PbLevelCode aLevelCode, PbLevelLog aLevelLog) =>
        Do(SDailyChallengeEventCommands.Loss, new() { Year = aYear, Month = aMonth, Day = aDay, LevelCode = aLevelCode, LevelLog = aLevelLog });

    public bool CmdDailyChallengeEventWin(int aYear, int aMonth, int aDay, PbLevelCode aLevelCode, PbLevelLog aLevelLog, uint aSalt) =>
        Do(SDailyChallengeEventCommands.Win,
            new() { Year = aYear, Month = aMonth, Day = aDay, LevelCode = aLevelCode, LevelLog = aLevelLog, RewardSalt = ToSigned(aSalt) });

    public bool CmdDailyChallengeEventReceiveNode(int aYear, int aMonth, int aNodeIndex, uint aSalt) =>
        Do(SDailyChallengeEventCommands.ReceiveNode, new() { Year = aYear, Month = aMonth, NodeIndex = aNodeIndex, RewardSalt = ToSigned(aSalt) });
}
