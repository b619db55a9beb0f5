using System.Numerics;

namespace tern.Game;

// Two fingers or the wheel make the room larger, one pushes it about.
public sealed partial class SHomeDecorationWindow
{
    private const float LeastScale = 1.5f;
    private const float MostScale = 3.5f;

    /// <summary>So much of the room always stays in view.</summary>
    private const float Edge = 200;

    private void WatchFingers()
    {
        var pinch = new PinchGesture().On(UI.m_goHome);
        pinch.Updated += gesture =>
        {
            TakeFingers(gesture);
            var node = view.Node;
            node.Scale = new Vector2(Math.Clamp(node.Scale.X + pinch.ScaleDelta, LeastScale, MostScale));
        };
        new SwipeGesture().On(UI.m_goHome).Updated += gesture =>
        {
            TakeFingers(gesture);
            MoveRoom(view.Node, gesture.Delta);
        };
    }

    /// <summary>A finger that moves the room presses nothing in it.</summary>
    private void TakeFingers(Gesture gesture)
    {
        if (gesture.State != GestureState.Began) return;
        foreach (var finger in Gestures.Current.Pointers)
            if (finger.Target is UiNode) UiRoot.Steal(finger, UI.m_goHome.m_rect);
    }

    /// <summary>Each direction for itself: a step that would lead too far is not made.</summary>
    private static void MoveRoom(UiNode node, Vector2 by)
    {
        var (half, centre) = (node.Size * node.Scale / 2, new Vector2(node.X, node.Y) + node.Size / 2);
        var (wide, high) = (UiRoot.Current.Width, UiRoot.Current.Height);
        if (Allows(centre.X + by.X, half.X, wide)) node.X += by.X;
        if (Allows(centre.Y + by.Y, half.Y, high)) node.Y += by.Y;
    }

    private static bool Allows(float centre, float half, float room) => centre + half > Edge && centre - half < room - Edge;
}
