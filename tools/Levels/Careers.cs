using System.Globalization;
using tern.Game;

namespace Tern.Levels;

/// <summary>Lets players of each kind play many levels in a row, and shows how hard the game makes them.</summary>
internal static class Careers
{
    private const int Levels = 60;

    public static int Run(string packed, int count, string folder)
    {
        var careers = PlayerHabits.All.SelectMany(habits => Enumerable.Range(1, count).Select(seed => (habits, seed)))
            .AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Max(Environment.ProcessorCount / 2, 1))
            .Select(career => (career.habits.Name, Levels: Play(packed, career.habits, career.seed)))
            .ToLookup(static career => career.Name, static career => career.Levels);
        List<string> lines = ["player,level,difficulty,plays"];
        foreach (var player in careers)
            for (var i = 0; i < Levels; i++)
                lines.Add(string.Create(CultureInfo.InvariantCulture,
                    $"{player.Key},{i + 1},{player.Average(levels => levels[i].Difficulty):0.00},{player.Average(levels => levels[i].Plays):0.00}"));
        lines.ForEach(Console.WriteLine);
        if (folder.Length == 0) return 0;
        Directory.CreateDirectory(folder);
        File.WriteAllLines(Path.Combine(folder, "difficulty.csv"), lines);
        File.WriteAllText(Path.Combine(folder, "difficulty.svg"), Chart.DrawCareers(careers, count));
        return 0;
    }

    private static IReadOnlyList<CareerLevel> Play(string packed, PlayerHabits habits, int seed)
    {
        using var host = new TrialHost(packed, new Random(seed));
        return PlayerCareer.Play(host, habits, Levels);
    }
}
