namespace Tern.Engine;

/// <summary>One finger that goes down and up in the same place. Only its end is reported.</summary>
public sealed class TapGesture : Gesture
{
    private Pointer? finger;

    public override void Reset()
    {
        finger = null;
        base.Reset();
    }

    protected internal override void Press(Pointer pointer) => finger ??= pointer;

    protected internal override void Release(Pointer pointer)
    {
        if (pointer != finger) return;
        finger = null;
        if (!pointer.HasMoved) End(pointer.Point);
    }

    protected internal override void Cancel(Pointer pointer)
    {
        if (pointer == finger) finger = null;
    }
}
