namespace tern.Game;

/// <summary>Missions that count won levels.</summary>
public static class SPassMissionEventCommands
{
    public static readonly SCommandRow<PbPassMissionEventClaimRequest> Claim = new(SCommand.CMD_PASSMISSION_EVENT_CLAIM);
}
