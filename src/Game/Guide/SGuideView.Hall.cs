using System.Numerics;

namespace tern.Game;

// The guides of the hall. Each points at the button of its feature, which stays where it is and alone takes touches; a press
// on it opens the feature and ends the guide.
public sealed partial class SGuideView
{
    private const string NewFeature = "guide.event";

    /// <summary>Times and badges hang over the edges of their buttons.</summary>
    private const float Edge = 24;

    /// <summary>Competitions look at this when they close: the player has come to see, not to play.</summary>
    private bool isEvent;

    /// <param name="Kind">The guide.</param>
    /// <param name="Text">What it says.</param>
    /// <param name="EndsByReading">The player may also just go on; that leads into the feature, too.</param>
    /// <param name="IsEvent">It leads to an event.</param>
    private sealed record HallGuide(EGuideType Kind, string Text, bool EndsByReading = false, bool IsEvent = true);

    private static readonly HallGuide[] hallGuides =
    [
        new(EGuideType.MainPlay, "guide.play", IsEvent: false),
        new(EGuideType.StarChest, NewFeature, IsEvent: false),
        new(EGuideType.WinStreak, NewFeature),
        new(EGuideType.StarRanking, NewFeature),
        new(EGuideType.Racing, NewFeature),
        new(EGuideType.LevelTime, NewFeature),
        new(EGuideType.PassChallenge, NewFeature, IsEvent: false),
        new(EGuideType.SignIn, NewFeature, IsEvent: false),
        new(EGuideType.PassEvent, NewFeature),
        new(EGuideType.ItemCollect, NewFeature),
        new(EGuideType.ThemeShow, NewFeature, EndsByReading: true, IsEvent: false),
        new(EGuideType.DailyChallenge, NewFeature),
        new(EGuideType.HomeDecoration, NewFeature, EndsByReading: true, IsEvent: false),
    ];

    public bool GetIsEvent() => isEvent;

    /// <summary>The event has been looked at.</summary>
    public void SetIsEvent() => isEvent = false;

    private static void Follow(SHallFeature row)
    {
        SClientCfg.Inst.SaveData(row.Guide);
        row.Open?.Invoke();
    }

    private void SetUpHall(EGuideType type)
    {
        if (Array.Find(hallGuides, row => row.Kind == type) is not { } guide || Flow.HallView.TargetOf(type) is not { IsOnScreen: true } target)
        {
            // A guide without its button would be a dark screen without a way out.
            End();
            return;
        }
        isEvent = guide.IsEvent;
        Follow(guide, target).Forget();
    }

    /// <summary>
    /// An event that comes or goes moves the buttons: the light stays on its own. When that has gone, or something else has opened,
    /// nothing could be pressed through the guide any more.
    /// </summary>
    private async Task Follow(HallGuide guide, UiNode target)
    {
        // The window that leads here may still be closing.
        var isFree = false;
        for (Vector2? lit = null; GetEGuideType() == guide.Kind; await DelayFrame(1))
        {
            if (!target.IsOnScreen || isFree && !Flow.IsHallOpen)
            {
                End();
                return;
            }
            isFree = Flow.IsHallOpen;
            if (lit == target.ScreenCenter) continue;
            lit = target.ScreenCenter;
            Point(target, guide.Text, guide.EndsByReading, Edge);
            UI.TapHand(target.ScreenCenter);
        }
    }
}
