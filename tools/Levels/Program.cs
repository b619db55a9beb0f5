using System.Diagnostics;
using System.Reflection;
using tern.Game;

var packed = typeof(Program).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(static data => data.Key == "PackedContent").Value!;
var shuffles = int.Parse(args[0]);
foreach (var number in args[1..])
{
    foreach (var habits in PlayerHabits.All)
    {
        using var host = new TrialHost(packed, new Random(1));
        var level = host.FindLevel(number)!;
        var watch = Stopwatch.StartNew();
        var results = Enumerable.Range(0, shuffles).Select(_ => LevelTrial.Play(level, habits, number[0] != '5')).ToList();
        var seconds = watch.Elapsed.TotalSeconds;
        Console.WriteLine($"{number} {habits.Name,-9} win {results.Count(static r => r.End == ETrialEnd.Win) * 100.0 / shuffles,5:0.0} out {results.Count(static r => r.End == ETrialEnd.Timeout)} imp {results.Count(static r => r.End == ETrialEnd.Impasse)} dead {results.Count(static r => r.End == ETrialEnd.DeadBoard)} moves {results.Average(static r => r.Moves):0.0} sec {results.Average(static r => r.Seconds):0}/{level.duration} think {results.Average(static r => r.Thinking):0} move {results.Average(static r => r.Moving):0} wait {results.Average(static r => r.Waiting):0}  {shuffles / seconds:0}/s");
    }
}
