/*
 * Lets a binding supply what happens when a UiListener fires. SetValue keeps one of three things,
 * a command, an invoker or a delegate, and OnEvent calls whichever is there. A command is also
 * watched, so that its target can be used only while the command can run; changes reported from
 * elsewhere are posted to the main loop. Disposing ends both the command's subscription and the
 * listener's.
 */
using System.Reflection;
using System.Windows.Input;
using Tern.Engine.Ui;

namespace Quill.UI.Binding;

/// <summary>Calls a method found by its name or by a script.</summary>
public interface IInvoker
{
    object? Invoke(params object?[] arguments);
}

/// <summary>An invoker that knows its method.</summary>
public interface IProxyInvoker : IInvoker
{
    MethodInfo? Method { get; }
}

/// <summary>Ties an event of the interface to a command, a method or a callback; a command also enables its node.</summary>
public class UIToolkitEventProxy : TargetProxyBase
{
    private const string WrongParameters = "Bind method failed.the parameter types do not match.";
    private static readonly ILog log = LogManager.GetLogger(typeof(UIToolkitEventProxy));
    /// <summary>
    /// Taken when the proxy is made, so that a command changing on another thread still finds the
    /// loop to post to.
    /// </summary>
    private readonly SMainLoop loop = SHost.Current.Loop;
    private readonly UiListener listener;
    private bool disposed;
    private ICommand? command;
    private IInvoker? invoker;
    private Delegate? handler;

    public UIToolkitEventProxy(object target, UiListener listener) : base(target)
    {
        this.listener = listener ?? throw new ArgumentNullException(nameof(listener));
        // This virtual call runs before the constructor body of a subclass, so an override of
        // BindEvent can rely on the listener but not on fields set in that body.
        BindEvent();
    }

    public override Type Type => typeof(UiListener);

    public override BindingMode DefaultMode => BindingMode.OneWay;

    public override void SetValue(object? value)
    {
        if (Target == null) return;
        // The former command must be let go before the fields are cleared, or it would go on
        // enabling and disabling the target.
        if (command != null) UnbindCommand(command);
        (command, invoker, handler) = (null, null, null);
        // The order counts: an IProxyInvoker is an IInvoker too, and would skip its parameter
        // check if the general case came first. Null or a value of another kind leaves the event
        // without an action.
        switch (value)
        {
            case ICommand next:
                command = next;
                BindCommand(next);
                UpdateTargetEnable();
                break;
            case IProxyInvoker method:
                // The fields are already empty at this point, so a refused method leaves nothing
                // bound.
                invoker = IsValid(method) ? method : throw new ArgumentException(WrongParameters);
                break;
            case Delegate callback:
                handler = IsValid(callback) ? callback : throw new ArgumentException(WrongParameters);
                break;
            case IInvoker script:
                invoker = script;
                break;
        }
    }

    /// <summary>The same for a value of a known type.</summary>
    public virtual void SetValue<T>(T value) => ((ITargetProxy)this).SetValue(value);

    protected override void Dispose(bool disposing)
    {
        if (disposed) return;
        if (command != null) UnbindCommand(command);
        command = null;
        UnbindEvent();
        disposed = true;
        base.Dispose(disposing);
    }

    protected virtual void BindEvent() => listener.Add(OnEvent);

    protected virtual void UnbindEvent() => listener.Remove(OnEvent);

    /// <summary>
    /// An Action fits by its type; another delegate type is accepted if its method returns nothing
    /// and takes no parameters.
    /// </summary>
    protected virtual bool IsValid(Delegate callback) =>
        callback is Action || (callback.Method.ReturnType == typeof(void) && callback.Method.GetParameters().Length == 0);

    /// <summary>
    /// An invoker that cannot name its method is let through, since there is nothing to check.
    /// </summary>
    protected virtual bool IsValid(IProxyInvoker method) =>
        method.Method is not { } known || (known.ReturnType == typeof(void) && known.GetParameters().Length == 0);

    protected virtual void OnEvent()
    {
        // An exception from the bound action is logged and stops here, so it does not reach the
        // listener that raised the event.
        try
        {
            if (command != null) command.Execute(null);
            else if (invoker != null) invoker.Invoke();
            else if (handler is Action plain) plain();
            else handler?.DynamicInvoke();
        }
        catch (Exception e)
        {
            log.ErrorFormat("{0}", e);
        }
    }

    /// <summary>A command may change on any thread; nodes change on the main one.</summary>
    protected virtual void OnCanExecuteChanged(object? sender, EventArgs change)
    {
        // When the loop is the current context, the target is updated at once; otherwise the
        // update waits until the loop runs it.
        if (SynchronizationContext.Current == loop) UpdateTargetEnable();
        else loop.Post(static proxy => ((UIToolkitEventProxy)proxy!).UpdateTargetEnable(), this);
    }

    protected virtual void UpdateTargetEnable()
    {
        // A posted update can arrive after the proxy was disposed or its command replaced by
        // something else, so both are checked again.
        if (disposed || command == null) return;
        // A button is handed the command itself; another node only has Touchable set to the
        // present answer of CanExecute.
        if (Target is UiButton button) button.Follow(command);
        else if (Target is UiNode node) node.Touchable = command.CanExecute(null);
    }

    protected virtual void BindCommand(ICommand? bound)
    {
        if (bound != null) bound.CanExecuteChanged += OnCanExecuteChanged;
    }

    protected virtual void UnbindCommand(ICommand? bound)
    {
        if (bound != null) bound.CanExecuteChanged -= OnCanExecuteChanged;
    }
}
