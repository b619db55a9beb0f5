/*
 * Lists the account commands as static rows, each tying a command number to its request type and,
 * for most, a response type. A row here either sets Way, sets Tells or brings a check. Where a row
 * has lambdas, the first changes the player and the second answers with an ECode, Succ meaning
 * that the change may be made. The lambdas are static and keep no state, so all they use comes
 * from the player and the request.
 */
namespace tern.Game;

/// <summary>What players do with their account, their lives and what they spend.</summary>
public static class SAccountCommands
{
    /// <summary>
    /// In coins. BuyLife uses it for both the check and the charge, which must agree.
    /// </summary>
    public const int PriceOfLife = 100;

    public static readonly SCommandRow<PbHeartbeatRequest> Heartbeat = new(SCommand.CMD_ACCOUNT_HEARTBEAT) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbLauncherRequest, PbLauncherResponse> Launcher = new(SCommand.CMD_ACCOUNT_LAUNCHER) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbPauseRequest, PbPauseResponse> Pause = new(SCommand.CMD_ACCOUNT_PAUSE) { Tells = true };

    public static readonly SCommandRow<PbResumeRequest, PbResumeResponse> Resume = new(SCommand.CMD_ACCOUNT_RESUME) { Tells = true };

    /// <summary>A new player starts with the levels of this group.</summary>
    public static readonly SCommandRow<PbConfirmGroupRequest, PbConfirmGroupResponse> ConfirmGroup = new(SCommand.CMD_ACCOUNT_CONFIRM_GROUP,
        static (player, request) => player.ConfirmGroup(request.Group)) { Tells = true };

    public static readonly SCommandRow<PbSetNameRequest, PbSetNameResponse> SetName = new(SCommand.CMD_ACCOUNT_SET_NAME) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbSetAvatarRequest, PbSetAvatarResponse> SetAvatar = new(SCommand.CMD_ACCOUNT_SET_AVATAR) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbSetEvaluateRequest, PbSetEvaluateResponse> SetEvaluate = new(SCommand.CMD_ACCOUNT_SET_EVALUATE) { Tells = true };

    /// <summary>
    /// Three lives cost 300 coins, so 299 gives CoinNotEnough. The count is tested first because a
    /// negative one would make the price negative and pass the coin test. The cast to long keeps a
    /// huge count from wrapping: 30,000,000 lives cost 3,000,000,000, more than an int holds.
    /// </summary>
    public static readonly SCommandRow<PbBuyLifeRequest, PbBuyLifeResponse> BuyLife = new(SCommand.CMD_ACCOUNT_BUY_LIFE,
        static (player, request) =>
        {
            // Nothing is tested here; the change relies on the check below having answered Succ.
            player.GainLife(request.Count);
            player.ConsumeCoin(request.Count * PriceOfLife);
        },
        static (player, request) => request.Count < 1 ? ECode.ConditionNotMet
            : player.Coins < (long)request.Count * PriceOfLife ? ECode.CoinNotEnough : ECode.Succ);

    /// <summary>A life that a member of the union has sent, also above the maximum. Each is there once.</summary>
    public static readonly SCommandRow<PbClaimFreeLifeRequest> ClaimFreeLife = new(SCommand.CMD_ACCOUNT_CLAIM_FREELIFE,
        static (player, request) =>
        {
            // One life for one key, whatever the request holds. The key itself is only looked up
            // in the check below.
            player.GainLife(1);
            player.ClaimFreeLife(request.Key);
        },
        static (player, request) => player.FreeLifes.ContainsKey(request.Key) ? ECode.Succ : ECode.FreeLifeNotExist);

    public static readonly SCommandRow<PbAccountDeleteRequest, PbAccountDeleteResponse> Delete = new(SCommand.CMD_ACCOUNT_DELETE) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbAccountUnDeleteRequest, PbAccountUnDeleteResponse> Undelete = new(SCommand.CMD_ACCOUNT_UNDELETE) { Way = ECommandWay.Awaited };

    public static readonly SCommandRow<PbAccountDeleteNowRequest, PbAccountDeleteNowResponse> DeleteNow = new(SCommand.CMD_ACCOUNT_DELETE_NOW) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbBindPlatformRequest, PbBindPlatformResponse> BindPlatform = new(SCommand.CMD_ACCOUNT_BIND_PLATFORM) { Way = ECommandWay.Direct };

    public static readonly SCommandRow<PbAccounSaveAdRevenueRequest> SaveAdRevenue = new(SCommand.CMD_ACCOUNT_SAVE_ADREVENUE) { Tells = true };

    public static readonly SCommandRow<PbAccounSaveSumAdRevenueRequest> SaveSumAdRevenue = new(SCommand.CMD_ACCOUNT_SAVE_SUM_ADREVENUE) { Tells = true };
}
