namespace tern.Game;

// What the server keeps of the account. True when the command was stored.
public sealed partial class SCommandService
{
    public void CmdPause() => Queue(SCommand.CMD_ACCOUNT_PAUSE, new PbPauseRequest());

    public void CmdResume() => Queue(SCommand.CMD_ACCOUNT_RESUME, new PbResumeRequest());

    /// <summary>A new player starts with the levels of this group.</summary>
    public bool CmdAccountConfirmGroup(string aGroup) =>
        Queue(SCommand.CMD_ACCOUNT_CONFIRM_GROUP, new PbConfirmGroupRequest { Group = aGroup });

    /// <param name="aKey">Of the life among the player's free ones.</param>
    public bool CmdAccountClaimFreeLife(string aKey) =>
        Queue(SCommand.CMD_ACCOUNT_CLAIM_FREELIFE, new PbClaimFreeLifeRequest { Key = aKey });
}
