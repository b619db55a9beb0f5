namespace tern.Game;

/// <summary>The gifts of each day.</summary>
public static class SSignInEventCommands
{
    public static readonly SCommandRow<PbSignInEventClaimRequest> Claim = new(SCommand.CMD_SIGNIN_EVENT_CLAIM);
}
