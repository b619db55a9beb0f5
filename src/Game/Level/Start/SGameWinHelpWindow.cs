/*
 * Explains the win streak in a dialog that fades in and out instead of using other animations, and
 * closes on back.
 */
using Quill.UI.Animations;

namespace tern.Game;

/// <summary>What a win streak is good for.</summary>
public sealed class SGameWinHelpWindow : SDialog<SGameWinHelpWindow, SUIGameWinHelp>
{
    private const float FadeSeconds = 0.2f;

    protected override void OnCreate()
    {
        base.OnCreate();
        EnterAnimation = new SAlphaAnimation(0, 1, FadeSeconds);
        ExitAnimation = new SAlphaAnimation(1, 0, FadeSeconds);
        UI.OnBack(Hide);
    }
}
