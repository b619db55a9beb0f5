using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Collections;
using Google.Protobuf.Reflection;

namespace tern.Game;

/// <summary>
/// The fields of a message that an object mirrors in properties of the same name: one list of names instead of one line
/// for each field and direction. Sub-messages and maps are left to the object.
/// </summary>
public sealed class SSettingFields<T> where T : class
{
    private readonly List<(FieldDescriptor Field, PropertyInfo Property)> pairs = [];

    public SSettingFields(MessageDescriptor message)
    {
        foreach (var field in message.Fields.InFieldNumberOrder().Where(field => field.FieldType != FieldType.Message))
        {
            if (typeof(T).GetProperty(field.PropertyName) is { } property)
                pairs.Add((field, property));
        }
    }

    /// <summary>Sets every mirrored property, or only those whose new value <paramref name="take"/> accepts.</summary>
    public void Copy(IMessage source, T target, Func<object, bool>? take = null)
    {
        foreach (var (field, property) in pairs)
        {
            var value = field.Accessor.GetValue(source);
            if (take is not null && !take(value))
                continue;
            if (value is RepeatedField<int> list)
                value = list.ToList();
            else if (property.PropertyType.IsEnum)
                value = Enum.ToObject(property.PropertyType, value);
            property.SetValue(target, value);
        }
    }

    /// <summary>Fills the mirrored fields of a new message.</summary>
    public void Write(T source, IMessage target)
    {
        foreach (var (field, property) in pairs)
        {
            var value = property.GetValue(source)!;
            if (field.IsRepeated)
                ((RepeatedField<int>)field.Accessor.GetValue(target)).AddRange((List<int>)value);
            else
                field.Accessor.SetValue(target, value is Enum ? Convert.ToInt32(value) : value);
        }
    }
}
