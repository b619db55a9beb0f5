using System.Numerics;

namespace Tern.Engine;

/// <summary>Two fingers whose places to each other mean something.</summary>
public abstract class PairGesture : Gesture
{
    private readonly List<Pointer> fingers = [];

    protected internal override bool IsTrying => base.IsTrying || fingers.Count > 0;

    private Vector2 Span => fingers[1].Point - fingers[0].Point;

    private Vector2 Middle => (fingers[0].Point + fingers[1].Point) / 2;

    public override void Reset()
    {
        fingers.Clear();
        base.Reset();
    }

    protected internal override void Press(Pointer pointer)
    {
        fingers.Add(pointer);
        if (fingers.Count != 2) return;
        Grip(Span);
        Begin(Middle);
    }

    protected internal override void Move(Pointer pointer)
    {
        if (!IsRunning || fingers.IndexOf(pointer) is < 0 or > 1) return;
        Turn(Span);
        Continue(Middle);
    }

    protected internal override void Release(Pointer pointer)
    {
        var index = fingers.IndexOf(pointer);
        if (index < 0) return;
        fingers.RemoveAt(index);
        if (!IsRunning || index > 1) return;
        Rest();
        End(Focus);
    }

    /// <summary>Both fingers are down, so far from the first to the second.</summary>
    protected abstract void Grip(Vector2 span);

    /// <summary>One of them has moved.</summary>
    protected abstract void Turn(Vector2 span);

    /// <summary>The last update brings no change.</summary>
    protected abstract void Rest();
}
