/*
 * Writes raw SDL events into the queue of the hidden window and checks what WindowInput makes of
 * them. Mouse, Finger and Push lay the bytes out by hand; a single Read then drains the queue into
 * a Sink, which turns each call into a line of text. Everything runs through OffscreenDevice.Run,
 * on the thread that owns the window.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;
using Tern.Driver;

namespace Tern.Engine.Tests;

/// <summary>Hands the window's own events to the game, as a mouse or a finger would.</summary>
public class WindowInputTests
{
    private const uint Window = 0x200, Text = 0x303, MouseMove = 0x400, MouseDown = 0x401, MouseUp = 0x402, FingerDown = 0x700, FingerUp = 0x701;
    private const byte FocusLost = 13;
    /// <summary>
    /// The mouse id that SDL gives to mouse events it makes out of touches.
    /// </summary>
    private const int TouchAsMouse = -1;

    [Fact]
    public void Everything_between_two_frames_arrives_in_order_and_where_it_happened() => Run((input, sink) =>
    {
        Mouse(MouseMove, 10, 20);
        Mouse(MouseDown, 10, 20);
        Mouse(MouseUp, 10, 20);
        Mouse(MouseDown, 30, 40);
        for (var x = 31; x < 60; x++) Mouse(MouseMove, x, 40);
        Mouse(MouseUp, 90, 40);
        input.Read(sink);
        // The 29 moves between two buttons shrink to the last one, at 59, yet no press or lift is
        // lost. The lift at 90 keeps its own place although no move went there.
        Assert.Equal(["down 10,20", "up 10,20", "down 30,40", "move 59,40", "up 90,40", "hover 90,40"], sink.Reports);

        input.Read(sink);
        // With no new events a read still adds one report, and repeats none of the presses.
        Assert.Equal(7, sink.Reports.Count);
    });

    [Fact]
    public void Another_window_in_front_breaks_a_drag_off() => Run((input, sink) =>
    {
        Mouse(MouseDown, 10, 20);
        Push(Window, data => data[12] = FocusLost);
        Mouse(MouseUp, 50, 20);
        input.Read(sink);
        // The cancel already ended the touch, so the later lift moves only the hover.
        Assert.Equal(["down 10,20", "cancel", "hover 50,20"], sink.Reports);
    });

    [Fact]
    public void A_finger_is_felt_once_although_it_moves_the_mouse() => Run((input, sink) =>
    {
        Finger(FingerDown, 0.5f);
        Mouse(MouseDown, 32, 32, which: TouchAsMouse);
        Finger(FingerUp, 0.5f);
        Mouse(MouseUp, 32, 32, which: TouchAsMouse);
        input.Read(sink);
        // Half of the window's 64 pixels is 32, the same place as the mouse events, which must not
        // count as a second touch.
        Assert.Equal(["down 32,32", "up 32,32"], sink.Reports[..2]);
        Assert.Single(sink.Reports[2..]);
    });

    /// <summary>The window tells of shorter signs itself.</summary>
    [Fact]
    public void Emoji_can_be_typed() => Run((input, sink) =>
    {
        // The text starts at byte 12, and the zeros after its five bytes end it. Only the emoji is
        // expected, since the letter comes by another way.
        Push(Text, static data => Encoding.UTF8.GetBytes("a🦄", data.AsSpan(12)));
        input.Read(sink);
        Assert.Equal("🦄", sink.Reports[0]);
    });

    private static void Run(Action<WindowInput, Sink> test) => OffscreenDevice.Run(_ =>
    {
        // Run creates the device before it calls this, so Hidden has a window. The mapping leaves
        // pixels as they are, and reports show window coordinates.
        using var input = new WindowInput(OffscreenDevice.Hidden, static pixel => pixel);
        test(input, new Sink());
    });

    private static void Mouse(uint kind, int x, int y, int which = 0) => Push(kind, data =>
    {
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(12), which);
        // The left button: its number in a press or lift, its bit among the held buttons in a
        // move.
        data[16] = 1;
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(20), x);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(24), y);
    });

    private static void Finger(uint kind, float place) => Push(kind, data =>
    {
        // Any finger number will do, as long as the press and the lift share it. The place is a
        // fraction of the window, from 0 to 1.
        BinaryPrimitives.WriteInt64LittleEndian(data.AsSpan(16), 5);
        BinaryPrimitives.WriteSingleLittleEndian(data.AsSpan(24), place);
        BinaryPrimitives.WriteSingleLittleEndian(data.AsSpan(28), place);
    });

    private static void Push(uint kind, Action<byte[]> fill)
    {
        // The size of an SDL event; bytes that fill does not set stay zero.
        var data = new byte[56];
        BinaryPrimitives.WriteUInt32LittleEndian(data, kind);
        fill(data);
        // SDL returns 1 only if the event was queued, so a filtered or refused one fails here and
        // not as a missing report.
        Assert.Equal(1, WindowLibrary.SDL_PushEvent(data));
    }

    private sealed class Sink : IInputSink
    {
        public List<string> Reports { get; } = [];

        public void Down(int id, Vector2 point) => Add("down", point);

        public void Move(int id, Vector2 point) => Add("move", point);

        public void Up(int id, Vector2 point) => Add("up", point);

        public void Cancel(int id) => Reports.Add("cancel");

        public void Hover(Vector2 point) => Add("hover", point);

        public void Wheel(float notches, Vector2 point) => Add($"wheel {notches}", point);

        public void Text(string text) => Reports.Add(text);

        public void Key(InputKey key) => Reports.Add($"{key}");

        /// <summary>
        /// The finger's id is not recorded, so these tests do not check it.
        /// </summary>
        private void Add(string what, Vector2 point) => Reports.Add($"{what} {point.X},{point.Y}");
    }
}
