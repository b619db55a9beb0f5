namespace tern.Game;

// Settings that the server keeps, and newer levels.
public sealed partial class SCommandService
{
    public bool CmdSettingSetBool(string aKey, bool aValue) => Keep(Do(SSettingCommands.SetBool, new() { Key = aKey, Value = aValue }));

    public bool CmdSettingSetString(string aKey, string aValue) => Keep(Do(SSettingCommands.SetString, new() { Key = aKey, Value = aValue }));

    public bool CmdSettingSetInt(string aKey, long aValue) => Keep(Do(SSettingCommands.SetInt, new() { Key = aKey, Value = aValue }));

    public bool CmdSettingSetFloat(string aKey, float aValue) => Keep(Do(SSettingCommands.SetFloat, new() { Key = aKey, Value = aValue }));

    /// <summary>Sends changed settings; <see cref="SRemoteSetting"/> gathers them.</summary>
    public bool CmdSettingSet(PbSettingSetRequest aChanges) => Do(SSettingCommands.Set, aChanges);

    /// <summary>One page of the levels that are newer than a version; none when no good reply came.</summary>
    public Task<PbLevelConfigSyncResponse?> SyncConfig(SVersion aVersion, int aSkip, int aLimit) => Load(SConfigCommands.Sync,
        new() { Version = new PbVersion { V = aVersion.V, At = aVersion.At, Num = aVersion.Num }, Skip = aSkip, Limit = aLimit });

    /// <summary>A single setting holds on this device, too, before the server is asked again.</summary>
    private static bool Keep(bool aIsSet)
    {
        if (aIsSet) SRemoteSetting.Inst.Save(false);
        return aIsSet;
    }
}
