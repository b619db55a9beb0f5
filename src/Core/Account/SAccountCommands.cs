/*
 * Describes the account commands as rows: a path and, where needed, a change to the player, a
 * check that answers with an ECode, and a step that takes in the reply. SCommandService hands a
 * row and its request to Do, Ask or Load, but sends the heartbeat and the platform binding itself.
 * The rows keep nothing of a call; what they read and change is the player passed in. The changes
 * test no conditions of their own, such as coins or ranges, so a new condition belongs in the
 * check.
 */
namespace tern.Game;

/// <summary>What players do with their account, their lives and what they spend.</summary>
public static class SAccountCommands
{
    /// <summary>
    /// Coins for one life. The check and the charge of BuyLife both multiply by it, so they agree
    /// on the price.
    /// </summary>
    public const int PriceOfLife = 100;

    /// <summary>
    /// The CmdCase of a reply after which a marked name is kept as the player's name.
    /// </summary>
    private const int PlainName = 0;
    /// <summary>
    /// Highest rating that SetEvaluate lets through, itself included.
    /// </summary>
    private const int MostRating = 5;

    public static readonly SCommandRow<PbHeartbeatRequest> Heartbeat = new(SCommand.CMD_ACCOUNT_HEARTBEAT) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbLauncherRequest, PbLauncherResponse> Launcher = new(SCommand.CMD_ACCOUNT_LAUNCHER) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbPauseRequest, PbPauseResponse> Pause = new(SCommand.CMD_ACCOUNT_PAUSE) { HasHappened = true };

    public static readonly SCommandRow<PbResumeRequest, PbResumeResponse> Resume = new(SCommand.CMD_ACCOUNT_RESUME) { HasHappened = true };

    /// <summary>A new player starts with the levels of this group.</summary>
    public static readonly SCommandRow<PbConfirmGroupRequest, PbConfirmGroupResponse> ConfirmGroup = new(SCommand.CMD_ACCOUNT_CONFIRM_GROUP,
        static (player, request) => player.ConfirmGroup(request.Group))
    { HasHappened = true };

    /// <summary>
    /// A plain name counts at once, and costs coins after the free ones. One with "#" at its start may be an instruction to the server, so its reply decides.
    /// </summary>
    public static readonly SCommandRow<PbSetNameRequest, PbSetNameResponse> SetName = new(SCommand.CMD_ACCOUNT_SET_NAME,
        static (player, request) =>
        {
            if (!IsMarked(request.Name)) player.Rename(request.Name);
        },
        static (player, request) => !SPlayerName.IsAllowed(request.Name) ? ECode.ConditionNotMet
            : !IsMarked(request.Name) && player.Coins < player.RenamePrice ? ECode.CoinNotEnough : ECode.Succ,
        static (player, request, reply) =>
        {
            if (IsMarked(request.Name) && reply.CmdCase == PlainName) player.SetName(request.Name);
        })
    { Way = ECommandWay.Awaited, GivesBack = static (player, request) => player.TakeBackName(request.Name) };

