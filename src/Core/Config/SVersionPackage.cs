using Google.Protobuf;

namespace tern.Game;

/// <summary>The version of a set of level files: it ships with the game and rises when newer levels arrive.</summary>
public abstract class SVersionPackage<T>(string aSaveName, string aTitle) : SSingleton<T> where T : SVersionPackage<T>, new()
{
    public SVersion Version { get; } = new();

    /// <summary>Takes the stamp with the higher number, the packaged one when both are equal.</summary>
    public async Task Load()
    {
        var packaged = await SStoredMessage.LoadPackaged(PbLevelVersionPackage.Parser, aSaveName, logger, IsStamped);
        if (packaged is not null)
            Log($"Load {aTitle} From Package: {{0}}({{1}}) At: {{2}}", packaged.Version);
        var cached = SStoredMessage.Load(PbLevelVersionPackage.Parser, aSaveName, IsStamped);
        if (cached is null)
        {
            Setup(packaged);
            logger.Debug($"Setup {aTitle} With Pacakge(Pacakge Data Only)");
            return;
        }
        Log($"Load {aTitle} From Cache: {{0}}({{1}}) At: {{2}}", cached.Version);
        var newer = (packaged?.Version?.Num ?? 0) < cached.Version.Num;
        Setup(newer ? cached : packaged);
        logger.Debug(newer ? $"Setup {aTitle} With Cache" : $"Setup {aTitle} With Pacakge");
    }

    /// <summary>Takes and keeps a stamp with a higher number.</summary>
    public void Update(PbLevelVersionPackage? aPbData)
    {
        if (aPbData?.Version is not { } now || Version.Num >= now.Num)
            return;
        logger.DebugFormat(
            $"Update {aTitle}: {{0}}({{1}}) At: {{2}} -> {{3}}({{4}}) At: {{5}}",
            Version.Num, Version.V, STime.ToLocalString(Version.At), now.Num, now.V, STime.ToLocalString(now.At));
        SStorage.Inst.TrySaveFile(aSaveName, aPbData.ToByteArray());
        Setup(aPbData);
    }

    public void Setup(PbLevelVersionPackage? aPbData) => Version.Setup(aPbData?.Version);

    private static bool IsStamped(PbLevelVersionPackage aPbData) => aPbData.Version is not null;

    private static void Log(string format, PbVersion? version) =>
        logger.DebugFormat(format, version?.Num, version?.V, STime.ToLocalString(version?.At ?? 0));
}

/// <summary>The version of the levels that come with a login.</summary>
public sealed class SDefaultLevelVersionPackage() : SVersionPackage<SDefaultLevelVersionPackage>(SaveName, "Default Level Version Package")
{
    public const string SaveName = "defaultLevelVersionPackage.dat";

    /// <summary>Forgets what a login brought.</summary>
    public void Reset() => SStorage.Inst.DeleteFile(SaveName);
}
