using System.Diagnostics;
using Quill.Common;
using Tern.Trials;

namespace Tern.Benchmarks;

/// <summary>How many whole levels one core plays in a second, from the deal to the last match.</summary>
internal static class LevelPlays
{
    private const int Rounds = 3;
    private const int Every = 4;

    /// <summary>Plays every fourth level that ships; the first round only warms up.</summary>
    public static double PerSecond()
    {
        using var host = new TrialHost(PackedContent.Folder, new Random(1));
        var levels = Directory.EnumerateFiles(Path.Combine(PackedContent.Folder, "levels"), "*.dat").Order().Where(static (_, index) => index % Every == 0)
            .Select(file => host.FindLevel(Path.GetFileNameWithoutExtension(file))!).ToList();
        Play();
        var watch = Stopwatch.StartNew();
        for (var round = 0; round < Rounds; round++) Play();
        return Rounds * levels.Count / watch.Elapsed.TotalSeconds;

        void Play() => levels.ForEach(static level => LevelTrial.Play(level, PlayerHabits.Average));
    }
}
