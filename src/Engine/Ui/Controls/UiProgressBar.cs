using System.Numerics;

namespace Tern.Engine.Ui;

/// <summary>Shows a value between two ends. The part named "bar" fills it, a text named "title" may tell it.</summary>
public class UiProgressBar : UiLabel
{
    private float value;
    private float max = 100;
    private UiNode? bar;
    private float margin;

    public float Min { get; set; }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Refresh();
        }
    }

    public float Value
    {
        get => value;
        set
        {
            this.value = value;
            Refresh();
        }
    }

    /// <summary>The least width at which the fill still looks like one. It is never narrower than high: its ends are round.</summary>
    public float LeastFill { get; set; }

    /// <summary>What the title says of value and end, such as "{0}/{1}"; null: whoever sets the value writes it.</summary>
    public string? Tells { get; set; }

    protected float Part => Max > Min ? Math.Clamp((value - Min) / (Max - Min), 0, 1) : 0;

    protected override float ClipValue
    {
        get => Part;
        set => Value = Min + value * (Max - Min);
    }

    /// <summary>Glides to the value.</summary>
    public Tween TweenValue(float to, float seconds) => Tweens.Value(this, value, to, seconds, static (bar, next) => bar.Value = next);

    public virtual void Refresh()
    {
        if (Tells != null) Text = string.Format(System.Globalization.CultureInfo.InvariantCulture, Tells, MathF.Round(value), Max);
        if (bar == null)
        {
            if ((bar = Find("bar")) == null) return;
            margin = Width - bar.Width;
        }
        bar.Width = Part <= 0 ? 0 : MathF.Max(MathF.Max(LeastFill, bar.Height), (Width - margin) * Part);
        bar.Visible = Part > 0;
    }

    protected override void OnResize(float moreWidth, float moreHeight)
    {
        base.OnResize(moreWidth, moreHeight);
        if (bar != null) Refresh();
    }
}

/// <summary>A progress bar that the player moves by its part "grip".</summary>
public class UiSlider : UiProgressBar
{
    public event Action? Changed;

    public override void Refresh()
    {
        base.Refresh();
        if (Find("grip") is { } grip) grip.X = (Width - grip.Width) * Part;
    }

    protected internal override UiNode? Hit(Vector2 own) => Contains(own) ? this : null;

    protected internal override void OnPress(Pointer pointer) => Follow(pointer);

    protected internal override void OnMove(Pointer pointer) => Follow(pointer);

    private void Follow(Pointer pointer)
    {
        var grip = Find("grip")?.Width ?? 0;
        var at = (FromScreen(pointer.Point).X - grip / 2) / MathF.Max(1, Width - grip);
        Value = Min + Math.Clamp(at, 0, 1) * (Max - Min);
        Changed?.Invoke();
    }
}
