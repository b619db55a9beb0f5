namespace tern.Game;

/// <summary>Whether this installation belongs to a tester, who sees what players don't.</summary>
public static class STester
{
    private const string Key = "enableTester";

    /// <summary>Rewards without ads.</summary>
    public static bool EnableExemptAd => false;

    /// <summary>The server has made this player a tester.</summary>
    public static bool IsTester
    {
        get => SDefine.GlobalPreferences.GetBool("isTester", false);
        set
        {
            SDefine.GlobalPreferences.SetBool("isTester", value);
            SDefine.GlobalPreferences.Save();
        }
    }

    public static bool EnableTester
    {
        get => SDefine.GlobalPreferences.GetBool(Key, false);
        set
        {
            SDefine.GlobalPreferences.SetBool(Key, value);
            SDefine.GlobalPreferences.Save();
        }
    }
}
