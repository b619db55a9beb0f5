namespace tern.Game;

/// <summary>What stores, partners and servers are told of this build.</summary>
public static class SAppFacts
{
    public const string Version = "1.6.14";
    public const string Build = "270";
    public const string Package = "tern";

    /// <summary>Under which servers and partners know the game.</summary>
    public const int AppId = 1;

    /// <summary>The kind of store that the build is made for, as servers number them.</summary>
    public const int StoreId = 2;

    public static string FullVersion => $"{Version}.{Build}";
}
