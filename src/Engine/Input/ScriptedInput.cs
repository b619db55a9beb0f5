using System.Numerics;

namespace Tern.Engine;

/// <summary>A hand that follows a script: what is called here happens in the next frame.</summary>
public sealed class ScriptedInput : IInputSource
{
    private readonly Queue<Action<IInputSink>> reports = new();

    public void Down(Vector2 point, int finger = 0) => reports.Enqueue(sink => sink.Down(finger, point));

    public void Move(Vector2 point, int finger = 0) => reports.Enqueue(sink => sink.Move(finger, point));

    public void Up(Vector2 point, int finger = 0) => reports.Enqueue(sink => sink.Up(finger, point));

    public void Cancel(int finger = 0) => reports.Enqueue(sink => sink.Cancel(finger));

    public void Wheel(float notches, Vector2 point) => reports.Enqueue(sink => sink.Wheel(notches, point));

    public void Type(string text) => reports.Enqueue(sink => sink.Text(text));

    public void Press(InputKey key) => reports.Enqueue(sink => sink.Key(key));

    public void Tap(Vector2 point)
    {
        Down(point);
        Up(point);
    }

    void IInputSource.Read(IInputSink sink)
    {
        // What a handler adds belongs to the next frame.
        for (var left = reports.Count; left > 0; left--) reports.Dequeue()(sink);
    }
}
