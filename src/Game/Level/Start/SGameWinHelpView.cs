namespace tern.Game;

/// <summary>What <see cref="SGameWinHelpWindow"/> tells, over <see cref="SGameStartView"/>, which stays.</summary>
public sealed class SGameWinHelpView : SScreen<SUIGameWinHelp>
{
    private const float FadeSeconds = 0.2f;

    protected internal override void OnCreate() => UI.OnBack(Root.Hide);

    protected internal override void OnShow()
    {
        UI.Alpha = 0;
        Tweens.Fade(UI, 1, FadeSeconds);
    }
}
