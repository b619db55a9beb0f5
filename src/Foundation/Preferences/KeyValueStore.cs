using System.Text.Json;
using System.Text.Json.Serialization;

namespace tern.Prefs;

/// <summary>The one store of texts under keys that all preference sets share. Without a path it lives in memory.</summary>
public sealed class KeyValueStore(string? path)
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(KeyValueStore));
    private readonly Dictionary<string, string> values = (path == null ? null : Quill.Common.SafeFile.Read(path,
        static bytes => JsonSerializer.Deserialize(bytes, KeyValueJson.Default.DictionaryStringString))) ?? [];
    private bool changed;

    public string? Get(string key) => values.GetValueOrDefault(key);

    public bool Has(string key) => values.ContainsKey(key);

    public void Set(string key, string value)
    {
        if (values.TryGetValue(key, out var held) && held == value) return;
        values[key] = value;
        changed = true;
    }

    public void Delete(string key) => changed |= values.Remove(key);

    public void Save()
    {
        if (!changed || path == null) return;
        try
        {
            Quill.Common.SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(values, KeyValueJson.Default.DictionaryStringString));
            changed = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Error("Preferences could not be saved.", e);
        }
    }
}

/// <summary>Made at build: the game asks for a preference before it shows anything.</summary>
[JsonSerializable(typeof(Dictionary<string, string>))]
internal sealed partial class KeyValueJson : JsonSerializerContext;
