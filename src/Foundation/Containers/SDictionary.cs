using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace tern.Game;

/// <summary>A map that is stored as two parallel lists, "keys" and "values".</summary>
[JsonConverter(typeof(SSerializableDictionaryConverter))]
public class SSerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue>, ISSerializableDictionary where TKey : notnull
{
    public List<TKey> keys = [];
    public List<TValue> values = [];

    IList ISSerializableDictionary.Keys { get => keys; set => keys = (List<TKey>)value; }

    IList ISSerializableDictionary.Values { get => values; set => values = (List<TValue>)value; }

    public virtual void OnBeforeSerialize()
    {
        keys.Clear();
        values.Clear();
        foreach (var (key, value) in this)
        {
            keys.Add(key);
            values.Add(value);
        }
    }

    public virtual void OnAfterDeserialize()
    {
        Clear();
        for (var i = 0; i < keys.Count && i < values.Count; i++) base[keys[i]] = values[i];
    }
}

/// <summary>
/// Reading a missing key first stores the value type's default under it. Not to be done while enumerating:
/// <see cref="Dictionary{TKey,TValue}.TryGetValue"/> asks without storing.
/// </summary>
[JsonConverter(typeof(SSerializableDictionaryConverter))]
public class SDictionary<TKey, TValue> : SSerializableDictionary<TKey, TValue> where TKey : notnull
{
    [MaybeNull]
    public new TValue this[TKey key]
    {
        get
        {
            if (TryGetValue(key, out var value)) return value;
            Add(key, default!);
            return default!;
        }
        set => base[key] = value!;
    }
}

internal interface ISSerializableDictionary
{
    IList Keys { get; set; }
    IList Values { get; set; }
    void OnBeforeSerialize();
    void OnAfterDeserialize();
}

internal sealed class SSerializableDictionaryConverter : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => typeToConvert.IsAssignableTo(typeof(ISSerializableDictionary));

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(typeToConvert))!;

    private sealed class Converter<T> : JsonConverter<T> where T : ISSerializableDictionary, new()
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var map = new T();
            using var document = JsonDocument.ParseValue(ref reader);
            if (document.RootElement.TryGetProperty("keys", out var keys))
                map.Keys = (IList)keys.Deserialize(map.Keys.GetType(), options)!;
            if (document.RootElement.TryGetProperty("values", out var values))
                map.Values = (IList)values.Deserialize(map.Values.GetType(), options)!;
            map.OnAfterDeserialize();
            return map;
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
        {
            value.OnBeforeSerialize();
            writer.WriteStartObject();
            writer.WritePropertyName("keys");
            JsonSerializer.Serialize(writer, value.Keys, value.Keys.GetType(), options);
            writer.WritePropertyName("values");
            JsonSerializer.Serialize(writer, value.Values, value.Values.GetType(), options);
            writer.WriteEndObject();
        }
    }
}
