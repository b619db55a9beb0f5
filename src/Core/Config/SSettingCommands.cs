namespace tern.Game;

/// <summary>Named values that the server keeps for a player.</summary>
public static class SSettingCommands
{
    public static readonly SCommandRow<PbSettingSetBoolRequest> SetBool = new(SCommand.CMD_SETTING_SET_BOOL) { Tells = true };

    public static readonly SCommandRow<PbSettingSetStringRequest> SetString = new(SCommand.CMD_SETTING_SET_STRING) { Tells = true };

    public static readonly SCommandRow<PbSettingSetIntRequest> SetInt = new(SCommand.CMD_SETTING_SET_INT) { Tells = true };

    public static readonly SCommandRow<PbSettingSetFloatRequest> SetFloat = new(SCommand.CMD_SETTING_SET_FLOAT) { Tells = true };

    public static readonly SCommandRow<PbSettingSetRequest> Set = new(SCommand.CMD_SETTING_SET) { Tells = true };
}
