using System.Numerics;
using System.Windows.Input;

namespace Tern.Engine.Ui;

/// <summary>The three pictures of a button and how far its face goes down when pressed.</summary>
public sealed record UiButtonLook(string Normal, string? Down = null, string? Disabled = null, float Press = 8);

/// <summary>
/// Something to press. Its first image named "bg" carries the look; everything above it goes down with the press.
/// Bind a <see cref="Command"/>: the button is grey while that cannot run.
/// </summary>
public class UiButton : UiComponent
{
    private const float DownSeconds = 0.06f;
    private const float UpSeconds = 0.18f;
    private UiButtonLook? look;
    private UiImage? face;
    private ICommand? command;
    private bool enabled = true;
    private bool pressed;
    private bool selected;

    public event Action? Click;

    /// <summary>The selection of a toggle has changed by a press.</summary>
    public event Action? Changed;

    /// <summary>Played at a press; none for silence.</summary>
    public string? Sound { get; set; } = "BtnConfirm";

    /// <summary>Stays pressed in: a switch.</summary>
    public bool IsToggle { get; set; }

    /// <summary>Buttons of one group: one of them is selected.</summary>
    public UiButtonGroup? Group { get; set; }

    public UiButtonLook? Look
    {
        get => look;
        set
        {
            look = value;
            Refresh();
        }
    }

    public UiText? Title => Find("title") as UiText;

    public UiImage? Icon => Find("icon") as UiImage;

    public string Text
    {
        get => Title?.Text ?? "";
        set
        {
            if (Title is { } title) title.Text = value;
        }
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Set by code it stays silent; a press tells <see cref="Changed"/>.</summary>
    public bool Selected
    {
        get => selected;
        set
        {
            if (selected == value) return;
            selected = value;
            if (value) Group?.Select(this);
            if (Controllers.Count > 0 && Controllers[0].Name == "button") Controllers[0].Set(value);
            Refresh();
        }
    }

    public ICommand? Command
    {
        get => command;
        set
        {
            if (command != null) command.CanExecuteChanged -= Follow;
            command = value;
            if (command == null) return;
            command.CanExecuteChanged += Follow;
            Follow(this, EventArgs.Empty);
        }
    }

    /// <summary>Does what a press does.</summary>
    public void FireClick()
    {
        if (!enabled) return;
        if (Sound != null) Root?.PlaySound?.Invoke(Sound);
        if (IsToggle || Group != null)
        {
            var before = selected;
            Selected = Group != null || !selected;
            if (before != selected) Changed?.Invoke();
        }
        Click?.Invoke();
        if (command?.CanExecute(null) == true) command.Execute(null);
    }

    protected internal override UiNode? Hit(Vector2 own) => Contains(own) ? this : null;

    protected internal override void OnPress(Pointer pointer)
    {
        if (enabled) SetPressed(true);
    }

    protected internal override void OnRelease(Pointer pointer, bool inside)
    {
        SetPressed(false);
        if (inside) FireClick();
    }

    protected internal override void OnCancel(Pointer pointer) => SetPressed(false);

    protected override void OnDestroy()
    {
        Command = null;
        base.OnDestroy();
    }

    private void SetPressed(bool down)
    {
        if (pressed == down) return;
        pressed = down;
        Refresh();
        if (down)
        {
            Tweens.Kill(this);
            Tweens.Scale(this, new Vector2(0.97f), DownSeconds);
        }
        else
        {
            Tweens.Kill(this);
            Tweens.Scale(this, Vector2.One, UpSeconds, Ease.OutBack);
        }
    }

    private void Refresh()
    {
        if (look == null) return;
        face ??= Find("bg") as UiImage;
        if (face == null) return;
        face.Picture = !enabled && look.Disabled != null ? look.Disabled : pressed && look.Down != null ? look.Down : look.Normal;
        foreach (var child in Children)
            if (child != face) ((IClipPart)child).Y = pressed && enabled ? look.Press : 0;
    }

    private void Follow(object? sender, EventArgs change) => Enabled = command!.CanExecute(null);
}

/// <summary>Buttons of which one is selected.</summary>
public sealed class UiButtonGroup
{
    private UiButton? selected;

    public UiButton? Selected => selected;

    internal void Select(UiButton button)
    {
        if (selected == button) return;
        var before = selected;
        selected = button;
        if (before != null) before.Selected = false;
    }
}
