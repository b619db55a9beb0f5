namespace Quill.UI.Binding;

/// <summary>The services of data binding, by their type.</summary>
public sealed class ServiceContainer
{
    private static readonly SPerHost<ServiceContainer> Hosts = new(static _ => new ServiceContainer());
    private readonly Dictionary<Type, object> services = [];

    /// <summary>Those of the running game.</summary>
    public static ServiceContainer Current => Hosts.Current;

    public void Register<T>(T service) where T : class => services[typeof(T)] = service;

    public T? Resolve<T>() where T : class => services.GetValueOrDefault(typeof(T)) as T;
}

/// <summary>Services that start and stop together.</summary>
public abstract class ServiceBundle(ServiceContainer container)
{
    public void Start() => OnStart(container);

    public void Stop() => OnStop(container);

    protected abstract void OnStart(ServiceContainer container);

    protected abstract void OnStop(ServiceContainer container);
}

/// <summary>Makes the object through which a binding reads, writes or hears one member of a target.</summary>
public interface ITargetProxyFactory
{
    /// <summary>None leaves the member to the next factory.</summary>
    ITargetProxy? CreateProxy(object target, BindingDescription description);
}

/// <summary>The factories of target proxies, asked from the highest priority down.</summary>
public sealed class TargetProxyFactoryRegister : ITargetProxyFactory
{
    private readonly List<(int Priority, ITargetProxyFactory Factory)> factories = [];

    public void Register(ITargetProxyFactory factory, int priority)
    {
        var at = factories.FindIndex(other => other.Priority < priority);
        factories.Insert(at < 0 ? factories.Count : at, (priority, factory));
    }

    public ITargetProxy? CreateProxy(object target, BindingDescription description)
    {
        foreach (var (_, factory) in factories)
            if (factory.CreateProxy(target, description) is { } proxy) return proxy;
        return null;
    }
}

/// <summary>Data binding itself, for plain properties and fields of any target.</summary>
public sealed class BindingServiceBundle(ServiceContainer container) : ServiceBundle(container)
{
    protected override void OnStart(ServiceContainer container)
    {
        var register = new TargetProxyFactoryRegister();
        register.Register(new MemberProxyFactory(), 0);
        container.Register(register);
    }

    protected override void OnStop(ServiceContainer container)
    {
    }

    private sealed class MemberProxyFactory : ITargetProxyFactory
    {
        public ITargetProxy? CreateProxy(object target, BindingDescription description) =>
            TargetMember.Find(target.GetType(), description.TargetName) switch
            {
                System.Reflection.PropertyInfo property => new PropertyTargetProxy(target, property),
                System.Reflection.FieldInfo field => new FieldTargetProxy(target, field),
                _ => null,
            };
    }
}
