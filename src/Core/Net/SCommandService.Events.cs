/*
 * Turns what happens in the game's events into requests for the server, pairing a command row with
 * a freshly filled message. Three helpers of the class carry them. Claims and level results go
 * through Queue, whose bool answers before the server has decided anything. Joins, settlements and
 * the claims that need the server's word go through Ask, and the caller awaits the reply. Reads go
 * through Load, which hands back the bare message or null. The methods keep no state, so checking
 * the rules beforehand and acting on the result is left to the caller.
 */
namespace tern.Game;

// Events. What only stores a command tells whether it could; whoever calls it makes the change.
public sealed partial class SCommandService
{
    /// <summary>
    /// The salt travels in the request because a row changes the player from the request alone: the
    /// rewards must come out of what is sent here. Pass the same salt that the local change uses,
    /// and make that change only on true.
    /// </summary>
    public bool CmdSignInEventClaim(int aDay, uint aSalt) =>
        Queue(SSignInEventCommands.Claim, new() { Day = aDay, RewardSalt = Wire(aSalt) });

    /// <param name="aIndex">The chest.</param>
    /// <param name="aPower">2 after an ad, else 1.</param>
    /// <param name="aSalt">Of its rewards.</param>
    public bool CmdStarTreasureChestEventClaim(int aIndex, int aPower, uint aSalt) =>
        Queue(SStarTreasureChestEventCommands.Claim, new() { Index = aIndex, Power = aPower, RewardSalt = Wire(aSalt) });

    public bool CmdPassMissionEventClaim(int aIndex, int aPower, uint aSalt) =>
        Queue(SPassMissionEventCommands.Claim, new() { Index = aIndex, Power = aPower, RewardSalt = Wire(aSalt) });

    /// <summary>
    /// Takes no salt, unlike the claim below, which also names the mission by its index.
    /// </summary>
    public bool CmdItemCollectEventTake(string aItemUid) => Queue(SItemCollectEventCommands.Take, new() { ItemUid = aItemUid });

    public bool CmdItemCollectEventClaim(string aItemUid, int aMissionIndex, uint aSalt) =>
        Queue(SItemCollectEventCommands.Claim, new() { ItemUid = aItemUid, MissionIndex = aMissionIndex, RewardSalt = Wire(aSalt) });

    /// <summary>
    /// The day is named by three plain numbers, and they are the only link between opening,
    /// starting, losing and winning it. Pass the same three throughout, not today's date read anew,
    /// or a game played past midnight would be reported for another day.
    /// </summary>
    public bool CmdDailyChallengeEventOpen(int aYear, int aMonth, int aDay, int aLevelVersion) =>
        Queue(SDailyChallengeEventCommands.Open, new() { Year = aYear, Month = aMonth, Day = aDay, LevelVersion = aLevelVersion });

    public bool CmdDailyChallengeEventStart(int aYear, int aMonth, int aDay, PbLevelCode aLevelCode, bool adModel) =>
        Queue(SDailyChallengeEventCommands.Start, new() { Year = aYear, Month = aMonth, Day = aDay, LevelCode = aLevelCode, AdModel = adModel });

    /// <summary>
    /// Carries the log of the level as a win does, but no salt.
    /// </summary>
    public bool CmdDailyChallengeEventLoss(int aYear, int aMonth, int aDay, PbLevelCode aLevelCode, PbLevelLog aLevelLog) =>
        Queue(SDailyChallengeEventCommands.Loss, new() { Year = aYear, Month = aMonth, Day = aDay, LevelCode = aLevelCode, LevelLog = aLevelLog });

    public bool CmdDailyChallengeEventWin(int aYear, int aMonth, int aDay, PbLevelCode aLevelCode, PbLevelLog aLevelLog, uint aSalt) =>
        Queue(SDailyChallengeEventCommands.Win,
            new() { Year = aYear, Month = aMonth, Day = aDay, LevelCode = aLevelCode, LevelLog = aLevelLog, RewardSalt = Wire(aSalt) });

    /// <summary>
    /// A node belongs to a month, not to a day, so the request has no day and the index alone tells
    /// the nodes of that month apart.
    /// </summary>
    public bool CmdDailyChallengeEventReceiveNode(int aYear, int aMonth, int aNodeIndex, uint aSalt) =>
        Queue(SDailyChallengeEventCommands.ReceiveNode, new() { Year = aYear, Month = aMonth, NodeIndex = aNodeIndex, RewardSalt = Wire(aSalt) });

    public bool CmdAdBuffEventOpen() => Queue(SAdBuffEventCommands.Open, new());

