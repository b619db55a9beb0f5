namespace Tern.Engine;

/// <summary>One finger that pushes a picture about. It begins once the finger has moved, and yields to a second one.</summary>
public sealed class SwipeGesture : Gesture
{
    private readonly List<Pointer> fingers = [];

    public override void Reset()
    {
        fingers.Clear();
        base.Reset();
    }

    protected internal override void Press(Pointer pointer)
    {
        fingers.Add(pointer);
        if (IsRunning) End(Focus);
    }

    protected internal override void Move(Pointer pointer)
    {
        if (fingers.Count != 1 || fingers[0] != pointer) return;
        if (IsRunning) Continue(pointer.Point);
        else if (pointer.HasMoved) Begin(pointer.Point);
    }

    protected internal override void Release(Pointer pointer)
    {
        if (fingers.Remove(pointer) && IsRunning) End(Focus);
    }
}
