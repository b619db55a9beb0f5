namespace tern.Game;

// Daily gifts, star chest, missions and treasure hunt.
public sealed partial class SCommandService
{
    public bool CmdSignInEventClaim(int aDay, uint aSalt) =>
        Do(SSignInEventCommands.Claim, new() { Day = aDay, RewardSalt = ToSigned(aSalt) });

    /// <param name="aIndex">The chest.</param>
    /// <param name="aPower">2 after an ad, else 1.</param>
    /// <param name="aSalt">Of its rewards.</param>
    public bool CmdStarTreasureChestEventClaim(int aIndex, int aPower, uint aSalt) =>
        Do(SStarTreasureChestEventCommands.Claim, new() { Index = aIndex, Power = aPower, RewardSalt = ToSigned(aSalt) });

    public bool CmdPassMissionEventClaim(int aIndex, int aPower, uint aSalt) =>
        Do(SPassMissionEventCommands.Claim, new() { Index = aIndex, Power = aPower, RewardSalt = ToSigned(aSalt) });

    public bool CmdItemCollectEventTake(string aItemUid) => Do(SItemCollectEventCommands.Take, new() { ItemUid = aItemUid });

    public bool CmdItemCollectEventClaim(string aItemUid, int aMissionIndex, uint aSalt) =>
        Do(SItemCollectEventCommands.Claim, new() { ItemUid = aItemUid, MissionIndex = aMissionIndex, RewardSalt = ToSigned(aSalt) });
}
