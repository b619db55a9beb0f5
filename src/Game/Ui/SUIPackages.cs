using Quill.Common;

namespace tern.Game;

/// <summary>Feeds the packages of layouts from the packaged files into the interface.</summary>
public sealed class SUIPackages
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SUIPackages));
    private static readonly SPerHost<SUIPackages> instances = new(static _ => new SUIPackages());
    private readonly SDictionary<string, byte[]> loaders = [];
    private string address = "";

    private SUIPackages()
    {
    }

    public static SUIPackages Inst => instances.Current;

    public void SetAddress(string aAddress)
    {
        address = aAddress;
        logger.DebugFormat("SetAddress: {0}", aAddress);
    }

    /// <summary>False when there is no such package; a later call tries again.</summary>
    public async Task<bool> LoadPackage(string aPackageName)
    {
        if (loaders.ContainsKey(aPackageName))
        {
            logger.WarnFormat("Pacakge: {0} is loaded", aPackageName);
            return true;
        }
        logger.DebugFormat("Load Pacakge: {0}", aPackageName);
        var key = $"{address}/{aPackageName}_vlm.bytes";
        if (!SPkgStorage.Inst.FileExists(key)) return false;
        var description = await SPkgStorage.Inst.LoadFile(key);
        if (description.Length == 0) return false;
        UiPackages.Current.Add(aPackageName, description);
        loaders[aPackageName] = description;
        return true;
    }

    public bool UnloadPackage(string aPackageName)
    {
        if (!loaders.ContainsKey(aPackageName)) return false;
        UiPackages.Current.Remove(aPackageName);
        return loaders.Remove(aPackageName);
    }
}
