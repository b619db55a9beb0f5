namespace tern.Game;

/// <summary>The card album.</summary>
public static class SThemeCollectCommands
{
    public static readonly SCommandRow<PbThemeCollectOpenBoxRequest> OpenBox = new(SCommand.CMD_THEMECOLECT_OPENBOX);

    public static readonly SCommandRow<PbThemeCollectClaimChildRewardRequest> ClaimChild = new(SCommand.CMD_THEMECOLECT_CLAIMCHILD);

    public static readonly SCommandRow<PbThemeCollectExchangeRequest> Exchange = new(SCommand.CMD_THEMECOLECT_EXCHANGE);

    public static readonly SCommandRow<PbThemeCollectVisitRequest, PbThemeCollectVisitResponse> Visit = new(SCommand.CMD_THEMECOLECT_VISIT) { Way = ECommandWay.Direct };
}
