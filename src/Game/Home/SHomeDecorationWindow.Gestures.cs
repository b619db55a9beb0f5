namespace tern.Game;

// Two fingers or the wheel make the room larger, one pushes it about.
public sealed partial class SHomeDecorationWindow
{
    private void WatchFingers()
    {
        var pinch = new PinchGesture().On(UI.m_goHome);
        pinch.Updated += gesture =>
        {
            TakeFingers(gesture);
            view.Stand.Zoom(pinch.ScaleDelta, gesture.Focus - gesture.Delta, gesture.Focus);
        };
        new SwipeGesture().On(UI.m_goHome).Updated += gesture =>
        {
            TakeFingers(gesture);
            view.Stand.Push(gesture.Delta);
        };
    }

    /// <summary>A finger that moves the room presses nothing in it.</summary>
    private void TakeFingers(Gesture gesture)
    {
        if (gesture.State != GestureState.Began) return;
        foreach (var finger in Gestures.Current.Pointers)
            if (finger.Target is UiNode) UiRoot.Steal(finger, UI.m_goHome.m_rect);
    }
}
