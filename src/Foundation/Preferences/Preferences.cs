/*
 * Offers typed access to named sets of preferences and caches one object per name for the current
 * host. GetPreferences looks in that cache and has the factory make a set that is missing. The
 * typed getters and setters lead to the abstract GetObject and SetObject, which a subclass
 * supplies; arrays pass through them as one joined text. Register a factory before the first
 * request for a set it should make, because cached sets are not made again.
 */
using Quill.Common;

namespace tern.Prefs;

/// <summary>A named set of small typed values, kept on the device. Call <see cref="Save"/> after what must survive.</summary>
public abstract class Preferences(string name)
{
    public const string GLOBAL_NAME = "_GLOBAL_";

    /// <summary>Holds them all, in the game's folder.</summary>
    public const string FileName = "preferences.json";

    /// <summary>
    /// SetArray joins without escaping, so the text of an item must not contain it.
    /// </summary>
    public const string ARRAY_SEPARATOR = "|";
    private static readonly SPerHost<Sets> Hosts = new(static host => new Sets(host));

    public string Name { get; } = string.IsNullOrEmpty(name) ? GLOBAL_NAME : name;

    public static Preferences GetPreferences(string name)
    {
        var sets = Hosts.Current;
        if (!sets.cache.TryGetValue(name, out var set)) sets.cache.Add(name, set = sets.Factory.Create(name));
        return set;
    }

    public static Preferences GetGlobalPreferences() => GetPreferences(GLOBAL_NAME);

    public static void Register(IFactory factory) => Hosts.Current.Factory = factory;

    public static void SaveAll()
    {
        foreach (var set in Hosts.Current.cache.Values) set.Save();
    }

    /// <summary>
    /// Reaches the sets requested so far, as the cache knows no others. Clearing it makes the next
    /// request build a new object.
    /// </summary>
    public static void DeleteAll()
    {
        foreach (var set in Hosts.Current.cache.Values) set.Delete();
        Hosts.Current.cache.Clear();
    }

    public abstract object? GetObject(string key, Type type, object? defaultValue);
    public abstract void SetObject(string key, object? value);
    public abstract bool ContainsKey(string key);
    public abstract void Remove(string key);
    public abstract void RemoveAll();
    public abstract void Save();

    /// <summary>
    /// The cast unboxes, so GetObject must return exactly the type asked for: a boxed long for an
    /// int would throw InvalidCastException.
    /// </summary>
    public virtual T? GetObject<T>(string key, T? defaultValue = default) => (T?)GetObject(key, typeof(T), defaultValue);

    /// <summary>
    /// The cast to object picks the abstract overload; without it the method would call itself
    /// without end.
    /// </summary>
    public virtual void SetObject<T>(string key, T value) => SetObject(key, (object?)value);

    /// <summary>
    /// Read as int, "1|2|3" becomes an array of three. Items go through a new DefaultSerializer,
    /// not the set's own, and a part that does not fit the type throws NotSupportedException
    /// instead of giving the default.
    /// </summary>
    public virtual Array? GetArray(string key, Type type, Array? defaultValue)
    {
        var text = GetString(key);
        if (string.IsNullOrEmpty(text)) return defaultValue;
        var serializer = new DefaultSerializer();
        var items = text.Split(ARRAY_SEPARATOR);
        var values = Array.CreateInstance(type, items.Length);
        for (var i = 0; i < items.Length; i++) values.SetValue(serializer.Deserialize(items[i], type), i);
        return values;
    }

    /// <summary>
    /// An empty array becomes an empty text, for which GetArray returns its default. Items must not
    /// be null, since Serialize asks each for its type.
    /// </summary>
    public virtual void SetArray(string key, Array values)
    {
        var serializer = new DefaultSerializer();
        SetString(key, string.Join(ARRAY_SEPARATOR, values.Cast<object>().Select(serializer.Serialize)));
    }

    public virtual T[]? GetArray<T>(string key, T[]? defaultValue = null) => (T[]?)GetArray(key, typeof(T), defaultValue);

    public virtual void SetArray<T>(string key, T[] values) where T : notnull => SetArray(key, (Array)values);

    public virtual void Delete()
    {
        RemoveAll();
        Save();
    }

    /// <summary>
    /// The type of the default decides what is read: an int here and in GetInt means
    /// GetObject&lt;int&gt;.
    /// </summary>
    public string? GetString(string key, string? defaultValue = null) => GetObject(key, defaultValue);
    public void SetString(string key, string? value) => SetObject(key, value);
    public bool GetBool(string key, bool defaultValue = false) => GetObject(key, defaultValue);
    public void SetBool(string key, bool value) => SetObject(key, value);
    public int GetInt(string key, int defaultValue = 0) => GetObject(key, defaultValue);
    public void SetInt(string key, int value) => SetObject(key, value);
    public long GetLong(string key, long defaultValue = 0) => GetObject(key, defaultValue);
    public void SetLong(string key, long value) => SetObject(key, value);
    public float GetFloat(string key, float defaultValue = 0) => GetObject(key, defaultValue);
    public void SetFloat(string key, float value) => SetObject(key, value);
    public double GetDouble(string key, double defaultValue = 0) => GetObject(key, defaultValue);
    public void SetDouble(string key, double value) => SetObject(key, value);

    private sealed class Sets(SHost host)
    {
        public readonly Dictionary<string, Preferences> cache = [];

        // Made when it is needed: its key is a file, and whoever registers another factory wants none.
        public IFactory Factory
        {
            // All sets of this factory share one store and so one file. The null makes
            // AbstractFactory use a DefaultSerializer.
            get => field ??= new KeyValuePreferencesFactory(
                new KeyValueStore(Path.Combine(host.Folders.Data, FileName)), null,
                DefaultEncryptor.OfThisInstallation);
            set;
        }
    }
}

public interface IFactory
{
    Preferences Create(string name);
}
