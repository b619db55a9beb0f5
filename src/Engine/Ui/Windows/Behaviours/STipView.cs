using Quill.UI.ViewModels;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Quill.UI;

/// <summary>A short message that rises and fades.</summary>
public class STipView
{
    private const float Seconds = 1;
    private const int ReadAtOnce = 20;
    private const float SecondsPerLetter = 0.05f;
    private const float Rise = 200;
    private Tween fade;
    private Tween move;

    public STipView(UiComponent tip)
    {
        Tip = tip;
        textTip = tip.Part<UiText>("textTip");
        tip.SetDataContext(new STipViewModel());
    }

    public UiComponent Tip { get; }

    public UiText textTip { get; }

    /// <summary>Shows a message from the start, also while another one is still rising.</summary>
    public void SetTip(string aTipStr)
    {
        fade.Kill();
        move.Kill();
        Tip.Visible = true;
        textTip.Text = aTipStr;
        textTip.Alpha = 1;
        ((IClipPart)Tip).Y = 0;
        // A sentence stands still until it is read.
        var reading = Math.Max(0, aTipStr.Length - ReadAtOnce) * SecondsPerLetter;
        fade = Tweens.Value(textTip, 1, 0, Seconds, static (text, alpha) => text.Alpha = alpha, Ease.InQuint).Delay(reading);
        move = Tweens.Value<IClipPart>(Tip, 0, -Rise, Seconds, static (tip, y) => tip.Y = y, Ease.OutQuint)
            .Delay(reading)
            .OnComplete(() => Tip.Visible = false);
    }
}

public class STipViewModel : SViewModelBase;