    public bool CmdAdBuffEventActivate(double aAdRevenue) => Queue(SAdBuffEventCommands.Activate, new() { AdRevenue = aAdRevenue });

    /// <summary>
    /// The result needs three looks, in this order: null, then IsPending, where nothing is decided
    /// and no failure may be shown, then Success. Don't judge by PbCmdResponse, since a reply
    /// without content gives an empty message there instead of null.
    /// </summary>
    public Task<CmdResponseMessage<PbLevelRaceEventJoinResponse>?> CmdLevelRaceEventJoin() => Ask(SLevelRaceEventCommands.Join, new());

    public Task<CmdResponseMessage<PbLevelRaceEventSettleResponse>?> CmdLevelRaceEventSettle(uint aSalt) =>
        Ask(SLevelRaceEventCommands.Settle, new() { RewardSalt = Wire(aSalt) });

    public Task<CmdResponseMessage<PbLevelTimeEventJoinResponse>?> CmdLevelTimeEventJoin() => Ask(SLevelTimeEventCommands.Join, new());

    public Task<CmdResponseMessage<PbLevelTimeEventClaimResponse>?> CmdLevelTimeEventClaim(int aNodeIndex, uint aSalt) =>
        Ask(SLevelTimeEventCommands.Claim, new() { NodeIndex = aNodeIndex, RewardSalt = Wire(aSalt) });

    /// <summary>
    /// Sends an empty request: unlike the settling of the level race, it has no salt to pass on.
    /// </summary>
    public Task<CmdResponseMessage<PbLevelTimeEventSettleResponse>?> CmdLevelTimeEventSettle() => Ask(SLevelTimeEventCommands.Settle, new());

    public Task<CmdResponseMessage<PbPassEventJoinResponse>?> CmdPassEventJoin() => Ask(SPassEventCommands.Join, new());

    public Task<CmdResponseMessage<PbPassEventReceiveRewardsResponse>?> CmdPassEventReceiveRewards(int aLv, uint aSalt) =>
        Ask(SPassEventCommands.ReceiveRewards, new() { Lv = aLv, RewardSalt = Wire(aSalt) });

    /// <summary>
    /// The premium rewards of a level are a command of their own, with their own salt. Asking for
    /// the ordinary ones doesn't ask for these.
    /// </summary>
    public Task<CmdResponseMessage<PbPassEventReceivePremiumRewardsResponse>?> CmdPassEventReceivePremiumRewards(int aLv, uint aSalt) =>
        Ask(SPassEventCommands.ReceivePremiumRewards, new() { Lv = aLv, RewardSalt = Wire(aSalt) });

    public Task<CmdResponseMessage<PbPassEventSettleResponse>?> CmdPassEventSettle() => Ask(SPassEventCommands.Settle, new());

    public Task<CmdResponseMessage<PbWinStreakRankingEventSettleResponse>?> CmdWinStreakRankingEventSettle(uint aSalt) =>
        Ask(SWinStreakRankingEventCommands.Settle, new() { RewardSalt = Wire(aSalt) });

    public Task<CmdResponseMessage<PbStarRankingEventSettleResponse>?> CmdStarRankingEventSettle(uint aSalt) =>
        Ask(SStarRankingEventCommands.Settle, new() { RewardSalt = Wire(aSalt) });

    /// <summary>
    /// Null means that no good reply came, not that there is no event; the code of the reply is
    /// lost on this way.
    /// </summary>
    public Task<PbLevelRaceEventLoadResponse?> LoadLevelRaceEvent() => Load(SLevelRaceEventCommands.Load, new());

    public Task<PbLevelTimeEventLoadResponse?> LoadLevelTimeEvent() => Load(SLevelTimeEventCommands.Load, new());

    public Task<PbPassEventLoadResponse?> LoadPassEvent() => Load(SPassEventCommands.Load, new());

    public Task<PbWinStreakRankingEventLoadResponse?> LoadWinStreakRankingEvent() => Load(SWinStreakRankingEventCommands.Load, new());

    /// <summary>
    /// Fetched apart from the event itself, by another row, so either of the two may come back null
    /// while the other arrives.
    /// </summary>
    public Task<PbWinStreakRankingLoadInstanceResponse?> LoadWinStreakRankingInstance() => Load(SWinStreakRankingEventCommands.LoadRanking, new());

    public Task<PbStarRankingEventLoadResponse?> LoadStarRankingEvent() => Load(SStarRankingEventCommands.Load, new());

    public Task<PbStarRankingLoadInstanceResponse?> LoadStarRankingInstance() => Load(SStarRankingEventCommands.LoadRanking, new());
}
