namespace tern.Game;

/// <summary>Whether this installation belongs to a tester, who sees what players don't.</summary>
public static class STester
{
    private const string Key = "enableTester";

    /// <summary>Rewards without ads.</summary>
    public static bool EnableExemptAd => false;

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
