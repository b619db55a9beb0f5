/*
 * Gives a binding one uniform way to set, read and hear a member of a target. MemberTargetProxy
 * converts incoming values with TargetMember.Fit and leaves the reflection to its property and
 * field subclasses. It listens to the target only while someone listens to it. Once a target node
 * is destroyed, reads give null and writes do nothing.
 */
using System.ComponentModel;
using System.Globalization;
using System.Reflection;
using Tern.Engine.Ui;

namespace Quill.UI.Binding;

public enum BindingMode
{
    /// <summary>
    /// Not a direction of its own: DataBinding replaces it by the DefaultMode of the proxy.
    /// </summary>
    Default = 0,
    TwoWay = 1,
    OneWay = 2,
    OneTime = 3,
    OneWayToSource = 4,
}

/// <summary>One member of a target as a binding sees it.</summary>
public interface ITargetProxy : IDisposable
{
    /// <summary>What the member takes.</summary>
    Type Type { get; }

    BindingMode DefaultMode { get; }

    void SetValue(object? value);
}

/// <summary>A member that can also be read, and that may tell when it changes.</summary>
public interface IReadableProxy : ITargetProxy
{
    event Action? ValueChanged;

    object? GetValue();
}

/// <summary>Keeps the target, and gives it back as long as it lives.</summary>
public abstract class TargetProxyBase(object target) : ITargetProxy
{
    public abstract Type Type { get; }

    public virtual BindingMode DefaultMode => BindingMode.OneWay;

    /// <summary>
    /// Subclasses should go through this and not keep the target themselves, for it turns null once
    /// a node is destroyed. A target that is no node is returned unchanged.
    /// </summary>
    protected object? Target => target is UiNode { IsDestroyed: true } ? null : target;

    public abstract void SetValue(object? value);

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
    }
}

/// <summary>Reads and writes a property or field of the target.</summary>
public abstract class MemberTargetProxy : TargetProxyBase, IReadableProxy
{
    private readonly string name;
    private Action? valueChanged;

    protected MemberTargetProxy(object target, string name) : base(target) => this.name = name;

    public event Action? ValueChanged
    {
        add
        {
            // Only the first listener hooks the target, so the check must come before the handler
            // is added; with two listeners the target is still subscribed once.
            if (valueChanged == null && Target is { } target) DoSubscribeForValueChange(target);
            valueChanged += value;
        }
        remove
        {
            valueChanged -= value;
            // Here the order is reversed: the handler goes first, and the target is let go when
            // none is left.
            if (valueChanged == null && Target is { } target) DoUnsubscribeForValueChange(target);
        }
    }

    public object? GetValue() => Target is { } target ? Read(target) : null;

    /// <summary>
    /// Sealed so that Write receives a value that has been through Fit; a subclass changes Write
    /// instead.
    /// </summary>
    public sealed override void SetValue(object? value)
    {
        if (Target is { } target) Write(target, TargetMember.Fit(value, Type));
    }

    protected abstract object? Read(object target);

    protected abstract void Write(object target, object? value);

    /// <summary>
    /// A target without INotifyPropertyChanged announces nothing by itself. A subclass can hook
    /// another event here and call OnValueChanged from it, with the matching unhook in
    /// DoUnsubscribeForValueChange.
    /// </summary>
    protected virtual void DoSubscribeForValueChange(object target)
    {
        if (target is INotifyPropertyChanged source) source.PropertyChanged += OnPropertyChanged;
    }

    protected virtual void DoUnsubscribeForValueChange(object target)
    {
        if (target is INotifyPropertyChanged source) source.PropertyChanged -= OnPropertyChanged;
    }

    protected void OnValueChanged() => valueChanged?.Invoke();

    private void OnPropertyChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (string.IsNullOrEmpty(change.PropertyName) || change.PropertyName == name) OnValueChanged();
    }
}

public class PropertyTargetProxy(object target, PropertyInfo property) : MemberTargetProxy(target, property.Name)
{
    public override Type Type => property.PropertyType;

    protected override object? Read(object target) => property.GetValue(target);

    protected override void Write(object target, object? value) => property.SetValue(target, value);
}

public class FieldTargetProxy(object target, FieldInfo info) : MemberTargetProxy(target, info.Name)
{
    public override Type Type => info.FieldType;

    protected override object? Read(object target) => info.GetValue(target);

    protected override void Write(object target, object? value) => info.SetValue(target, value);
}

internal static class TargetMember
{
    /// <summary>The public member of that name, else the hidden one.</summary>
    public static MemberInfo? Find(Type type, string name)
    {
        var open = type.GetMember(name, BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static);
        // A name can also belong to a method or an event, and of several overloads the first is
        // taken; callers have to check the kind of member.
        if (open.Length > 0) return open[0];
        // Reflection does not list private members of a base class on the derived type, so each
        // class is searched by itself, from the type upwards; the nearest one wins.
        for (var at = type; at != null; at = at.BaseType)
            if (at.GetMember(name, BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly) is [var hidden, ..]) return hidden;
        return null;
    }

    /// <summary>The value as the member takes it: a number shown as text, for example.</summary>
    public static object? Fit(object? value, Type type)
    {
        // Null becomes "" for a string, 0 for an int, and stays null for a class or a nullable
        // value.
        if (value == null) return type == typeof(string) ? "" : type.IsValueType ? Activator.CreateInstance(type) : null;
        if (type.IsInstanceOfType(value)) return value;
        // The invariant culture keeps 1.5 as "1.5" whatever the language of the system.
        if (type == typeof(string)) return Convert.ToString(value, CultureInfo.InvariantCulture);
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        // ChangeType cannot convert to a nullable type, hence the plain one: "12" for an int?
        // becomes 12. A text that is no number throws. Enums, and values that are not
        // IConvertible, go on unchanged.
        return value is IConvertible && !plain.IsEnum ? Convert.ChangeType(value, plain, CultureInfo.InvariantCulture) : value;
    }
}
