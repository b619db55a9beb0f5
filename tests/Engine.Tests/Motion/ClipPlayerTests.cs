using Microsoft.Xna.Framework;

namespace Tern.Engine.Tests;

public class ClipPlayerTests : MotionTest
{
    private const string Clips = """
        { "parts": { "a": { "at": [0, 0] }, "b": { "at": [0, 0] } },
          "clips": [
            { "name": "hop", "length": 0.4, "loop": false, "skip": true, "then": "rest",
              "tracks": [ { "part": "a", "prop": "y", "keys": [[0, 0], [0.2, -20, "linear"], [0.4, 4, "linear"]] },
                          { "part": "a", "prop": "alpha", "keys": [[0, null], [0.2, 0, "linear"]] },
                          { "part": "b", "prop": "tint", "keys": [[0, "#000000"], [0.4, "#ffffff", "linear"]] },
                          { "part": "b", "prop": "visible", "keys": [[0, true], [0.3, false]] },
                          { "part": "gone", "prop": "x", "keys": [[0, 0], [0.4, 1]] } ],
              "events": [ [0.3, "Late", 2], [0.1, "Early"] ], "sounds": [ [0.2, "Click"] ] },
            { "name": "rest", "length": 0.2, "loop": false, "tracks": [], "events": [ [0.2, "Rested"] ] },
            { "name": "flee", "length": 0.4, "loop": false,
              "tracks": [ { "part": "a", "prop": "y", "keys": [[0, null], [0.4, 0, "linear"]] } ] },
            { "name": "spin", "length": 0.4, "loop": 0.2,
              "tracks": [ { "part": "a", "prop": "rotation", "keys": [[0, 0], [0.4, 40, "linear"]] } ],
              "events": [ [0.1, "Begin"], [0.3, "Round"] ] },
            { "name": "again", "length": 0.2, "loop": false, "tracks": [], "events": [ [0.1, "Again"] ] } ] }
        """;

    [Fact]
    public void A_clip_keys_its_parts_calls_in_order_and_hands_over_to_the_next()
    {
        Motion.Current.PlaySound = Calls.Add;
        Scene.Parts["a"].Alpha = 0.8f;
        var player = Player(Clips);
        var end = player.Play("hop");
        Assert.Equal(Color.Black, Scene.Parts["b"].Tint);

        Pass(0.1);
        Assert.Equal(-10, Scene.Parts["a"].Y, 0.01f);
        Assert.Equal(0.4f, Scene.Parts["a"].Alpha, 0.01f);
        Assert.Equal(["Early"], Calls);

        Pass(0.2);
        Assert.False(Scene.Parts["b"].Visible);
        Assert.Equal(0.75f, player.NormalizedTime, 0.01f);
        Assert.False(end.IsCompleted);

        Pass(0.1);
        Assert.Equal(4, Scene.Parts["a"].Y);
        Assert.True(end.IsCompleted);
        Assert.Equal("rest", player.State);
        Pass(0.2);
        Assert.Equal(["Early", "Click", "Late2", "Rested"], Calls);
        Assert.False(player.IsPlaying);
        Assert.Equal(1, player.NormalizedTime);
    }

    [Fact]
    public void A_new_clip_calls_what_the_old_one_had_left_and_starts_from_what_the_parts_show()
    {
        var player = Player(Clips);
        var end = player.Play("hop");
        Pass(0.1);
        var flee = player.Play("flee");
        Assert.Equal(["Early", "Late2"], Calls);
        Assert.True(end.IsCompleted);
        Assert.Equal(-10, Scene.Parts["a"].Y, 0.01f);
        // The new clip knows nothing of these; they must not stay half way.
        Assert.Equal(0, Scene.Parts["a"].Alpha);
        Assert.Equal(Color.White, Scene.Parts["b"].Tint);

        Pass(0.2);
        Assert.Equal(-5, Scene.Parts["a"].Y, 0.01f);
        Pass(0.2);
        Assert.True(flee.IsCompleted);
        Assert.Equal(2, Calls.Count);
    }

    [Fact]
    public void A_tap_ends_only_clips_that_allow_it_and_shows_their_last_values()
    {
        var hand = new ScriptedInput();
        Gestures.Current.Source = hand;
        var player = Player(Clips);
        player.Play("hop");
        hand.Tap(new(500, 500));
        Pass(0.1);
        Assert.Equal(4, Scene.Parts["a"].Y);
        Assert.Equal(["Early", "Late2"], Calls);
        hand.Tap(new(500, 500));
        Host.Loop.Frame(0);
        Assert.Equal("rest", player.State);
        Assert.True(player.IsPlaying);
    }

