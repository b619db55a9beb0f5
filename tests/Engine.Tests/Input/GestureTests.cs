/*
 * Plays scripted fingers to the gestures and compares what they report. The constructor makes the
 * scripted hand the source of Gestures.Current, and Listen or ListenToTaps registers a gesture
 * that writes each update into Calls. A test then queues touches, lets time go on with Pass, and
 * compares the whole record, in which the order of entries matters. Calls is never emptied within
 * a test, so later expectations include the earlier entries.
 */
namespace Tern.Engine.Tests;

public class GestureTests : MotionTest
{
    private readonly ScriptedInput hand = new();
    private readonly Gestures gestures;

    public GestureTests()
    {
        // The base constructor has run by now; a field initialiser would run before it.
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
        // The second finger leaves no trace, and lifting the first at a new place reports a last
        // step there before the end.
        Assert.Equal(["Began 10", "Executing 12", "Executing 20", "Ended 20"], Calls);
        Assert.Equal(GestureState.Possible, drag.State);
    }

    [Fact]
    public void A_refused_drag_hears_nothing_more_of_its_touch()
    {
        var drag = Listen(new DragGesture());
        // The reset happens inside the report of the beginning. The move and the lift of the same
        // touch must then stay silent, while the next touch begins afresh.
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
        // The end reports 10 and not 500, so whatever was dragged goes back to its start.
        Assert.Equal("Ended 10", Calls[^1]);
    }

    [Fact]
    public void What_the_interface_takes_does_not_reach_the_board()
    {
        // A press below 1000 gets a target, and the drag then leaves it alone. The first entry is
        // therefore the tap's, and the other two are the drag's.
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
        // Five units are too few to begin a swipe; the move to 130 is far enough.
        hand.Move(new(105, 0));
        Pass(0.1);
        Assert.Empty(Calls);
        hand.Move(new(130, 0));
        hand.Move(new(140, 0));
        // The second finger ends the swipe where it stands, at 140, and the pinch takes over from
        // there.
        hand.Down(new(240, 0), finger: 1);
        Pass(0.1);
        Assert.Equal(["Began 130", "Executing 140", "Ended 140"], Calls);

        hand.Move(new(290, 0), finger: 1);
        hand.Up(new(290, 0), finger: 1);
        hand.Wheel(-2, new(0, 0));
        Pass(0.1);
        // The fingers go from 100 apart to 150, half as much again, which adds 0.5. The wheel's
        // two notches back take 0.2 of that away, leaving 2 + 0.3.
        Assert.Equal(2.3f, scale, 0.001f);
        Assert.Equal(3, Calls.Count);
    }

    [Theory]
    [InlineData(1, "1 EndPending", "1 Ended")]
    [InlineData(2, "1 EndPending", "2 EndPending", "2 Ended")]
    [InlineData(3, "1 EndPending", "2 EndPending", "3 Ended")]
    public void Of_one_two_and_three_taps_only_one_is_recognised(int taps, params string[] expected)
    {
        var triple = ListenToTaps(3, null);
        // Each count waits for the next higher one: the single tap for the double, the double for
        // the triple. A tap that might become more is EndPending until the wait is over, and gets
        // no Ended if the higher count succeeds.
        ListenToTaps(1, ListenToTaps(2, triple));
        for (var i = 0; i < taps; i++)
        {
            hand.Tap(new(10, 10));
            Pass(0.2);
        }
        // Longer than the gaps of 0.2 between taps, so a pending tap has time to be decided.
        Pass(1);
        Assert.Equal(expected, Calls);
    }

    [Fact]
    public void Two_quick_taps_in_different_places_are_two_taps()
    {
        ListenToTaps(1, ListenToTaps(2, null));
        hand.Tap(new(10, 10));
        hand.Tap(new(900, 10));
        Pass(1);
        // The second tap is too far away to make a double, so the first is settled as a single and
        // the second starts its own wait.
        Assert.Equal(["1 EndPending", "1 Ended", "1 EndPending", "1 Ended"], Calls);
    }

    [Fact]
    public void A_drag_that_comes_after_a_tap_begins_once_the_finger_moves_away()
    {
        var drag = Listen(new DragGesture { After = ListenToTaps(1, null) });
        hand.Tap(new(10, 10));
        Pass(0.1);
        Assert.Equal(["1 Ended"], Calls);

        hand.Down(new(10, 10));
        hand.Move(new(15, 10));
        Pass(0.1);
        // Five units could still be a tap, so the drag waits; it begins at 60, not at the place of
        // the press.
        Assert.Equal(GestureState.Possible, drag.State);
        hand.Move(new(60, 10));
        hand.Up(new(70, 10));
        Pass(0.1);
        Assert.Equal(["1 Ended", "Began 60", "Executing 70", "Ended 70"], Calls);
    }

    [Fact]
    public void A_long_press_begins_in_its_time_and_then_follows_its_only_finger()
    {
        var press = Listen(new LongPressGesture { MinimumDuration = 2 });
        hand.Down(new(10, 10));
        Pass(1.8);
        Assert.Empty(Calls);
        // Brings the time to 2.2, past the minimum of 2; before that, 1.8 was too short.
        Pass(0.4);
        hand.Move(new(50, 10));
        Pass(0.1);
        Assert.Equal(new(40, 0), press.Delta);
        hand.Up(new(50, 10));
        Pass(0.1);
        Assert.Equal(["Began 10", "Executing 50", "Ended 50"], Calls);

        hand.Down(new(10, 10));
        hand.Down(new(90, 10), finger: 1);
        Pass(3);
        // A second finger spoils the press, however long both stay down, and the count shows that
        // nothing was reported.
        Assert.Equal(GestureState.Failed, press.State);
        Assert.Equal(3, Calls.Count);
    }

    [Fact]
    public void Two_fingers_push_and_turn_at_once_where_that_is_allowed()
    {
        var turn = new RotateGesture { IsExclusive = true };
        var push = new SwipeGesture { MinimumTouches = 2, MaximumTouches = int.MaxValue, IsExclusive = true };
        gestures.Add(turn);
        Listen(push);
        TurnHalfRound();
        Assert.Equal(MathF.PI, turn.Angle, 0.001f);
        // Both gestures are exclusive, so the turn that wins keeps the push silent until AllowWith
        // lets them run together.
        Assert.Empty(Calls);

        turn.AllowWith(push);
        TurnHalfRound();
        // The focus lies midway between the fingers: x 150 at first, then 100 and 50 as the second
        // finger goes round.
        Assert.Equal(["Began 100", "Executing 50", "Ended 50"], Calls);
    }

    private void TurnHalfRound()
    {
        hand.Down(new(100, 100));
        hand.Down(new(200, 100), finger: 1);
        // Two quarter turns, because a half turn in one step would not tell which way it went.
        hand.Move(new(100, 200), finger: 1);
        hand.Move(new(0, 100), finger: 1);
        hand.Up(new(0, 100), finger: 1);
        hand.Up(new(100, 100));
        Pass(0.1);
    }

    private TapGesture ListenToTaps(int taps, Gesture? after)
    {
        var tap = new TapGesture { Taps = taps, After = after };
        tap.Updated += _ => Calls.Add($"{taps} {tap.State}");
        gestures.Add(tap);
        return tap;
    }

    private T Listen<T>(T gesture) where T : Gesture
    {
        // Keeps only the x of the focus, so a wrong y would pass unseen.
        gesture.Updated += _ => Calls.Add($"{gesture.State} {gesture.Focus.X}");
        gestures.Add(gesture);
        return gesture;
    }
}
