using System.Numerics;
using System.Runtime.InteropServices;

namespace Tern.Engine;

/// <summary>
/// What mouse and fingers did in the window, each step with its place and in its order. The window collects its events
/// once a frame, when a short click is long over: only the events themselves still know of it.
/// </summary>
internal sealed class WindowEvents : IDisposable
{
    /// <summary>The pointer of the mouse, beside those of the fingers.</summary>
    public const int Mouse = -1;

    private const uint TouchAsMouse = uint.MaxValue;
    private const long MouseAsTouch = -1;
    private const byte LeftButton = 1;

    private readonly List<Happening> happenings = [];
    private int read;
    private readonly WindowLibrary.EventWatch watch;

    public WindowEvents()
    {
        watch = Take;
        WindowLibrary.SDL_AddEventWatch(watch, 0);
    }

    public enum Kind
    {
        Down,
        Move,
        Up,

        /// <summary>The mouse has left the window.</summary>
        Leave,

        /// <summary>Another window has the keys now, and the next release may be told there.</summary>
        LostFocus,

        /// <summary>The wheel turned by <see cref="Happening.Place"/>'s Y notches.</summary>
        Wheel,

        /// <summary>An emoji or rare letter was typed, <see cref="Happening.Pointer"/>. The window itself tells only of signs that are one character long.</summary>
        LongSign,
    }

    private enum Native
    {
        Window = 0x200,
        Text = 0x303,
        MouseMove = 0x400,
        MouseDown,
        MouseUp,
        MouseWheel,
        FingerDown = 0x700,
        FingerUp,
        FingerMove,
    }

    private enum NativeWindow : byte
    {
        Leave = 11,
        FocusLost = 13,
    }

    /// <summary>What comes next, told once; none when all is told.</summary>
    public Happening? Next()
    {
        if (read < happenings.Count) return happenings[read++];
        happenings.Clear();
        read = 0;
        return null;
    }

    public void Dispose() => WindowLibrary.SDL_DelEventWatch(watch, 0);

    private int Take(nint user, nint happened)
    {
        var kind = (Native)Marshal.ReadInt32(happened);
        switch (kind)
        {
            case Native.Window:
                var change = (NativeWindow)Marshal.ReadByte(happened, 12);
                if (change == NativeWindow.Leave) happenings.Add(new(Kind.Leave, Mouse, default));
                if (change == NativeWindow.FocusLost) happenings.Add(new(Kind.LostFocus, Mouse, default));
                break;
            case Native.Text:
                foreach (var sign in Marshal.PtrToStringUTF8(happened + 12)!.EnumerateRunes())
                    if (!sign.IsBmp) happenings.Add(new(Kind.LongSign, sign.Value, default));
                break;
            case Native.MouseMove or Native.MouseDown or Native.MouseUp when (uint)Marshal.ReadInt32(happened, 12) != TouchAsMouse:
                if (kind != Native.MouseMove && Marshal.ReadByte(happened, 16) != LeftButton) break;
                Add(kind switch { Native.MouseDown => Kind.Down, Native.MouseUp => Kind.Up, _ => Kind.Move }, Mouse,
                    new Vector2(Marshal.ReadInt32(happened, 20), Marshal.ReadInt32(happened, 24)));
                break;
            case Native.MouseWheel:
                Add(Kind.Wheel, Mouse, new Vector2(0, Marshal.ReadInt32(happened, 20)));
                break;
            case Native.FingerDown or Native.FingerUp or Native.FingerMove when Marshal.ReadInt64(happened, 8) != MouseAsTouch:
                Add(kind switch { Native.FingerDown => Kind.Down, Native.FingerUp => Kind.Up, _ => Kind.Move },
                    unchecked((int)Marshal.ReadInt64(happened, 16)), new Vector2(Single(happened, 24), Single(happened, 28)));
                break;
        }
        return 0;
    }

    private void Add(Kind kind, int pointer, Vector2 place)
    {
        // A mouse may tell of itself a thousand times a second: between two edges only its last place counts.
        if (kind == Kind.Move && happenings.Count > read && happenings[^1] is { Kind: Kind.Move } last && last.Pointer == pointer)
            happenings.RemoveAt(happenings.Count - 1);
        happenings.Add(new(kind, pointer, place));
    }

    private static float Single(nint happened, int offset) => BitConverter.Int32BitsToSingle(Marshal.ReadInt32(happened, offset));

    /// <param name="Kind">What happened.</param>
    /// <param name="Pointer">Which finger, <see cref="Mouse"/>, or the sign that was typed.</param>
    /// <param name="Place">Pixels of the window for the mouse, shares of it for a finger.</param>
    internal readonly record struct Happening(Kind Kind, int Pointer, Vector2 Place);
}
