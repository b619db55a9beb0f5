namespace tern.Game;

// The guides of the short view before a level.
public sealed partial class SGuideView
{
    /// <summary>What each says; one without words is a hand at a button, and ends with a press on it.</summary>
    private static readonly Dictionary<EGuideType, string> startGuides = new()
    {
        [EGuideType.InitCardChange] = "guide.initcardchange",
        [EGuideType.InitTimeAdd] = "guide.inittimeadd",
        [EGuideType.StartHard] = "guide.hard",
        [EGuideType.StartButton] = "",
        [EGuideType.StartTip] = "",
    };

    private void SetUpStart(EGuideType type)
    {
        if (!Flow.uiGameStart.Active || Flow.GameStartView.TargetOf(type) is not { } target)
        {
            End();
            return;
        }
        if (startGuides[type] is { Length: > 0 } text)
        {
            Point(target, text, true, Edge);
            return;
        }
        UI.Spotlight(AreaOf(target));
        UI.TapHand(target.ScreenCenter);
    }
}
