/*
 * Gives named access to preference sets and to the device's identity. Two sets, Global and
 * Launcher, are shared by the whole installation, while the other four are looked up through
 * OfServer under a name that starts with the uid of the selected server. Reset and TakeBack work
 * on those four through OfThisServer, so a server must be selected before either is called. The
 * device identity lies in the Global set and therefore outlives a Reset.
 */
namespace tern.Game;

/// <summary>Where small settings are kept, for the device or for the chosen server, and the channels of announcements.</summary>
public static class SDefine
{
    public const string CHANNEL_TOP_PLAYER_STAR_RANKING = "channel_top_player_star_ranking";
    public const string CHANNEL_HISTORY_PLAYER_STAR_RANKING = "channel_history_player_star_ranking";
    public const string CHANNEL_TOP_UNION_STAR_RANKING = "channel_top_union_star_ranking";
    public const string CHANNEL_WIN_STREAK_RANKING_EVENT = "channel_win_streak_ranking_event";
    public const string CHANNEL_STAR_RANKING_EVENT = "channel_star_ranking_event";
    public const string CHANNEL_LEVEL_TIME_EVENT = "channel_level_time_event";
    public const string CHANNEL_LEVEL_RACE_EVENT = "channel_level_race_event";
    public const string CHANNEL_PASS_EVENT = "channel_pass_event";
    public const string CHANNEL_VIP_PASS_EVENT = "channel_vip_pass_event";
    public const string CHANNEL_LOGIN = "channel_login";

    private const string CuidKey = "cuid";

    private static readonly ILog logger = LogManager.GetLogger(typeof(SDefine));
    private static readonly Lock locker = new();

    public static Preferences GlobalPreferences => Preferences.GetPreferences("Global");
    public static Preferences LauncherPreferences => Preferences.GetPreferences("Launcher");

    // One set for each server.
    public static Preferences GraphiceSettingPreferences => OfServer("GraphicsSetting");
    public static Preferences GuideSettingPreferences => OfServer("GuideSettings");
    public static Preferences SettingPreferences => OfServer("Settings");
    public static Preferences CachePreferences => OfServer("Cache");

    /// <summary>The identity of this device, made at the first start.</summary>
    public static string CUID
    {
        get
        {
            // Held over reading, making and saving, so that two threads asking at the first start
            // can't each make an identity and return different ones.
            lock (locker)
            {
                var preferences = GlobalPreferences;
                // An empty stored value counts as none and is replaced.
                if (preferences.GetString(CuidKey) is { Length: > 0 } known)
                    return known;
                var made = SUtil.GUID();
                preferences.SetString(CuidKey, made);
                preferences.Save();
                logger.DebugFormat("CUID: {0}", made);
                return made;
            }
        }
    }

    /// <summary>
    /// Built anew at each use, so it follows a change of server. A new set for each server has to
    /// be listed here, or Reset and TakeBack will pass it over.
    /// </summary>
    private static Preferences[] OfThisServer => [GraphiceSettingPreferences, GuideSettingPreferences, SettingPreferences, CachePreferences];

    /// <summary>Forgets the settings kept for the chosen server.</summary>
    public static void Reset()
    {
        foreach (var preferences in OfThisServer) preferences.Delete();
        logger.Debug("Reset Defines");
    }

    /// <summary>Takes back the settings of a player whose copy was put in its place: they came among the player's own files.</summary>
    public static void TakeBack()
    {
        if (!SStorage.Inst.FileExists(Preferences.FileName)) return;
        // The file is opened with the key of this installation, under the same set names that
        // OfServer builds.
        var left = new KeyValuePreferencesFactory(new KeyValueStore(SStorage.Inst.GetPath(Preferences.FileName)), null, DefaultEncryptor.OfThisInstallation);
        foreach (var preferences in OfThisServer.OfType<KeyValuePreferences>())
        {
            preferences.Take(left.Create(preferences.Name));
            preferences.Save();
        }
        // Deleted only after each set has been saved: if a step before throws, the file is still
        // there for another try. Once it is gone, further calls return at the first check.
        SStorage.Inst.DeleteFile(Preferences.FileName);
    }

    /// <summary>
    /// The uid is read on each call: with server "s1" selected, "Cache" becomes "s1-Cache". A set
    /// held across a change of server still belongs to the old one.
    /// </summary>
    private static Preferences OfServer(string name) => Preferences.GetPreferences($"{SServer.Inst.SelectServerUid}-{name}");
}
