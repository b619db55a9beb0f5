using Quill.Common;
using Tern.Engine;

namespace Quill.UI.Animations;

/// <summary>Fades the whole component.</summary>
public class SAlphaAnimation(float aFrom, float aTo, float aDuration) : SUIAnimation
{
    protected float from = aFrom;
    protected float to = aTo;
    protected float duration = aDuration;

    private Tween fade;
    private int run;

    public override IAnimation Play(ITweenTarget aComponent)
    {
        Stop();
        RaiseStart();
        aComponent.Alpha = from;
        fade = Tweens.Value(aComponent, from, to, duration, static (component, alpha) => component.Alpha = alpha);
        EndWith(fade, ++run).Forget();
        return this;
    }

    public override void Reset(ITweenTarget aComponent) => aComponent.Alpha = to;

    public override void Stop()
    {
        if (!fade.IsRunning) return;
        run++;
        fade.Kill();
        RaiseEnd();
    }

    /// <summary>A fade whose component is destroyed has an end too: somebody waits for it.</summary>
    private async Task EndWith(Tween tween, int current)
    {
        await tween;
        if (current == run) RaiseEnd();
    }
}
