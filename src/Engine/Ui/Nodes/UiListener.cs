namespace Tern.Engine.Ui;

/// <summary>One event of a node, as a member that screens subscribe to and data bindings find by its name.</summary>
public sealed class UiListener
{
    private Action? callbacks;

    public bool IsEmpty => callbacks == null;

    public void Add(Action callback) => callbacks += callback;

    public void Remove(Action callback) => callbacks -= callback;

    /// <summary>Leaves this callback as the only one, for parts that are used again.</summary>
    public void Set(Action? callback) => callbacks = callback;

    public void Fire() => callbacks?.Invoke();
}