    [Fact]
    public void A_loop_calls_once_a_round_and_is_waited_for_through_its_first()
    {
        var player = Player(Clips);
        var first = player.Play("spin");
        Pass(0.3);
        Assert.False(first.IsCompleted);
        Pass(0.1);
        Assert.True(first.IsCompleted);
        Assert.Equal(20, Scene.Parts["a"].Rotation, 0.01f);
        // One long frame over several rounds leaves none out.
        Host.Loop.Frame(0.55);
        Assert.Equal(["Begin", "Round", "Round", "Round", "Round"], Calls);
        Assert.Equal(35, Scene.Parts["a"].Rotation, 0.01f);
    }

    [Theory]
    [InlineData("missing", "")]
    [InlineData("hop", "Early Late2 Rested")]
    [InlineData("spin", "Begin Round")]
    public void Switched_off_or_missing_clips_end_at_once_and_still_call(string clip, string calls)
    {
        Motion.Current.ClipsEnabled = clip == "missing";
        var player = Player(Clips);
        var end = player.Play(clip);
        Host.Loop.Frame(0);
        Assert.True(end.IsCompletedSuccessfully);
        Host.Loop.Frame(0);
        Assert.Equal(calls, string.Join(' ', Calls));
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void A_failing_operation_or_one_that_starts_its_own_clip_again_holds_nothing_up()
    {
        var player = Player(Clips);
        player.Raised += (operation, _) =>
        {
            if (operation == "Early") throw new InvalidOperationException("A fault of the screen.");
            if (operation == "Again") player.Play("again");
        };
        player.Play("hop");
        Pass(0.3);
        Assert.Equal(["Early", "Late2"], Calls);

        player.Play("again");
        Pass(0.5);
        Assert.Equal("again", player.State);
        player.Play("flee");
        Assert.Equal("flee", player.State);
    }

    [Fact]
    public void A_destroyed_stage_falls_silent_but_keeps_nobody_waiting()
    {
        var end = Player(Clips).Play("hop");
        Scene.IsDestroyed = true;
        Pass(0.1);
        Assert.True(end.IsCompleted);
        Pass(1);
        Assert.Empty(Calls);
    }

    [Fact]
    public void Clips_call_public_operations_of_the_piece_by_name()
    {
        var piece = new Piece();
        var player = Player("""
            { "clips": [ { "name": "x", "length": 0, "loop": false, "tracks": [],
              "events": [ [0, "Turn", 3], [0, "Play", "InBack"], [0, "Unknown"], [0, "Stop"] ] } ] }
            """);
        player.Target = piece;
        player.Play("x");
        Pass(0.1);
        Assert.Equal("3 InBack stop", piece.Heard);
    }

    [Fact]
    public void A_part_plays_the_clip_of_its_name_each_time_it_is_shown()
    {
        var clips = new ClipSet(Read("""
            { "parts": { "a": {}, "b": {} },
              "clips": [ { "name": "a", "length": 0.2, "loop": true, "tracks": [], "events": [ [0, "A"] ] },
                         { "name": "b", "length": 0.2, "loop": false, "tracks": [], "events": [ [0, "B"] ] },
                         { "name": "open", "length": 0.2, "loop": false, "animator": "door", "events": [ [0, "Open"] ],
                           "tracks": [ { "part": "b", "prop": "visible", "keys": [[0, false], [0.1, true]] } ] } ] }
            """), Scene);
        clips.Raised += (operation, _) => Calls.Add(operation);
        Scene.Parts["a"].Visible = Scene.Parts["b"].Visible = false;
        Pass(0.2);
        Assert.Empty(Calls);

        clips.Play("open");
        Pass(0.5);
        Assert.Equal(["Open", "B"], Calls);
        Scene.Parts["a"].Visible = true;
        Pass(0.5);
        Scene.Parts["a"].Visible = false;
        Pass(0.5);
        Scene.Parts["a"].Visible = true;
        Pass(0.2);
        Assert.Equal(["Open", "B", "A", "A", "A", "A"], Calls);
    }

    public sealed class Piece
    {
        public string Heard { get; private set; } = "";

        public void Turn(int count) => Heard += count;

        public void Play(Ease ease) => Heard += " " + ease;

        public void Stop() => Heard += " stop";
    }
}
