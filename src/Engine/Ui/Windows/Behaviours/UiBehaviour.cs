using Tern.Engine;
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>Something that a node does beside what its kind does: each frame while it is on the screen, until it is destroyed.</summary>
public abstract class UiBehaviour<T> where T : UiNode
{
    private readonly SMainLoop loop = SHost.Current.Loop;
    private readonly Gestures gestures = Gestures.Current;

    protected UiBehaviour(T node)
    {
        Node = node;
        loop.Updating += Update;
        gestures.Pressed += Press;
    }

    public T Node { get; }

    protected virtual void OnUpdate()
    {
    }

    /// <summary>A finger went down, wherever it may be.</summary>
    protected virtual void OnPress(Pointer pointer)
    {
    }

    private void Update()
    {
        if (Node.IsDestroyed)
        {
            loop.Updating -= Update;
            gestures.Pressed -= Press;
        }
        else if (Node.IsOnScreen)
        {
            OnUpdate();
        }
    }

    private void Press(Pointer pointer)
    {
        if (!Node.IsDestroyed) OnPress(pointer);
    }
}
