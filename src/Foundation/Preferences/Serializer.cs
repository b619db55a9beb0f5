/*
 * Turns single values into text and back for the preference sets. DefaultSerializer keeps a list
 * of encoders and, for each value, walks it from the highest priority down until one supports the
 * type and does not throw. The built-in ones take simple values first, then Version, and leave
 * other objects to JSON. A lock guards the list, so encoders can be added or removed while other
 * threads use the serializer.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace tern.Prefs;

public interface ISerializer
{
    void AddTypeEncoder(ITypeEncoder encoder);
    void RemoveTypeEncoder(ITypeEncoder encoder);
    object? Deserialize(string text, Type type);
    string Serialize(object value);
}

/// <summary>
/// IsSupport is asked before Encode or Decode. An exception from those two passes the value on to
/// the next encoder, while one from IsSupport goes to the caller.
/// </summary>
public interface ITypeEncoder
{
    int Priority { get; set; }
    bool IsSupport(Type type);
    string Encode(object value);
    object? Decode(Type type, string text);
}

/// <summary>Turns values into text with the first encoder that manages, highest priority first.</summary>
public class DefaultSerializer : ISerializer
{
    private readonly Lock _lock = new();
    private readonly List<ITypeEncoder> encoders = [new PrimitiveTypeEncoder(), new VersionTypeEncoder(), new JsonTypeEncoder()];

    public void AddTypeEncoder(ITypeEncoder encoder)
    {
        lock (_lock)
        {
            if (encoders.Contains(encoder)) return;
            encoders.Add(encoder);
            // Priority is read only here, so a change to it after adding has no effect until
            // another encoder is added. Encoders of equal priority have no fixed order.
            encoders.Sort(static (a, b) => b.Priority.CompareTo(a.Priority));
        }
    }

    public void RemoveTypeEncoder(ITypeEncoder encoder)
    {
        lock (_lock) encoders.Remove(encoder);
    }

    public string Serialize(object value) => First(value.GetType(), encoder => encoder.Encode(value), out var text)
        ? text!
        : throw new NotSupportedException($"Unsupported type, this value \"{value}\" cannot be serialized");

    public object? Deserialize(string text, Type type) => First(type, encoder => encoder.Decode(type, text), out var value)
        ? value
        : throw new NotSupportedException($"This value \"{text}\" cannot be converted to the type \"{type.Name}\"");

    /// <summary>
    /// Reading "3000000000" as int overflows in PrimitiveTypeEncoder, the other two do not support
    /// int, and so the result is false and Deserialize throws NotSupportedException.
    /// </summary>
    private bool First<T>(Type type, Func<ITypeEncoder, T> use, out T? result)
    {
        lock (_lock)
        {
            foreach (var encoder in encoders)
            {
                if (!encoder.IsSupport(type)) continue;
                try
                {
                    result = use(encoder);
                    return true;
                }
                catch (Exception)
                {
                    // The next encoder may manage.
                }
            }
        }
        result = default;
        return false;
    }
}

/// <summary>Numbers and dates in one form, whatever the language of the device.</summary>
public class PrimitiveTypeEncoder : ITypeEncoder
{
    public int Priority { get; set; } = 1000;

    /// <summary>
    /// An enum reports the type code of its underlying number, but Convert.ChangeType cannot make
    /// one from text. It is therefore left to JSON, which writes DayOfWeek.Friday as 5.
    /// </summary>
    public bool IsSupport(Type type) => Type.GetTypeCode(type) is not (TypeCode.Empty or TypeCode.Object or TypeCode.DBNull)
        && !type.IsEnum;

    public string Encode(object value) => value switch
    {
        DateTime time => time.ToString("O", CultureInfo.InvariantCulture),
        double number => number.ToString("R", CultureInfo.InvariantCulture),
        float number => number.ToString("R", CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    /// <summary>
    /// RoundtripKind keeps a UTC time in UTC; a plain Parse would turn it into local time.
    /// </summary>
    public object Decode(Type type, string text) => type == typeof(DateTime)
        ? DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind)
        : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
}

public class VersionTypeEncoder : ITypeEncoder
{
    public int Priority { get; set; } = 999;

    public bool IsSupport(Type type) => type == typeof(Version);

    public string Encode(object value) => value.ToString()!;

    public object Decode(Type type, string text) => Version.Parse(text);
}

public class JsonTypeEncoder : ITypeEncoder
{
    /// <summary>
    /// JSON leaves public fields out by default, so a struct made only of them would be written as
    /// {}.
    /// </summary>
    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    public int Priority { get; set; } = -1000;

    /// <summary>
    /// Lists and arrays are refused, so with the built-in encoders they end in
    /// NotSupportedException; Preferences stores arrays through SetArray.
    /// </summary>
    public bool IsSupport(Type type) => !type.IsPrimitive && !type.IsAssignableTo(typeof(IEnumerable));

    public string Encode(object value) => JsonSerializer.Serialize(value, value.GetType(), Fields);

    public object? Decode(Type type, string text) => JsonSerializer.Deserialize(text, type, Fields);
}
