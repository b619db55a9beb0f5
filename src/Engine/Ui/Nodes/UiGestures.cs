namespace Tern.Engine.Ui;

public static class UiGestures
{
    /// <summary>
    /// Lets a gesture hear the touches that begin on a node or on what lies in it, for as long as the node lives. The
    /// node must take touches itself where nothing lies in it.
    /// </summary>
    public static T On<T>(this T gesture, UiNode node) where T : Gesture
    {
        gesture.Accepts = pointer => Holds(node, pointer.Target as UiNode);
        if (gesture is PinchGesture pinch) pinch.AcceptsWheel = point => Holds(node, UiRoot.Current.NodeAt(point));
        var gestures = Gestures.Current;
        gestures.Add(gesture);
        node.Destroyed += () => gestures.Remove(gesture);
        return gesture;
    }

    private static bool Holds(UiNode node, UiNode? inner)
    {
        while (inner != null && inner != node) inner = inner.Parent;
        return inner != null;
    }
}
