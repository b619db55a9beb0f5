using System.Numerics;

namespace Tern.Engine;

/// <summary>
/// The touches, mouse and keys of one host. Once per frame the source is read; the interface hears of each touch
/// first, then the gestures, in the order in which they were added. Points are in units of the virtual screen.
/// </summary>
public sealed class Gestures : IInputSink
{
    /// <summary>How far a finger may shake before it moves.</summary>
    public const float Slack = 16;

    private static readonly SPerHost<Gestures> Hosts = new(static host => new Gestures(host));

    private readonly List<Pointer> pointers = [];
    private readonly List<Gesture> gestures = [];

    private Gestures(SHost host) => host.Loop.Updating += () =>
    {
        for (var i = 0; i < gestures.Count; i++) gestures[i].Pass(host.Loop.DeltaTime);
        Settle();
        Source?.Read(this);
    };

    public static Gestures Current => Hosts.Current;

    /// <summary>Set its <see cref="Pointer.Target"/> to take the touch.</summary>
    public event Action<Pointer>? Pressed;

    public event Action<Pointer>? Moved;

    public event Action<Pointer>? Released;

    /// <summary>The touch ended without a release; nothing may come of it.</summary>
    public event Action<Pointer>? Cancelled;

    /// <summary>The mouse is there with no button down.</summary>
    public event Action<Vector2>? Hovered;

    /// <summary>The wheel turned by so many notches over a point. True takes it from the gestures.</summary>
    public event Func<float, Vector2, bool>? Scrolled;

    public event Action<string>? TextTyped;

    public event Action<InputKey>? KeyPressed;

    /// <summary>Where the input comes from; none means that nobody touches anything.</summary>
    public IInputSource? Source { get; set; }

    public IReadOnlyList<Pointer> Pointers => pointers;

    public void Add(Gesture gesture)
    {
        if (gestures.Contains(gesture)) return;
        gestures.Add(gesture);
        gesture.Owner = this;
    }

    /// <summary>The gesture hears nothing more; one that runs is reset.</summary>
    public void Remove(Gesture gesture)
    {
        if (gestures.Remove(gesture)) gesture.Reset();
    }

    /// <summary>Ends all touches without a release, as when a screen covers the game.</summary>
    public void CancelAll()
    {
        while (pointers.Count > 0) ((IInputSink)this).Cancel(pointers[^1].Id);
    }

    void IInputSink.Down(int id, Vector2 point)
    {
        if (Find(id) != null) return;
        var pointer = new Pointer(id, point);
        pointers.Add(pointer);
        Pressed?.Invoke(pointer);
        for (var i = 0; i < gestures.Count; i++)
            if (gestures[i].Accepts(pointer)) gestures[i].Approach(pointer);
        Settle();
        for (var i = 0; i < gestures.Count; i++)
            if (gestures[i].Accepts(pointer)) gestures[i].Touch(pointer);
        Settle();
    }

    void IInputSink.Move(int id, Vector2 point)
    {
        if (Find(id) is not { } pointer || pointer.Point == point) return;
        pointer.Delta = point - pointer.Point;
        pointer.Point = point;
        pointer.HasMoved |= Vector2.Distance(pointer.Start, point) > Slack;
        Moved?.Invoke(pointer);
        for (var i = 0; i < gestures.Count; i++) gestures[i].Move(pointer);
        Settle();
    }

    void IInputSink.Up(int id, Vector2 point)
    {
        ((IInputSink)this).Move(id, point);
        if (Find(id) is not { } pointer) return;
        pointers.Remove(pointer);
        Released?.Invoke(pointer);
        for (var i = 0; i < gestures.Count; i++) gestures[i].Release(pointer);
        Settle();
    }

    void IInputSink.Cancel(int id)
    {
        if (Find(id) is not { } pointer) return;
        pointers.Remove(pointer);
        Cancelled?.Invoke(pointer);
        for (var i = 0; i < gestures.Count; i++) gestures[i].Cancel(pointer);
        Settle();
    }

    void IInputSink.Hover(Vector2 point) => Hovered?.Invoke(point);

    void IInputSink.Wheel(float notches, Vector2 point)
    {
        if (Scrolled?.Invoke(notches, point) == true) return;
        for (var i = 0; i < gestures.Count; i++) gestures[i].Wheel(notches, point);
    }

    void IInputSink.Text(string text) => TextTyped?.Invoke(text);

    void IInputSink.Key(InputKey key) => KeyPressed?.Invoke(key);

    /// <summary>Whether no gesture runs that excludes this one.</summary>
    internal bool IsFreeFor(Gesture gesture)
    {
        foreach (var other in gestures)
            if (other.Excludes(gesture)) return false;
        return true;
    }

    /// <summary>Lets those fail that had to wait for this gesture or cannot run beside it.</summary>
    internal void Recognise(Gesture gesture)
    {
        foreach (var other in gestures) other.YieldTo(gesture);
    }

    private void Settle()
    {
        for (var i = 0; i < gestures.Count; i++) gestures[i].Settle();
    }

    private Pointer? Find(int id)
    {
        foreach (var pointer in pointers)
            if (pointer.Id == id) return pointer;
        return null;
    }
}
