namespace tern.Game;

// Settings that the server keeps, and newer levels.
public sealed partial class SCommandService
{
    /// <summary>Sends changed settings; <see cref="SRemoteSetting"/> gathers them.</summary>
    public bool CmdSettingSet(PbSettingSetRequest aChanges) => Do(SSettingCommands.Set, aChanges);

    /// <summary>One page of the levels that are newer than a version; none when no good reply came.</summary>
    public Task<PbLevelConfigSyncResponse?> SyncConfig(SVersion aVersion, int aSkip, int aLimit) => Load(SConfigCommands.Sync,
        new() { Version = new PbVersion { V = aVersion.V, At = aVersion.At, Num = aVersion.Num }, Skip = aSkip, Limit = aLimit });
}
