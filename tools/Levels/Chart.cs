using System.Globalization;
using System.Text;
using Tern.Trials;

namespace Tern.Levels;

/// <summary>Draws how often the players win, level by level.</summary>
public static class Chart
{
    private const int Width = 1200;
    private const int Left = 60;
    private const int Height = 200;

    private static readonly string[] kinds = ["Levels, normal", "Levels, hard", "Levels, very hard", "Loop levels", "Daily levels (no time-out)"];

    private static readonly Dictionary<string, string> colours = new()
    {
        [PlayerHabits.Careful.Name] = "#43a832",
        [PlayerHabits.Average.Name] = "#1f8ade",
        [PlayerHabits.Careless.Name] = "#ef5350",
    };

    public static string Draw(IReadOnlyCollection<LevelReport> reports, int plays)
    {
        var svg = new StringBuilder();
        var top = 50;
        foreach (var (index, title) in kinds.Index())
            if (Panel(svg, top, $"{title}: share of plays won", [.. reports.Where(report => report.Kind == index + 1)], static report => report.Win, 1))
                top += Height + 70;
        if (Panel(svg, top, "Moves in a won play, normal levels", [.. reports.Where(static report => report.Kind == 1)], static report => report.Moves, 100))
            top += Height + 70;
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" width="{Width}" height="{top}" font-family="sans-serif" font-size="14" fill="#4a1c3c">
            <rect width="100%" height="100%" fill="#fffaef"/>
            {svg}<text x="{Left}" y="{top - 20}">Shaded: the levels that the game calls hard. {plays} shuffles a point.</text>
            </svg>
            """;
    }

    /// <summary>How hard the game makes the levels for each kind of player, and how often they are played.</summary>
    public static string DrawCareers(ILookup<string, IReadOnlyList<CareerLevel>> careers, int count)
    {
        var svg = new StringBuilder();
        Lines("Difficulty of the next level: 0 normal, 1 hard, 2 very hard", 50, 2, static level => level.Difficulty);
        Lines("Plays until a level is won", 50 + Height + 70, 6, static level => level.Plays);
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" width="{Width}" height="{2 * Height + 190}" font-family="sans-serif" font-size="14" fill="#4a1c3c">
            <rect width="100%" height="100%" fill="#fffaef"/>
            {svg}<text x="{Left}" y="{2 * Height + 170}">Levels 1 to {careers.First().First().Count}, played in a row; the mean of {count} players each.</text>
            </svg>
            """;

        void Lines(string title, int top, double most, Func<CareerLevel, double> value)
        {
            svg.AppendLine(CultureInfo.InvariantCulture, $"<text x='{Left}' y='{top - 12}' font-size='18' font-weight='bold'>{title}</text>");
            for (var line = 0; line <= 2; line++)
                svg.AppendLine(CultureInfo.InvariantCulture, $"<line x1='{Left}' x2='{Width - Left}' y1='{top + Height * line / 2}' y2='{top + Height * line / 2}' stroke='#f0dcc0'/><text x='{Left - 8}' y='{top + Height * line / 2 + 5}' text-anchor='end'>{most - most * line / 2:0}</text>");
            foreach (var (index, player) in careers.Index())
            {
                var levels = player.First().Count;
                var points = Enumerable.Range(0, levels).Select(i => string.Create(CultureInfo.InvariantCulture,
                    $"{Left + i * (Width - 2.0 * Left) / (levels - 1):0.#},{top + Height * (1 - Math.Min(player.Average(career => value(career[i])) / most, 1)):0.#}"));
                svg.AppendLine(CultureInfo.InvariantCulture, $"<polyline fill='none' stroke-width='3' stroke='{colours[player.Key]}' points='{string.Join(' ', points)}'/>");
                svg.AppendLine(CultureInfo.InvariantCulture, $"<text x='{Width - Left - 300 + 110 * index}' y='{top - 12}' fill='{colours[player.Key]}' font-weight='bold'>{player.Key}</text>");
            }
        }
    }

    private static bool Panel(StringBuilder svg, int top, string title, LevelReport[] reports, Func<LevelReport, double> value, double most)
    {
        if (reports.Length == 0)
            return false;
        var places = reports.Select(static report => report.Place).Distinct().Order().ToList();
        var step = (double)(Width - 2 * Left) / Math.Max(places.Count - 1, 1);
        Add($"<text x='{Left}' y='{top - 12}' font-size='18' font-weight='bold'>{title}</text>");
        foreach (var (index, place) in places.Index())
        {
            var isHard = place % 5 == 0 && (place >= 10 || reports[0].Kind == 4);
            if (isHard)
                Add($"<rect x='{Left + (index - 0.5) * step:0.#}' y='{top}' width='{step:0.#}' height='{Height}' fill='#fdeccb'/>");
            if (place == 1 || place % 5 == 0)
                Add($"<text x='{Left + index * step:0.#}' y='{top + Height + 18}' text-anchor='middle'>{place}</text>");
        }
        for (var line = 0; line <= 4; line++)
            Add($"<line x1='{Left}' x2='{Width - Left}' y1='{top + Height * line / 4}' y2='{top + Height * line / 4}' stroke='#f0dcc0'/><text x='{Left - 8}' y='{top + Height * line / 4 + 5}' text-anchor='end'>{100 - 25 * line}{(most == 1 ? " %" : "")}</text>");
        foreach (var (index, player) in reports.GroupBy(static report => report.Player).Index())
        {
            var points = player.OrderBy(static report => report.Place).Select(report =>
                string.Create(CultureInfo.InvariantCulture, $"{Left + places.IndexOf(report.Place) * step:0.#},{top + Height * (1 - Math.Min(value(report) / most, 1)):0.#}"));
            Add($"<polyline fill='none' stroke-width='3' stroke='{colours[player.Key]}' points='{string.Join(' ', points)}'/>");
            Add($"<text x='{Width - Left - 300 + 110 * index}' y='{top - 12}' fill='{colours[player.Key]}' font-weight='bold'>{player.Key}</text>");
        }
        return true;

        void Add(FormattableString part) => svg.AppendLine(part.ToString(CultureInfo.InvariantCulture));
    }
}
