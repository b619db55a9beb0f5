using System.Numerics;

namespace Tern.Engine;

/// <summary>Where touches, mouse and keys come from: the window, or a test that plays a hand.</summary>
public interface IInputSource
{
    /// <summary>Reports what happened since the last call, in order.</summary>
    void Read(IInputSink sink);
}

/// <summary>Takes the reports of an <see cref="IInputSource"/>. Points are in units of the virtual screen.</summary>
public interface IInputSink
{
    /// <summary>A finger or the mouse button went down; <paramref name="id"/> names it until it goes up.</summary>
    void Down(int id, Vector2 point);

    void Move(int id, Vector2 point);

    void Up(int id, Vector2 point);

    /// <summary>The touch ended without a release: the window lost the focus, for example.</summary>
    void Cancel(int id);

    /// <summary>The mouse rests or moves there with no button down.</summary>
    void Hover(Vector2 point);

    /// <summary>The wheel turned by so many notches, up is positive.</summary>
    void Wheel(float notches, Vector2 point);

    /// <summary>Text was typed, in whole characters.</summary>
    void Text(string text);

    /// <summary>A key that writes nothing went down, again while it is held.</summary>
    void Key(InputKey key);
}

/// <summary>The keys that the interface knows beside written text.</summary>
public enum InputKey
{
    Enter,
    Escape,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,

    /// <summary>F12, for the tools of testers.</summary>
    Tools,
}
