/*
 * Tweens a component's alpha between two values, while the base class keeps track of the run and
 * raises its start and end callbacks.
 */
using Tern.Engine;
using Tern.Engine.Ui;

namespace Quill.UI.Animations;

/// <summary>Fades the whole component.</summary>
public class SAlphaAnimation(float aFrom, float aTo, float aDuration) : SUIAnimation
{
    protected float from = aFrom;
    protected float to = aTo;
    protected float duration = aDuration;

    private Tween fade;

    public override IAnimation Play(ITweenTarget aComponent)
    {
        Begin();
        // Drawn part by part, what lies below would shine through.
        if (aComponent is UiComponent component) component.FadesWhole = true;
        aComponent.Alpha = from;
        fade = Tweens.Value(aComponent, from, to, duration, static (component, alpha) => component.Alpha = alpha);
        EndWith(fade.Done);
        return this;
    }

    public override void Reset(ITweenTarget aComponent) => aComponent.Alpha = to;

    /// <summary>
    /// Stop calls this only during a run and then ends that run itself, so the killed tween's task
    /// cannot end it again.
    /// </summary>
    protected override void Halt() => fade.Kill();
}
