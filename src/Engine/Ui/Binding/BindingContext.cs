/*
 * Keeps the bindings of one node and gives them its current view model. A value set on
 * BindingContext goes on to its bindings; a DataBinding then drops its old watch, starts a new one
 * if its mode asks for it, and copies the value across once. It reaches the view model through the
 * SourceExpression of its description and the target through a proxy. That proxy comes from the
 * TargetProxyFactoryRegister, so the register has to be in the ServiceContainer before a
 * DataBinding is made.
 */
namespace Quill.UI.Binding;

/// <summary>A live tie between a target and a view model.</summary>
public interface IBinding : IDisposable
{
    object? DataContext { get; set; }
}

/// <summary>The view model of one node and all that is bound to it.</summary>
public sealed class BindingContext : IDisposable
{
    /// <summary>
    /// Keys need not be unique: one key can stand for a group that Clear(key) ends together, and
    /// null is the key of those added without one.
    /// </summary>
    private readonly List<(object? Key, IBinding Binding)> bindings = [];
    private object? dataContext;

    public object? DataContext
    {
        get => dataContext;
        set
        {
            // Setting the same object again refreshes nothing; only another reference makes the
            // bindings start over.
            if (ReferenceEquals(dataContext, value)) return;
            dataContext = value;
            foreach (var (_, binding) in bindings) binding.DataContext = value;
        }
    }

    public void Add(IBinding binding, object? key = null)
    {
        bindings.Add((key, binding));
        // A binding that comes late catches up at once, so it does not matter whether the view
        // model or the binding is set first.
        binding.DataContext = dataContext;
    }

    public void Add(object target, BindingDescription description, object? key = null) => Add(new DataBinding(target, description), key);

    public void Clear(object? key)
    {
        // Disposing comes before removal, since after it nothing here would hold the bindings that
        // still have to let go of their events.
        foreach (var (_, binding) in bindings.Where(entry => Equals(entry.Key, key))) binding.Dispose();
        bindings.RemoveAll(entry => Equals(entry.Key, key));
    }

    public void Clear()
    {
        foreach (var (_, binding) in bindings) binding.Dispose();
        bindings.Clear();
    }

    public void Dispose()
    {
        Clear();
        dataContext = null;
    }
}

internal sealed class DataBinding : IBinding
{
    private readonly BindingDescription description;
    private readonly ITargetProxy proxy;
    private readonly BindingMode mode;
    private object? dataContext;
    private IDisposable? watch;
    private bool passing;

    public DataBinding(object target, BindingDescription description)
    {
        this.description = description;
        var register = ServiceContainer.Current.Resolve<TargetProxyFactoryRegister>()
            ?? throw new InvalidOperationException("The data binding service is not initialized.");
        proxy = register.CreateProxy(target, description)
            ?? throw new InvalidOperationException($"\"{description.TargetName}\" of {target.GetType().Name} cannot be bound.");
        // A mode given in the description wins; only Default leaves the choice to the proxy.
        mode = description.Mode == BindingMode.Default ? proxy.DefaultMode : description.Mode;
        if (mode is BindingMode.TwoWay or BindingMode.OneWayToSource && proxy is IReadableProxy readable) readable.ValueChanged += ToSource;
    }

    public object? DataContext
    {
        get => dataContext;
        set
        {
            dataContext = value;
            // The old watch must end first, or the former view model would go on writing to the
            // target.
            watch?.Dispose();
            watch = null;
            if (value == null || description.Source is not { } source) return;
            if (mode is BindingMode.TwoWay or BindingMode.OneWay) watch = source.Watch(value, ToTarget);
            // OneWayToSource begins by writing the target's value into the view model; the other
            // modes fill the target. OneTime has no watch, yet it is filled again whenever a view
            // model is set.
            if (mode == BindingMode.OneWayToSource) ToSource();
            else ToTarget();
        }
    }

    public void Dispose()
    {
        watch?.Dispose();
        watch = null;
        if (proxy is IReadableProxy readable) readable.ValueChanged -= ToSource;
        proxy.Dispose();
    }

    private void ToTarget() => Pass(static (self, source) => self.proxy.SetValue(self.description.Source!.Read(source)));

    private void ToSource() => Pass(static (self, source) => self.description.Source?.Write(source, ((IReadableProxy)self.proxy).GetValue()));

    /// <summary>One side hears of its own change; it must not start over.</summary>
    private void Pass(Action<DataBinding, object> pass)
    {
        // In TwoWay, a change of the target writes the source, whose change event calls ToTarget
        // while passing is still true; that call ends here instead of going round in a circle.
        if (passing || dataContext == null) return;
        passing = true;
        try
        {
            pass(this, dataContext);
        }
        finally
        {
            // Reset even when a getter or setter throws, or this binding would stay silent from
            // then on.
            passing = false;
        }
    }
}
