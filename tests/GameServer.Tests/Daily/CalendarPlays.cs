using tern.Game;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>What players do in the calendar of challenges.</summary>
internal static class CalendarPlays
{
    public static IReadOnlyList<DriftPlay> All { get; } =
    [
        new("challenge", 4, static (_, random) =>
        {
            var days = Month.Days;
            // Nobody gets into a closed calendar.
            if (days.Count == 0 || !SDailyChallengeEvent.Inst.IsOpen) return;
            // Also days that are over, won or still to come: the rules refuse them.
            var day = days[random.Next(days.Count)];
            day.Start(new PbLevelCode(), random.Next(2) == 0);
            if (random.Next(3) == 0) day.Loss(new PbLevelCode(), new PbLevelLog());
            else day.Win(new PbLevelCode { Type = (int)EPlayLevelType.Challenge }, new PbLevelLog(), null);
        }),
        new("chest of the month", 2, static (_, random) =>
        {
            if (SDailyChallengeEvent.Inst.IsOpen) SDailyChallengeEvent.Inst.ShownMonth.Nodes.ElementAtOrDefault(random.Next(4))?.Receive();
        }),
    ];

    private static SDailyChallengeMonth Month => SDailyChallengeEvent.Inst.CurrentMonth;
}
