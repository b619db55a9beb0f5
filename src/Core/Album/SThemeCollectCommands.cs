/*
 * Pairs the album's changes with checks that return an ECode. A change relies on its check having
 * passed: it looks up the box or set again without a null test. Boxes and sets pay through Pay
 * with the request's salt, while Exchange adds tickets directly. Visit has neither change nor
 * check.
 */
namespace tern.Game;

/// <summary>The card album.</summary>
public static class SThemeCollectCommands
{
    public static readonly SCommandRow<PbThemeCollectOpenBoxRequest> OpenBox = new(SCommand.CMD_THEMECOLECT_OPENBOX,
        static (player, request) =>
        {
            var box = Box(request.BoxUid)!;
            player.ConsumeTicket(box.Price);
            Pay(player, SRewardPackage.Create(box.Rewards), request.RewardSalt);
        },
        static (player, request) => Box(request.BoxUid) is not { } box ? ECode.BoxNotExist : player.Tickets >= box.Price ? ECode.Succ : ECode.TicketNotEnough);

    /// <summary>
    /// An unknown theme or set also yields ChildNotCompleted, since a null child fails the pattern.
    /// The new package stays on the set, where the claimer can read it.
    /// </summary>
    public static readonly SCommandRow<PbThemeCollectClaimChildRewardRequest> ClaimChild = new(SCommand.CMD_THEMECOLECT_CLAIMCHILD,
        static (player, request) =>
        {
            var child = Child(request)!;
            child.Received = true;
            Pay(player, child.RewardPackage = SRewardPackage.Create(child.Config.Rewards), request.RewardSalt);
        },
        static (_, request) => Child(request) is not { Completed: true } child ? ECode.ChildNotCompleted : child.Received ? ECode.Received : ECode.Succ);

    public static readonly SCommandRow<PbThemeCollectExchangeRequest> Exchange = new(SCommand.CMD_THEMECOLECT_EXCHANGE,
        static (player, request) =>
        {
            // Leaves one of each doubled card, which brings ConvertibleTickets to 0; the payment
            // therefore uses the request's number, which the check has compared.
            Album.Exchange();
            player.AddTicket(request.Tickets);
        },
        static (_, request) => request.Tickets > 0 && request.Tickets == Album.ConvertibleTickets ? ECode.Succ : ECode.NoConvertibleCard);

    public static readonly SCommandRow<PbThemeCollectVisitRequest, PbThemeCollectVisitResponse> Visit = new(SCommand.CMD_THEMECOLECT_VISIT) { Way = ECommandWay.Direct };

    private static SThemeCollectSystem Album => SThemeCollectSystem.Inst;

    private static SThemeCollectBoxConfig? Box(string uid) => SGameConfig.Inst.ThemeCollectConfig.Boxs.TryGetValue(uid, out var box) ? box : null;

    private static SThemeCollectChild? Child(PbThemeCollectClaimChildRewardRequest request) => Album.FindTheme(request.ThemeId)?.FindChild(request.ChildId);

    private static void Pay(SPlayer player, SRewardPackage package, int salt)
    {
        package.Unpack(salt);
        player.ClaimRewards(package.TotalRewards);
    }
}
