/*
 * Packs album actions into requests for the rows of SThemeCollectCommands; box and set claims
 * carry their salt as a signed number, because the rewards are unpacked with it.
 */
namespace tern.Game;

// The album.
public sealed partial class SCommandService
{
    public bool CmdThemeCollectOpenBox(string aBoxUid, uint aSalt) =>
        Do(SThemeCollectCommands.OpenBox, new() { BoxUid = aBoxUid, RewardSalt = ToSigned(aSalt) });

    public bool CmdThemeCollectClaimChild(int aThemeId, int aChildId, uint aSalt) =>
        Do(SThemeCollectCommands.ClaimChild, new() { ThemeId = aThemeId, ChildId = aChildId, RewardSalt = ToSigned(aSalt) });

    /// <summary>
    /// The tickets must equal what the doubles are worth now: three copies at price 5 make 10.
    /// </summary>
    public bool CmdThemeCollectExchange(int aTickets) => Do(SThemeCollectCommands.Exchange, new() { Tickets = aTickets });

    /// <summary>None when there is no such player, or no way to the server.</summary>
    public async Task<SThemeCollectVisitInfo?> CmdThemeCollectVisit(long aAccountId) =>
        await Load(SThemeCollectCommands.Visit, new() { TargetAccountId = aAccountId }) is { } reply ? SThemeCollectVisitInfo.Of(reply) : null;
}
