using System.ComponentModel;
using System.Linq.Expressions;
using System.Runtime.CompilerServices;
using CommunityToolkit.Mvvm.ComponentModel;
using CommunityToolkit.Mvvm.Messaging;
using CommunityToolkit.Mvvm.Messaging.Messages;

namespace Quill.UI.ViewModels;

/// <summary>
/// The base of view models: change notices per property, which can also go out on a message bus, and disposal.
/// </summary>
public abstract class SViewModelBase : ObservableObject, IViewModel
{
    private static readonly ILog log = LogManager.GetLogger(typeof(SViewModelBase));

    protected SViewModelBase()
        : this(null)
    {
    }

    protected SViewModelBase(IMessenger? messenger) => Messenger = messenger;

    ~SViewModelBase() => Dispose(false);

    /// <summary>Where changes are broadcast; none keeps them here.</summary>
    public virtual IMessenger? Messenger { get; set; }

    public virtual void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
    }

    /// <summary>Stores a value; true, and a change notice, only when it is another one.</summary>
    protected bool Set<T>(ref T field, T newValue, [CallerMemberName] string propertyName = "", bool broadcast = false) =>
        Set(ref field, newValue, new PropertyChangedEventArgs(propertyName), broadcast);

    protected bool Set<T>(ref T field, T newValue, Expression<Func<T>> propertyExpression, bool broadcast = false)
    {
        if (propertyExpression.Body is not MemberExpression property)
            throw new ArgumentException("The expression names no property.", nameof(propertyExpression));
        return Set(ref field, newValue, new PropertyChangedEventArgs(property.Member.Name), broadcast);
    }

    protected bool Set<T>(ref T field, T newValue, PropertyChangedEventArgs eventArgs, bool broadcast = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, newValue)) return false;
        var oldValue = field;
        field = newValue;
        OnPropertyChanged(eventArgs);
        if (broadcast) Broadcast(oldValue, newValue, eventArgs.PropertyName!);
        return true;
    }

    protected void Broadcast<T>(T oldValue, T newValue, string propertyName)
    {
        try
        {
            Messenger?.Send(new PropertyChangedMessage<T>(this, propertyName, oldValue, newValue));
        }
        catch (Exception e)
        {
            log.WarnFormat("Set property '{0}', broadcast messages failure.Exception:{1}", propertyName, e);
        }
    }
}
