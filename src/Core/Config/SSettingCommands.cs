/*
 * Ties each setting command to a handler that writes the request's values into the shared
 * SRemoteSetting. The handlers change only the values in memory; none of them writes the settings
 * file.
 */
namespace tern.Game;

/// <summary>Named values that the server keeps for a player.</summary>
public static class SSettingCommands
{
    // What they hold is up to whoever sets them; the account has a size as a whole.
    private const int LongestValue = 1 << 16;

    /// <summary>
    /// Writes to the table itself, not through SRemoteSetting.SetBool, which would also list the
    /// key as changed and have the next commit send it.
    /// </summary>
    public static readonly SCommandRow<PbSettingSetBoolRequest> SetBool = new(SCommand.CMD_SETTING_SET_BOOL,
        static (_, request) => SRemoteSetting.Inst.Bools[request.Key] = request.Value)
    { HasHappened = true };

    /// <summary>
    /// The rows that carry strings, this one and Set, raise LongestText to 65536.
    /// </summary>
    public static readonly SCommandRow<PbSettingSetStringRequest> SetString = new(SCommand.CMD_SETTING_SET_STRING,
        static (_, request) => SRemoteSetting.Inst.Strings[request.Key] = request.Value)
    { HasHappened = true, LongestText = LongestValue };

    public static readonly SCommandRow<PbSettingSetIntRequest> SetInt = new(SCommand.CMD_SETTING_SET_INT,
        static (_, request) => SRemoteSetting.Inst.Ints[request.Key] = request.Value)
    { HasHappened = true };

    public static readonly SCommandRow<PbSettingSetFloatRequest> SetFloat = new(SCommand.CMD_SETTING_SET_FLOAT,
        static (_, request) => SRemoteSetting.Inst.Floats[request.Key] = request.Value)
    { HasHappened = true };

    /// <summary>
    /// Setup takes a PbSetting, so the four maps are copied into one. It merges: keys that the
    /// request lacks keep their values.
    /// </summary>
    public static readonly SCommandRow<PbSettingSetRequest> Set = new(SCommand.CMD_SETTING_SET,
        static (_, request) => SRemoteSetting.Inst.Setup(new PbSetting
        {
            Bools = { request.Bools },
            Strings = { request.Strings },
            Ints = { request.Ints },
            Floats = { request.Floats },
        }))
    { HasHappened = true, LongestText = LongestValue };
}
