/*
 * Stores the values of one named set in a KeyValueStore, which several sets may share, and
 * supplies factories that build such sets. A value is serialized, encrypted if there is an
 * encryptor, and put in the store; reading takes the same steps backwards. The set also keeps a
 * list of its keys, in memory and in the store, because RemoveAll and Take find the values through
 * it. Changes reach the disk only with Save.
 */
using System.Text;

namespace tern.Prefs;

/// <summary>A set in the shared store: its values encrypted under "name.key", its key list plain beside them.</summary>
public class KeyValuePreferences : Preferences
{
    /// <summary>
    /// A set "audio" with the keys "volume" and "mute" holds "volume,mute" under "audio._KEYS_". A
    /// key must be free of commas, as LoadKeys splits there.
    /// </summary>
    private const string KEYS = "_KEYS_";
    private static readonly ILog logger = LogManager.GetLogger(typeof(KeyValuePreferences));
    private readonly KeyValueStore store;
    private readonly ISerializer serializer;
    private readonly IEncryptor? encryptor;
    private readonly List<string> keys = [];

    public KeyValuePreferences(string name, KeyValueStore store, ISerializer serializer, IEncryptor? encryptor) : base(name)
    {
        this.store = store;
        this.serializer = serializer;
        this.encryptor = encryptor;
        // Must come last: it reads the store that was just assigned.
        LoadKeys();
    }

    public override object? GetObject(string key, Type type, object? defaultValue)
    {
        var stored = store.Get(Key(key));
        if (string.IsNullOrEmpty(stored)) return defaultValue;
        // Bad Base64, a failing decryption and text that does not fit the type all end in the
        // catch. The caller gets the default, and the stored text stays as it is.
        try
        {
            return serializer.Deserialize(Decrypt(stored), type);
        }
        catch (Exception e)
        {
            logger.Error($"The stored value of {Name}.{key} is damaged: {e.GetType().Name}.");
            return defaultValue;
        }
    }

    public override void SetObject(string key, object? value)
    {
        // The value is serialized before the store is touched, so one that the serializer rejects
        // changes neither the store nor the key list.
        store.Set(Key(key), Encrypt(value == null ? "" : serializer.Serialize(value)));
        if (keys.Contains(key)) return;
        keys.Add(key);
        SaveKeys();
    }

    /// <summary>
    /// Asks the store, not the key list. A key that holds an empty text counts as present, though
    /// GetObject gives the default for it.
    /// </summary>
    public override bool ContainsKey(string key) => store.Has(Key(key));

    public override void Remove(string key)
    {
        store.Delete(Key(key));
        if (keys.Remove(key)) SaveKeys();
    }

    public override void RemoveAll()
    {
        foreach (var key in keys) store.Delete(Key(key));
        keys.Clear();
        SaveKeys();
    }

    /// <summary>
    /// Writes the whole store, so pending changes of other sets that share it are saved too.
    /// </summary>
    public override void Save() => store.Save();

    /// <summary>Takes the place of another set with the same encryption.</summary>
    public void Take(KeyValuePreferences other)
    {
        RemoveAll();
        keys.AddRange(other.keys);
        // The text is carried over without being decrypted; just the name in front of the key
        // changes.
        foreach (var key in keys) store.Set(Key(key), other.store.Get(other.Key(key)) ?? "");
        SaveKeys();
    }

    private string Key(string key) => $"{Name}.{key}";

    private void LoadKeys() => keys.AddRange((store.Get(Key(KEYS)) ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries));

    private void SaveKeys()
    {
        if (keys.Count == 0) store.Delete(Key(KEYS));
        else store.Set(Key(KEYS), string.Join(',', keys));
    }

    private string Encrypt(string text) =>
        encryptor == null ? text : Convert.ToBase64String(encryptor.Encode(Encoding.UTF8.GetBytes(text)));

    private string Decrypt(string text) =>
        encryptor == null ? text : Encoding.UTF8.GetString(encryptor.Decode(Convert.FromBase64String(text)));
}

/// <summary>Makes sets that write their values in one way.</summary>
public abstract class AbstractFactory(ISerializer? serializer, IEncryptor? encryptor) : IFactory
{
    /// <summary>
    /// Without a serializer, one DefaultSerializer serves all sets of this factory.
    /// </summary>
    protected ISerializer Serializer { get; } = serializer ?? new DefaultSerializer();
    protected IEncryptor? Encryptor { get; } = encryptor;

    public abstract Preferences Create(string name);
}

public class KeyValuePreferencesFactory(KeyValueStore store, ISerializer? serializer, IEncryptor? encryptor) : AbstractFactory(serializer, encryptor)
{
    public override KeyValuePreferences Create(string name) => new KeyValuePreferences(name, store, Serializer, Encryptor);
}

/// <summary>A set in a file "prefs.dat" of its own, in a folder with its name.</summary>
public class BinaryFilePreferences(string folder, string name, ISerializer serializer, IEncryptor? encryptor)
    : KeyValuePreferences(name, new KeyValueStore(Path.Combine(folder, name, "prefs.dat")), serializer, encryptor);

public class BinaryFilePreferencesFactory(string folder, ISerializer? serializer, IEncryptor encryptor) : AbstractFactory(serializer, encryptor)
{
    public override Preferences Create(string name) => new BinaryFilePreferences(folder, name, Serializer, Encryptor);
}
