using System.Xml.Linq;

namespace tern.Game;

/// <summary>Feeds the packages of layouts from the packaged files into the interface.</summary>
public sealed class SUIPackages
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SUIPackages));
    private static readonly SPerHost<SUIPackages> instances = new(static _ => new SUIPackages());
    private readonly SDictionary<string, byte[]> loaders = [];
    private readonly Dictionary<string, Task<(byte[] Description, XElement Layouts)>> reading = [];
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

    /// <summary>Reads a package ahead, beside whatever else goes on.</summary>
    public void Prepare(string aPackageName)
    {
        if (Find(aPackageName) is { } path) reading[aPackageName] = Task.Run(() => Read(path));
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
        if (!reading.Remove(aPackageName, out var read))
        {
            if (Find(aPackageName) is not { } path) return false;
            read = Read(path);
        }
        var (description, layouts) = await read;
        if (description.Length == 0) return false;
        UiPackages.Current.Add(aPackageName, layouts);
        loaders[aPackageName] = description;
        return true;
    }

    public bool UnloadPackage(string aPackageName)
    {
        if (!loaders.ContainsKey(aPackageName)) return false;
        UiPackages.Current.Remove(aPackageName);
        return loaders.Remove(aPackageName);
    }

    private string? Find(string name) => $"{address}/{name}_vlm.bytes" is var path && SPkgStorage.Inst.FileExists(path) ? path : null;

    private static async Task<(byte[], XElement)> Read(string path)
    {
        var description = await SPkgStorage.Inst.LoadFile(path);
        return (description, description.Length == 0 ? new XElement("package") : UiPackages.Unpack(description));
    }
}