    /// <summary>
    /// The uid is turned into an id and back, and must come out the same; this refuses a uid that
    /// the configuration doesn't know under exactly this text.
    /// </summary>
    public static readonly SCommandRow<PbSetAvatarRequest, PbSetAvatarResponse> SetAvatar = new(SCommand.CMD_ACCOUNT_SET_AVATAR,
        static (player, request) => player.Avatar = request.Avatar,
        static (player, request) => SGameConfig.AvatarUid2Id(request.Avatar) is var id && SGameConfig.AvatarId2Uid(id) == request.Avatar && player.IsAvatarLock(id) ? ECode.Succ : ECode.ConditionNotMet)
    { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbSetEvaluateRequest, PbSetEvaluateResponse> SetEvaluate = new(SCommand.CMD_ACCOUNT_SET_EVALUATE,
        static (player, request) => player.SetEvaluate(request.Evaluate),
        static (_, request) => request.Evaluate is >= 1 and <= MostRating ? ECode.Succ : ECode.ConditionNotMet)
    { HasHappened = true };

    /// <summary>
    /// The check multiplies in long. In int, 30,000,000 lives would cost -1,294,967,296 coins
    /// instead of 3,000,000,000 and pass as affordable.
    /// </summary>
    public static readonly SCommandRow<PbBuyLifeRequest, PbBuyLifeResponse> BuyLife = new(SCommand.CMD_ACCOUNT_BUY_LIFE,
        static (player, request) =>
        {
            player.GainLife(request.Count);
            // An int product, unlike the one in the check: it is exact up to 21,474,836 lives.
            player.ConsumeCoin(request.Count * PriceOfLife);
        },
        static (player, request) => request.Count < 1 ? ECode.ConditionNotMet
            : player.Coins < (long)request.Count * PriceOfLife ? ECode.CoinNotEnough : ECode.Succ);

    /// <summary>A life that a member of the union has sent, also above the maximum. Each is there once.</summary>
    public static readonly SCommandRow<PbClaimFreeLifeRequest> ClaimFreeLife = new(SCommand.CMD_ACCOUNT_CLAIM_FREELIFE,
        static (player, request) =>
        {
            player.GainLife(1);
            // The check looks for this key in FreeLifes, so whether the same life can be claimed
            // again hangs on what this call does to that entry.
            player.ClaimFreeLife(request.Key);
        },
        static (player, request) => player.FreeLifes.ContainsKey(request.Key) ? ECode.Succ : ECode.FreeLifeNotExist);

    public static readonly SCommandRow<PbAccountDeleteRequest, PbAccountDeleteResponse> Delete = new(SCommand.CMD_ACCOUNT_DELETE,
        static (player, _) => player.Delete(), IsThere)
    { Way = ECommandWay.Awaited, WithReply = true };

    public static readonly SCommandRow<PbAccountUnDeleteRequest, PbAccountUnDeleteResponse> Undelete = new(SCommand.CMD_ACCOUNT_UNDELETE,
        static (player, _) => player.Undelete(), IsThere)
    { Way = ECommandWay.Awaited, WithReply = true };

    public static readonly SCommandRow<PbAccountDeleteNowRequest, PbAccountDeleteNowResponse> DeleteNow = new(SCommand.CMD_ACCOUNT_DELETE_NOW) { Way = ECommandWay.Direct };

    /// <summary>
    /// No change is made up front, because the PlatformUid comes with the reply.
    /// CmdAccountBindPlatform calls Take itself, after a successful reply that has content.
    /// </summary>
    public static readonly SCommandRow<PbBindPlatformRequest, PbBindPlatformResponse> BindPlatform = new(SCommand.CMD_ACCOUNT_BIND_PLATFORM,
        aTakes: static (player, request, reply) => player.BindPlatform((EAccountPlatform)request.Platform, reply.PlatformUid))
    { Way = ECommandWay.Direct, LongestText = SCommandRow.LongestProof };

    public static readonly SCommandRow<PbAccounSaveAdRevenueRequest> SaveAdRevenue = new(SCommand.CMD_ACCOUNT_SAVE_ADREVENUE,
        static (player, request) => player.AddAdRevenue(request.AdRevenue), static (_, request) => IsAmount(request.AdRevenue))
    { HasHappened = true };

    /// <summary>
    /// Replaces the sum where SaveAdRevenue adds to it. The request's AdRevenue is not read here.
    /// </summary>
    public static readonly SCommandRow<PbAccounSaveSumAdRevenueRequest> SaveSumAdRevenue = new(SCommand.CMD_ACCOUNT_SAVE_SUM_ADREVENUE,
        static (player, request) => player.SetSumAdRevenue(request.SumAdRevenue), static (_, request) => IsAmount(request.SumAdRevenue))
    { HasHappened = true };

    /// <summary>
    /// Compares the first character by its code, whatever the culture. An empty name counts as
    /// unmarked, and IsAllowed refuses it.
    /// </summary>
    private static bool IsMarked(string name) => name.StartsWith('#');

    /// <summary>A sum that has once become infinite, or no number, stays so.</summary>
    private static ECode IsAmount(double amount) => double.IsFinite(amount) ? ECode.Succ : ECode.ConditionNotMet;

    /// <summary>
    /// Generic, so that one method fits the checks of Delete and Undelete, whose requests differ in
    /// type.
    /// </summary>
    private static ECode IsThere<TRequest>(SPlayer player, TRequest request) => player.IsDeleted ? ECode.Deleted : ECode.Succ;
}
