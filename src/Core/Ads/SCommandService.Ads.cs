namespace tern.Game;

// Ads, and what they have earned.
public sealed partial class SCommandService
{
    public bool CmdAdReq(string aGuid, string aAdType, string aAdPlace) =>
        Do(SAdCommands.Req, new() { Guid = aGuid, AdType = aAdType, AdPlace = aAdPlace });

    public bool CmdAdDone(string aGuid, string aAdType, string aAdPlace, string aAdNetwork, double aAdRevenue) =>
        Do(SAdCommands.Done, new() { Guid = aGuid, AdType = aAdType, AdPlace = aAdPlace, Network = aAdNetwork, Revenue = aAdRevenue });

    public bool CmdAdPaid(string aGuid, string aAdType, string aAdPlace, string aAdNetwork, double aAdRevenue) =>
        Do(SAdCommands.Paid, new() { Guid = aGuid, AdType = aAdType, AdPlace = aAdPlace, Network = aAdNetwork, Revenue = aAdRevenue });

    public void CmdSaveAdRevenue(string aAdType, string aAdPlace, string aAdNetwork, double aAdRevenue, string aAdGuid) => Do(
        SAccountCommands.SaveAdRevenue,
        new() { AdType = aAdType, AdPlace = aAdPlace, AdNetwork = aAdNetwork, AdRevenue = aAdRevenue, AdGuid = aAdGuid });

    /// <summary>Puts right what all ads have earned so far, where the game counts it in another way than ad by ad.</summary>
    public void CmdSaveSumAdRevenue(double aSumAdRevenue, double aAdRevenue) =>
        Do(SAccountCommands.SaveSumAdRevenue, new() { SumAdRevenue = aSumAdRevenue, AdRevenue = aAdRevenue });
}
