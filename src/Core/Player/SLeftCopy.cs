namespace tern.Game;

/// <summary>
/// The player as they were before a shared world took something back: it had come from a copy, and this game could not tell it all again.
/// </summary>
public static class SLeftCopy
{
    private const string Key = "leftCopy";

    /// <summary>The folder with the copy, until the player has heard of it; then empty.</summary>
    public static string Untold => SDefine.CachePreferences.GetString(Key) ?? "";

    public static void OnTold() => Set("");

    /// <summary>False when the disk refuses it: then nothing may be taken back yet.</summary>
    internal static bool Make()
    {
        if (!SPlayerFile.SetAside(out var folder)) return false;
        Set(folder);
        return true;
    }

    private static void Set(string folder)
    {
        var preferences = SDefine.CachePreferences;
        preferences.SetString(Key, folder);
        preferences.Save();
    }
}
