namespace tern.Game;

/// <summary>Levels that are newer than those of the game.</summary>
public static class SConfigCommands
{
    public static readonly SCommandRow<PbLevelConfigSyncRequest, PbLevelConfigSyncResponse> Sync = new(SCommand.CMD_CONFIG_SYNC) { Way = ECommandWay.Direct, Timeout = 30 };
}
