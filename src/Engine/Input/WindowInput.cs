using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;
using Microsoft.Xna.Framework.Input.Touch;
using Vector2 = System.Numerics.Vector2;

namespace Tern.Engine;

/// <summary>Touches, mouse and keys of the game's window. <paramref name="toScreen"/> turns its pixels into virtual units.</summary>
public sealed class WindowInput : IInputSource
{
    private const int MouseId = -1;
    private const float WheelNotch = 120;

    private static readonly Dictionary<Keys, InputKey> SpecialKeys = new()
    {
        [Keys.Enter] = InputKey.Enter,
        [Keys.Escape] = InputKey.Escape,
        [Keys.Back] = InputKey.Backspace,
        [Keys.Delete] = InputKey.Delete,
        [Keys.Left] = InputKey.Left,
        [Keys.Right] = InputKey.Right,
        [Keys.Up] = InputKey.Up,
        [Keys.Down] = InputKey.Down,
        [Keys.Home] = InputKey.Home,
        [Keys.End] = InputKey.End,
        [Keys.Tab] = InputKey.Tab,
    };

    private readonly Game game;
    private readonly Func<Vector2, Vector2> toScreen;
    private readonly Queue<Action<IInputSink>> keys = new();
    private readonly HashSet<int> touches = [];
    private bool isMouseDown;
    private bool ignoresMouse;
    private bool hasLostFocus;
    private int wheel;
    private char highSurrogate;

    public WindowInput(Game game, Func<Vector2, Vector2> toScreen)
    {
        this.game = game;
        this.toScreen = toScreen;
        wheel = Mouse.GetState(game.Window).ScrollWheelValue;
        // No frame runs while the window is behind others, so the next one must learn of it.
        game.Deactivated += (_, _) => hasLostFocus = true;
        game.Window.TextInput += (_, typed) => Type(typed.Character);
        game.Window.KeyDown += (_, pressed) =>
        {
            if (SpecialKeys.TryGetValue(pressed.Key, out var key)) keys.Enqueue(sink => sink.Key(key));
        };
    }

    public void Read(IInputSink sink)
    {
        while (keys.TryDequeue(out var report)) report(sink);
        if (hasLostFocus || !game.IsActive) Release(sink);
        hasLostFocus = false;
        if (!game.IsActive) return;
        ReadTouches(sink);
        ReadMouse(sink);
    }

    private void ReadTouches(IInputSink sink)
    {
        foreach (var touch in TouchPanel.GetState())
        {
            var point = toScreen(new(touch.Position.X, touch.Position.Y));
            switch (touch.State)
            {
                case TouchLocationState.Pressed:
                    touches.Add(touch.Id);
                    sink.Down(touch.Id, point);
                    break;
                case TouchLocationState.Moved:
                    sink.Move(touch.Id, point);
                    break;
                default:
                    touches.Remove(touch.Id);
                    sink.Up(touch.Id, point);
                    break;
            }
        }
    }

    private void ReadMouse(IInputSink sink)
    {
        var mouse = Mouse.GetState(game.Window);
        var point = toScreen(new(mouse.X, mouse.Y));
        var isDown = mouse.LeftButton == ButtonState.Pressed;
        // A touch also moves the mouse: it would be felt twice.
        ignoresMouse = touches.Count > 0 || (ignoresMouse && isDown);
        if (ignoresMouse) isDown = false;

        if (isDown && !isMouseDown) sink.Down(MouseId, point);
        else if (isDown) sink.Move(MouseId, point);
        else if (isMouseDown) sink.Up(MouseId, point);
        else if (!ignoresMouse) sink.Hover(point);
        isMouseDown = isDown;

        if (mouse.ScrollWheelValue != wheel) sink.Wheel((mouse.ScrollWheelValue - wheel) / WheelNotch, point);
        wheel = mouse.ScrollWheelValue;
    }

    private void Release(IInputSink sink)
    {
        if (isMouseDown) sink.Cancel(MouseId);
        isMouseDown = false;
        // The click that brings the window back to the front touches nothing.
        ignoresMouse = true;
        foreach (var touch in touches) sink.Cancel(touch);
        touches.Clear();
    }

    private void Type(char character)
    {
        if (char.IsControl(character)) return;
        if (char.IsHighSurrogate(character))
        {
            highSurrogate = character;
            return;
        }
        var text = char.IsLowSurrogate(character) ? $"{highSurrogate}{character}" : character.ToString();
        keys.Enqueue(sink => sink.Text(text));
    }
}
