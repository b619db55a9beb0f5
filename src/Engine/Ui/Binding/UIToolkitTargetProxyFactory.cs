using System.Reflection;
using Tern.Engine.Ui;

namespace Quill.UI.Binding;

/// <summary>Registers what data binding must know of the interface.</summary>
public class UIToolkitBindingServiceBundle(ServiceContainer container) : ServiceBundle(container)
{
    private const int Priority = 20;

    protected override void OnStart(ServiceContainer container)
    {
        var register = container.Resolve<TargetProxyFactoryRegister>() ?? throw new InvalidOperationException(
            "The data binding service is not initialized. Create and start its service bundle first.");
        register.Register(new UIToolkitTargetProxyFactory(), Priority);
    }

    protected override void OnStop(ServiceContainer container)
    {
    }
}

/// <summary>Knows the events of nodes, and members whose changes an event tells.</summary>
public class UIToolkitTargetProxyFactory : ITargetProxyFactory
{
    public ITargetProxy? CreateProxy(object target, BindingDescription description)
    {
        var type = target.GetType();
        var member = TargetMember.Find(type, description.TargetName) ?? throw new MissingMemberException(type.FullName, description.TargetName);
        UiListener? trigger = null;
        if (description.UpdateTrigger is { Length: > 0 } name)
        {
            var found = (MemberInfo?)type.GetProperty(name) ?? type.GetField(name) ?? throw new MissingMemberException(type.FullName, name);
            trigger = Read(found, target) as UiListener;
            if (trigger == null) return null;
        }
        return member switch
        {
            PropertyInfo or FieldInfo when TypeOf(member) == typeof(UiListener) =>
                new UIToolkitEventProxy(target, Read(member, target) as UiListener ?? throw new NullReferenceException(member.Name)),
            PropertyInfo property when trigger != null => new UIToolkitPropertyProxy(target, property, trigger),
            FieldInfo field when trigger != null => new UIToolkitFieldProxy(target, field, trigger),
            _ => null,
        };
    }

    private static Type? TypeOf(MemberInfo member) => (member as PropertyInfo)?.PropertyType ?? (member as FieldInfo)?.FieldType;

    private static object? Read(MemberInfo member, object target) =>
        member is PropertyInfo property ? property.GetValue(target) : ((FieldInfo)member).GetValue(target);
}

/// <summary>A property of a node whose changes one of its events tells.</summary>
public class UIToolkitPropertyProxy(object target, PropertyInfo property, UiListener? listener) : PropertyTargetProxy(target, property)
{
    public override BindingMode DefaultMode => BindingMode.TwoWay;

    protected override void DoSubscribeForValueChange(object target) => listener?.Add(OnValueChanged);

    protected override void DoUnsubscribeForValueChange(object target) => listener?.Remove(OnValueChanged);
}

/// <summary>A field of a node whose changes one of its events tells.</summary>
public class UIToolkitFieldProxy(object target, FieldInfo info, UiListener? listener) : FieldTargetProxy(target, info)
{
    public override BindingMode DefaultMode => BindingMode.TwoWay;

    protected override void DoSubscribeForValueChange(object target) => listener?.Add(OnValueChanged);

    protected override void DoUnsubscribeForValueChange(object target) => listener?.Remove(OnValueChanged);
}
