using System.Numerics;

namespace Tern.Engine.Tests;

public class GestureTests : MotionTest
{
    private readonly ScriptedInput hand = new();
    private readonly Gestures gestures;

    public GestureTests()
    {
        gestures = Gestures.Current;
        gestures.Source = hand;
    }

    [Fact]
    public void A_drag_begins_with_the_button_and_follows_one_finger()
    {
        var drag = Listen(new DragGesture());
        hand.Down(new(10, 10));
        Pass(0.1);
        Assert.Equal(["Began 10"], Calls);

        hand.Down(new(500, 500), finger: 1);
        hand.Move(new(12, 10));
        hand.Move(new(600, 500), finger: 1);
        hand.Up(new(20, 10));
        hand.Up(new(600, 500), finger: 1);
        Pass(0.1);
        Assert.Equal(["Began 10", "Executing 12", "Executing 20", "Ended 20"], Calls);
        Assert.Equal(GestureState.Possible, drag.State);
    }

    [Fact]
    public void A_refused_drag_hears_nothing_more_of_its_touch()
    {
        var drag = Listen(new DragGesture());
        drag.Updated += _ => drag.Reset();
        hand.Down(new(10, 10));
        hand.Move(new(50, 10));
        hand.Up(new(50, 10));
        hand.Down(new(70, 10));
        Pass(0.1);
        Assert.Equal(["Began 10", "Began 70"], Calls);
    }

    [Fact]
    public void A_drag_that_is_broken_off_ends_where_it_began()
    {
        Listen(new DragGesture());
        hand.Down(new(10, 10));
        hand.Move(new(500, 10));
        hand.Cancel();
        Pass(0.1);
        Assert.Equal("Ended 10", Calls[^1]);
    }

    [Fact]
    public void What_the_interface_takes_does_not_reach_the_board()
    {
        gestures.Pressed += pointer => pointer.Target = pointer.Point.Y > 1000 ? "button" : null;
        Listen(new DragGesture());
        Listen(new TapGesture { Accepts = pointer => (string?)pointer.Target == "button" });
        hand.Tap(new(1, 2000));
        hand.Tap(new(2, 5));
        Pass(0.1);
        Assert.Equal(["Ended 1", "Began 2", "Ended 2"], Calls);
    }

    [Fact]
    public void Swipe_and_pinch_share_a_picture()
    {
        var scale = 2f;
        Listen(new SwipeGesture());
        var pinch = new PinchGesture();
        pinch.Updated += _ => scale += pinch.ScaleDelta;
        gestures.Add(pinch);

        hand.Down(new(100, 0));
        hand.Move(new(105, 0));
        Pass(0.1);
        Assert.Empty(Calls);
        hand.Move(new(130, 0));
        hand.Move(new(140, 0));
        hand.Down(new(240, 0), finger: 1);
        Pass(0.1);
        Assert.Equal(["Began 130", "Executing 140", "Ended 140"], Calls);

        hand.Move(new(290, 0), finger: 1);
        hand.Up(new(290, 0), finger: 1);
        hand.Wheel(-2, new(0, 0));
        Pass(0.1);
        Assert.Equal(2.3f, scale, 0.001f);
        Assert.Equal(3, Calls.Count);
    }

    private T Listen<T>(T gesture) where T : Gesture
    {
        gesture.Updated += _ => Calls.Add($"{gesture.State} {gesture.Focus.X}");
        gestures.Add(gesture);
        return gesture;
    }
}
