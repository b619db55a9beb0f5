namespace Quill.Common;

/// <summary>Which outside services may be told of events; only those of the official server are.</summary>
public sealed class SCommon : SSingleton<SCommon>
{
    public bool IsEnableFacebookEvent { get; set; }
    public bool IsEnableAdjustEvent { get; set; }
    public bool IsEnableFirebaseEvent { get; set; }
}

/// <summary>What an outside service may know of the device.</summary>
public sealed class SDeviceSetting
{
    public string deviceUid = "";
    public string defaultLan = "";
    public string facebookUid = "";
    public string facebookToken = "";
}

public static class SDevice
{
    private const string AdidKey = "adjustAdid";
    private static readonly ILog logger = LogManager.GetLogger(typeof(SDevice));
    private static readonly SPerHost<Known> Hosts = new(static _ => new Known());

    /// <summary>Asks the attribution service for the device's identifier; empty where there is none.</summary>
    public static Func<string> AttributionId
    {
        get => Hosts.Current.Ask;
        set => Hosts.Current.Ask = value;
    }

    public static string AdjustUid
    {
        get
        {
            var known = Hosts.Current;
            var preferences = Preferences.GetGlobalPreferences();
            if (known.Adid.Length == 0) known.Adid = preferences.GetString(AdidKey, "") ?? "";
            var told = known.Ask();
            if (told.Length == 0 || told == known.Adid) return known.Adid;
            known.Adid = told;
            preferences.SetString(AdidKey, told);
            preferences.Save();
            logger.DebugFormat("New adjust adid: {0}", told);
            return told;
        }
    }

    public static SDeviceSetting DeviceSetting => Hosts.Current.Setting ??= new SDeviceSetting();

    public static void ResetDeviceSetting() => Hosts.Current.Setting = null;

    public static string GetMacAddress() => "";

    /// <summary>0 on every other system.</summary>
    public static int GetAndroidApiLevel() => OperatingSystem.IsAndroid() ? Environment.OSVersion.Version.Major : 0;

    private sealed class Known
    {
        public string Adid = "";
        public SDeviceSetting? Setting;
        public Func<string> Ask = static () => "";
    }
}
