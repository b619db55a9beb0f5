namespace Quill.UI.Binding;

/// <summary>What a view model asks of its screen: to close, to show something, to ask the player.</summary>
public sealed class InteractionRequest(object sender)
{
    public event Action<object, InteractionEventArgs>? Raised;

    /// <param name="context">What the request is about.</param>
    /// <param name="callback">Called by the screen when it is done.</param>
    public void Raise(object? context = null, Action? callback = null) => Raised?.Invoke(sender, new InteractionEventArgs(context, callback));
}

public sealed class InteractionEventArgs(object? context, Action? callback) : EventArgs
{
    public object? Context => context;

    public Action? Callback => callback;
}
