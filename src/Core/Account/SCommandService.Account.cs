using Google.Protobuf;

namespace tern.Game;

// The account.
public sealed partial class SCommandService
{
    public void CmdPause() => Do(SAccountCommands.Pause, new());

    public void CmdResume() => Do(SAccountCommands.Resume, new());

    /// <summary>The player is still there. Nobody waits for the answer; commands that wait say the same, and must come first.</summary>
    public void CmdHeartbeat()
    {
        if (CommandCount() == 0)
            SendCommand(SAccountCommands.Heartbeat.Path, new PbHeartbeatRequest().ToByteArray(), SAccountCommands.Heartbeat.Timeout).Forget();
    }

    public Task<PbLauncherResponse?> CmdAccountLauncher() => Load(SAccountCommands.Launcher, new());

    /// <summary>A new player starts with the levels of this group.</summary>
    public bool CmdAccountConfirmGroup(string aGroup) => Do(SAccountCommands.ConfirmGroup, new() { Group = aGroup });

    public Task<CmdResponseMessage<PbSetNameResponse>?> CmdAccountSetName(string aName) => Ask(SAccountCommands.SetName, new() { Name = aName });

    public Task<CmdResponseMessage<PbSetAvatarResponse>?> CmdAccountSetAvatar(string aAvatar) =>
        Ask(SAccountCommands.SetAvatar, new() { Avatar = aAvatar });

    public void CmdSetEvaluate(int aEvaluate) => Do(SAccountCommands.SetEvaluate, new() { Evaluate = aEvaluate });

    public bool CmdAccountBuyLife(int aCount) => Do(SAccountCommands.BuyLife, new() { Count = aCount });

    /// <param name="aKey">Of the life among the player's free ones.</param>
    public bool CmdAccountClaimFreeLife(string aKey) => Do(SAccountCommands.ClaimFreeLife, new() { Key = aKey });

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
}
