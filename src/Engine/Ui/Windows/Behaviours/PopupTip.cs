using System.Numerics;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>A small popup that goes away at a press outside of it, and at the Escape key before that leads back anywhere.</summary>
public class PopupTip : UiBehaviour<UiComponent>
{
    private Pointer? lastPress;
    private Pointer? closedBy;

    public PopupTip(UiComponent popup) : base(popup)
    {
        textInfo = popup.Find("textInfo") as UiText;
        var root = UiRoot.Current;
        root.Popups.Add(this);
        popup.Destroyed += () => root.Popups.Remove(this);
    }

    public UiText? textInfo { get; }

    public bool IsOpen => Node is { IsOnScreen: true, IsLeaving: false };

    public void OpenPopup()
    {
        Node.IsLeaving = false;
        Node.Visible = true;
        Node.ClipSet?.Play("OpenPopup").Forget();
    }

    public void ClosePopup()
    {
        if (!Node.Visible || Node.IsLeaving) return;
        Node.IsLeaving = true;
        Leave().Forget();
    }

    /// <summary>For the button beside the popup, whose own press has closed it a moment ago.</summary>
    public void TogglePopup()
    {
        if (IsOpen) ClosePopup();
        else if (closedBy == null || closedBy != lastPress) OpenPopup();
        closedBy = null;
    }

    protected override void OnPress(Pointer pointer)
    {
        lastPress = pointer;
        if (!IsOpen || Contains(Node.FromScreen(pointer.Point))) return;
        closedBy = pointer;
        ClosePopup();
    }

    private async Task Leave()
    {
        if (Node.ClipSet is { } clips) await clips.Play("ClosePopup");
        // It may have opened again.
        if (Node.IsLeaving) Node.Visible = Node.IsLeaving = false;
    }

    private bool Contains(Vector2 point) =>
        point.X >= 0 && point.Y >= 0 && point.X <= Node.Width && point.Y <= Node.Height;
}
