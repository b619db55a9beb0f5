using System.Collections;
using System.Globalization;
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tern.Pack;

/// <summary>
/// Fills messages from their JSON form and remembers on which line each came from. Unlike an ordinary JSON parser it
/// goes on after a mistake, so that one build names them all.
/// </summary>
public sealed class MessageReader(PackContext context)
{
    /// <summary>Every message read so far with its source, containers before their contents.</summary>
    public List<(IMessage Message, SourceNode Source)> Messages { get; } = [];

    /// <summary>Sets the fields that <paramref name="source"/> names. Several files may fill one message, each field once.</summary>
    public void Merge(IMessage message, SourceNode source)
    {
        Messages.Add((message, source));
        if (!Expect(source, JsonTokenType.StartObject, "an object"))
            return;
        foreach (var (name, value) in source.Members)
        {
            var field = message.Descriptor.FindFieldByName(name);
            if (field is null)
                Report(value, $"{message.Descriptor.Name} has no field \"{name}\"");
            else if (IsSet(field, message))
                Report(value, $"\"{name}\" is given twice");
            else
                Set(message, field, value);
        }
    }

    public void Report(SourceNode at, string text) => context.Error(at.File, at.Line, text);

    private void Set(IMessage message, FieldDescriptor field, SourceNode value)
    {
        if (field.IsMap)
        {
            if (!Expect(value, JsonTokenType.StartObject, "an object"))
                return;
            var map = (IDictionary)field.Accessor.GetValue(message);
            var (keyField, valueField) = (field.MessageType.FindFieldByNumber(1), field.MessageType.FindFieldByNumber(2));
            foreach (var (name, entry) in value.Members)
            {
                var key = Scalar(keyField, name);
                if (key is null)
                    Report(entry, $"\"{name}\" is no key of \"{field.Name}\"");
                else if (map.Contains(key))
                    Report(entry, $"\"{name}\" is given twice");
                else if (Value(valueField, entry) is { } item)
                    map.Add(key, item);
            }
        }
        else if (field.IsRepeated)
        {
            if (!Expect(value, JsonTokenType.StartArray, "a list"))
                return;
            var list = (IList)field.Accessor.GetValue(message);
            foreach (var entry in value.Items)
            {
                if (Value(field, entry) is { } item)
                    list.Add(item);
            }
        }
        else if (Value(field, value) is { } single)
        {
            field.Accessor.SetValue(message, single);
        }
    }

    private object? Value(FieldDescriptor field, SourceNode source)
    {
        if (field.FieldType == FieldType.Message)
        {
            var message = field.MessageType.Parser.ParseFrom(ByteString.Empty);
            Merge(message, source);
            return message;
        }
        var (kind, wanted) = field.FieldType switch
        {
            FieldType.String => (JsonTokenType.String, "a text"),
            FieldType.Bool => (source.Kind == JsonTokenType.False ? JsonTokenType.False : JsonTokenType.True, "true or false"),
            _ => (JsonTokenType.Number, "a number"),
        };
        if (!Expect(source, kind, wanted))
            return null;
        var value = field.FieldType == FieldType.Bool ? source.Kind == JsonTokenType.True : Scalar(field, source.Text);
        if (value is null)
            Report(source, $"{source.Text} does not fit \"{field.Name}\"");
        return value;
    }

    private static object? Scalar(FieldDescriptor field, string text)
    {
        var culture = CultureInfo.InvariantCulture;
        return field.FieldType switch
        {
            FieldType.String => text,
            FieldType.Int32 => int.TryParse(text, NumberStyles.AllowLeadingSign, culture, out var number) ? number : null,
            FieldType.Int64 => long.TryParse(text, NumberStyles.AllowLeadingSign, culture, out var number) ? number : null,
            FieldType.Float => float.TryParse(text, NumberStyles.Float, culture, out var number) ? number : null,
            FieldType.Double => double.TryParse(text, NumberStyles.Float, culture, out var number) ? number : null,
            _ => throw new NotSupportedException($"{field.FullName} is of a kind that sources never hold"),
        };
    }

    private static bool IsSet(FieldDescriptor field, IMessage message) => field.Accessor.GetValue(message) switch
    {
        ICollection collection => collection.Count > 0,
        IMessage => true,
        null or "" or false or 0 or 0L or 0f or 0d => false,
        _ => true,
    };

    private bool Expect(SourceNode source, JsonTokenType kind, string wanted)
    {
        if (source.Kind != kind)
            Report(source, $"{wanted} is expected here");
        return source.Kind == kind;
    }
}
