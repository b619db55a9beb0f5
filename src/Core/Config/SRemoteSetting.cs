using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// Named values that the game server keeps for a player, at hand offline too. Values set here are marked until a commit
/// has queued them.
/// </summary>
public sealed class SRemoteSetting : SSingleton<SRemoteSetting>, IPlayerFeature
{
    public const string saveName = "remoteSetting.dat";

    public SDictionary<string, bool> Bools { get; } = new();
    public SDictionary<string, string> Strings { get; } = new();
    public SDictionary<string, long> Ints { get; } = new();
    public SDictionary<string, float> Floats { get; } = new();

    // Keys changed here and not yet sent, in the order of their first change.
    public List<string> CacheBools { get; } = [];
    public List<string> CacheStrings { get; } = [];
    public List<string> CacheInts { get; } = [];
    public List<string> CacheFloats { get; } = [];

    public PbSetting PbData => new() { Bools = { Bools }, Strings = { Strings }, Ints = { Ints }, Floats = { Floats } };

    public bool IsOnline => true;

    public string Commands => "/api/tern/setting/";

    // It has a file of its own.
    void IPlayerFeature.Save(PbSave aSave)
    {
    }

    void IPlayerFeature.Load(PbSave aSave)
    {
    }

    protected override void onInit() => Load();

    public bool Load()
    {
        if (SStoredMessage.Load(PbSetting.Parser, saveName) is { } stored)
        {
            Setup(stored);
            return true;
        }
        logger.Debug("Remote Setting Data not Exists.");
        return false;
    }

    /// <summary>Merges what a login brought and keeps it.</summary>
    public void Setup(PbGameData? aPbData)
    {
        if (aPbData is null)
            return;
        Setup(aPbData.Setting);
        Save(false);
    }

    /// <summary>Takes every value of the message; keys that it lacks stay.</summary>
    public void Setup(PbSetting? aPbData)
    {
        if (aPbData is null)
            return;
        Merge(Bools, aPbData.Bools);
        Merge(Strings, aPbData.Strings);
        Merge(Ints, aPbData.Ints);
        Merge(Floats, aPbData.Floats);
    }

    /// <summary>Writes the file, and with <paramref name="aCommit"/> sends what was changed here.</summary>
    public void Save(bool aCommit)
    {
        // In this order: whoever is killed between the two gets a value back that was sent, but nobody would send one that was only written.
        if (aCommit) Commit();
        SStorage.Inst.TrySaveFile(saveName, PbData.ToByteArray());
    }

    /// <summary>Forgets the settings of a player who leaves this device.</summary>
    public void Reset()
    {
        Bools.Clear();
        Strings.Clear();
        Ints.Clear();
        Floats.Clear();
        ClearChanges();
        SStorage.Inst.DeleteFile(saveName);
    }

    public void SetBool(string aKey, bool aValue) => Set(Bools, CacheBools, aKey, aValue);
    public void SetString(string aKey, string aValue) => Set(Strings, CacheStrings, aKey, aValue);
    public void SetInt(string aKey, long aValue) => Set(Ints, CacheInts, aKey, aValue);
    public void SetFloat(string aKey, float aValue) => Set(Floats, CacheFloats, aKey, aValue);

    public bool GetBool(string aKey, bool aDefault) => Bools.GetValueOrDefault(aKey, aDefault);
    public string GetString(string aKey, string aDefault) => Strings.GetValueOrDefault(aKey, aDefault);
    public long GetInt(string aKey, long aDefault) => Ints.GetValueOrDefault(aKey, aDefault);
    public float GetFloat(string aKey, float aDefault) => Floats.GetValueOrDefault(aKey, aDefault);

    private void Commit()
    {
        if (CacheBools.Count + CacheStrings.Count + CacheInts.Count + CacheFloats.Count == 0)
            return;
        var changed = new PbSettingSetRequest
        {
            Bools = { Changed(Bools, CacheBools) },
            Strings = { Changed(Strings, CacheStrings) },
            Ints = { Changed(Ints, CacheInts) },
            Floats = { Changed(Floats, CacheFloats) },
        };
        if (SConfigServer.Current.SetSettings(changed))
            ClearChanges();
    }

    private void ClearChanges()
    {
        CacheBools.Clear();
        CacheStrings.Clear();
        CacheInts.Clear();
        CacheFloats.Clear();
    }

    private static void Set<T>(SDictionary<string, T> values, List<string> changed, string key, T value)
    {
        values[key] = value;
        if (!changed.Contains(key))
            changed.Add(key);
    }

    private static void Merge<T>(SDictionary<string, T> values, IDictionary<string, T> from)
    {
        foreach (var (key, value) in from)
            values[key] = value;
    }

    private static Dictionary<string, T> Changed<T>(SDictionary<string, T> values, List<string> changed) =>
        changed.ToDictionary(key => key, key => values[key]!);
}
