using Google.Protobuf;

namespace tern.Game;

// The account. What only stores a command tells whether it could; whoever calls it makes the change.
public sealed partial class SCommandService
{
    public void CmdPause() => Queue(SAccountCommands.Pause, new());

    public void CmdResume() => Queue(SAccountCommands.Resume, new());

    /// <summary>The player is still there. Nobody waits for the answer; commands that wait say the same, and must come first.</summary>
    public void CmdHeartbeat()
    {
        if (CommandCount() == 0)
            SendCommand(SAccountCommands.Heartbeat.Path, new PbHeartbeatRequest().ToByteArray(), SAccountCommands.Heartbeat.Timeout).Forget();
    }

    public Task<PbLauncherResponse?> CmdAccountLauncher() => Load(SAccountCommands.Launcher, new());

    /// <summary>A new player starts with the levels of this group.</summary>
    public bool CmdAccountConfirmGroup(string aGroup) => Queue(SAccountCommands.ConfirmGroup, new() { Group = aGroup });

    public Task<CmdResponseMessage<PbSetNameResponse>?> CmdAccountSetName(string aName) => Ask(SAccountCommands.SetName, new() { Name = aName });

    public Task<CmdResponseMessage<PbSetAvatarResponse>?> CmdAccountSetAvatar(string aAvatar) =>
        Ask(SAccountCommands.SetAvatar, new() { Avatar = aAvatar });

    public void CmdSetEvaluate(int aEvaluate) => Queue(SAccountCommands.SetEvaluate, new() { Evaluate = aEvaluate });

    public bool CmdAccountBuyLife(int aCount) => Queue(SAccountCommands.BuyLife, new() { Count = aCount });

    /// <param name="aKey">Of the life among the player's free ones.</param>
    public bool CmdAccountClaimFreeLife(string aKey) => Queue(SAccountCommands.ClaimFreeLife, new() { Key = aKey });

    public Task<CmdResponseMessage<PbAccountDeleteResponse>?> CmdAccountDelete() => Ask(SAccountCommands.Delete, new());

    public Task<CmdResponseMessage<PbAccountUnDeleteResponse>?> CmdAccountUnDelete() => Ask(SAccountCommands.Undelete, new());

    public async Task<bool> CmdAccountDeleteNow() => await Load(SAccountCommands.DeleteNow, new()) != null;

    /// <summary>Its code tells more than whether it went well.</summary>
    public async Task<ResponseMessage<PbBindPlatformResponse>> CmdAccountBindPlatform(EAccountPlatform aPlatform, string aExdata)
    {
        var (row, request) = (SAccountCommands.BindPlatform, new PbBindPlatformRequest { Platform = (int)aPlatform, Exdata = aExdata });
        var reply = new ResponseMessage<PbBindPlatformResponse>(await SendCommand(row.Path, request.ToByteArray(), row.Timeout));
        if (reply is { Success: true, PbCmdResponse: { } bound }) row.Take(SPlayer.Inst, request.ToByteString(), bound);
        return reply;
    }

    public void CmdSaveAdRevenue(string aAdType, string aAdPlace, string aAdNetwork, double aAdRevenue, string aAdGuid) => Queue(
        SAccountCommands.SaveAdRevenue,
        new() { AdType = aAdType, AdPlace = aAdPlace, AdNetwork = aAdNetwork, AdRevenue = aAdRevenue, AdGuid = aAdGuid });

    public void CmdSaveSumAdRevenue(double aSumAdRevenue, double aAdRevenue) =>
        Queue(SAccountCommands.SaveSumAdRevenue, new() { SumAdRevenue = aSumAdRevenue, AdRevenue = aAdRevenue });

    public bool CmdSettingSetBool(string aKey, bool aValue) => Queue(SSettingCommands.SetBool, new() { Key = aKey, Value = aValue });

    public bool CmdSettingSetString(string aKey, string aValue) => Queue(SSettingCommands.SetString, new() { Key = aKey, Value = aValue });

    public bool CmdSettingSetInt(string aKey, long aValue) => Queue(SSettingCommands.SetInt, new() { Key = aKey, Value = aValue });

    public bool CmdSettingSetFloat(string aKey, float aValue) => Queue(SSettingCommands.SetFloat, new() { Key = aKey, Value = aValue });

    /// <summary>Sends changed settings; <see cref="SRemoteSetting"/> gathers them.</summary>
    public bool CmdSettingSet(PbSettingSetRequest aChanges) => Queue(SSettingCommands.Set, aChanges);

    /// <summary>One page of the levels that are newer than a version; none when no good reply came.</summary>
    public Task<PbLevelConfigSyncResponse?> SyncConfig(SVersion aVersion, int aSkip, int aLimit) => Load(SConfigCommands.Sync,
        new() { Version = new PbVersion { V = aVersion.V, At = aVersion.At, Num = aVersion.Num }, Skip = aSkip, Limit = aLimit });
}
