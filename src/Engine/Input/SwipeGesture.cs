using System.Numerics;

namespace Tern.Engine;

/// <summary>
/// Fingers that push a picture about; without a rule, a single one. It begins once a finger has moved, and yields to
/// one too many.
/// </summary>
public sealed class SwipeGesture : Gesture
{
    private readonly List<Pointer> fingers = [];

    public int MinimumTouches { get; init; } = 1;

    public int MaximumTouches { get; init; } = 1;

    protected internal override bool IsTrying => base.IsTrying || fingers.Count > 0;

    private bool HasItsFingers => fingers.Count >= MinimumTouches && fingers.Count <= MaximumTouches;

    private Vector2 Middle
    {
        get
        {
            var sum = Vector2.Zero;
            foreach (var finger in fingers) sum += finger.Point;
            return sum / fingers.Count;
        }
    }

    public override void Reset()
    {
        fingers.Clear();
        base.Reset();
    }

    protected internal override void Press(Pointer pointer)
    {
        fingers.Add(pointer);
        Regrip();
    }

    protected internal override void Move(Pointer pointer)
    {
        if (!HasItsFingers || !fingers.Contains(pointer)) return;
        if (IsRunning) Continue(Middle);
        else if (pointer.HasMoved) Begin(Middle);
    }

    protected internal override void Release(Pointer pointer)
    {
        if (fingers.Remove(pointer)) Regrip();
    }

    /// <summary>The middle of other fingers lies elsewhere, but the picture has not moved.</summary>
    private void Regrip()
    {
        if (!IsRunning) return;
        if (HasItsFingers) Focus = Middle;
        else End(Focus);
    }
}
