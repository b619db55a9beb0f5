namespace Tern.Engine;

/// <summary>
/// One finger that takes something along. It begins when the finger goes down, without a way or a wait before it.
/// </summary>
public sealed class DragGesture : Gesture
{
    private Pointer? finger;

    public override void Reset()
    {
        finger = null;
        base.Reset();
    }

    protected internal override void Press(Pointer pointer)
    {
        if (finger != null) return;
        finger = pointer;
        Begin(pointer.Point);
    }

    protected internal override void Move(Pointer pointer)
    {
        if (pointer == finger) Continue(pointer.Point);
    }

    protected internal override void Release(Pointer pointer) => Finish(pointer, pointer.Point);

    /// <summary>A drag that was broken off ends where it began, so that what was taken along goes home.</summary>
    protected internal override void Cancel(Pointer pointer) => Finish(pointer, pointer.Start);

    private void Finish(Pointer pointer, System.Numerics.Vector2 place)
    {
        if (pointer != finger) return;
        finger = null;
        End(place);
    }
}
