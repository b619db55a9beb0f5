/*
 * Describes the pass to the hall as one row of delegates. Each reads SPassEvent.Inst when it is
 * called, so the static row follows whichever pass is current.
 */
namespace tern.Game;

/// <summary>The pass in the hall, which also joins it and ends it.</summary>
internal static class SPassEventHall
{
    public static readonly SHallFeature Row = new("buttonPass", EGuideType.PassEvent)
    {
        Key = SRecommendGuideConfig.GUIDE_PASS,
        IsOpen = static () => Event.Open,
        Conditions = static () => Event.Config.Conditions,
        EndAt = static () => Event.Instance?.EndAt ?? 0,
        HasEnded = static () => Event.Instance is { IsEnded: true, GainCount: > 0 },
        Badge = static () => SHallFeature.Count(Event.Instance?.GainCount ?? 0),
        Bar = static () => Event.Instance?.Progress ?? default,
        Gain = static gains => gains.GainPassCount,
        Open = static () =>
        {
            // Without a pass the button does nothing, just as EndAt falls back to 0 then.
            if (Event.Instance != null) SViewCtl.Inst.uiPassEvent.Show();
        },
        NeedsServer = true,
        Tick = static () => Event.Check(),
    };

    private static SPassEvent Event => SPassEvent.Inst;
}
