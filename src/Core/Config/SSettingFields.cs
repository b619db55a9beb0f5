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
    private readonly List<(FieldDescriptor Field, Mirror Property)> pairs = [];

    public SSettingFields(MessageDescriptor message)
    {
        foreach (var field in message.Fields.InFieldNumberOrder().Where(field => field.FieldType != FieldType.Message))
        {
            if (typeof(T).GetProperty(field.PropertyName) is { } property)
                pairs.Add((field, Reflect(property)));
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
            property.Set(target, value is RepeatedField<int> list ? list.ToList() : value);
        }
    }

    /// <summary>Fills the mirrored fields of a new message.</summary>
    public void Write(T source, IMessage target)
    {
        foreach (var (field, property) in pairs)
        {
            var value = property.Get(source);
            if (field.IsRepeated)
                ((RepeatedField<int>)field.Accessor.GetValue(target)).AddRange((List<int>)value);
            else
                field.Accessor.SetValue(target, value);
        }
    }

    /// <summary>By delegates: reflection would compile a piece of code for each property, and hold up the game's start.</summary>
    private static Mirror Reflect(PropertyInfo property) => property.PropertyType switch
    {
        var type when type == typeof(int) => new Mirror<int>(property),
        var type when type == typeof(long) => new Mirror<long>(property),
        var type when type == typeof(bool) => new Mirror<bool>(property),
        var type when type == typeof(string) => new Mirror<string>(property),
        var type when type == typeof(List<int>) => new Mirror<List<int>>(property),
        _ => new MirrorOfAny(property),
    };

    private abstract class Mirror
    {
        public abstract object Get(T source);

        public abstract void Set(T target, object value);
    }

    private sealed class Mirror<TValue>(PropertyInfo property) : Mirror where TValue : notnull
    {
        private readonly Func<T, TValue> get = property.GetMethod!.CreateDelegate<Func<T, TValue>>();
        private readonly Action<T, TValue>? set = property.SetMethod?.CreateDelegate<Action<T, TValue>>();

        public override object Get(T source) => get(source);

        public override void Set(T target, object value) => set!(target, (TValue)value);
    }

    /// <summary>Messages carry enumerations as numbers.</summary>
    private sealed class MirrorOfAny(PropertyInfo property) : Mirror
    {
        public override object Get(T source) => property.GetValue(source) is Enum value ? Convert.ToInt32(value) : property.GetValue(source)!;

        public override void Set(T target, object value) =>
            property.SetValue(target, property.PropertyType.IsEnum ? Enum.ToObject(property.PropertyType, value) : value);
    }
}
