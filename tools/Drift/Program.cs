using System.Globalization;
using Tern.Tests;

// Lets players do thousands of things on bad lines, and tells where game and server come to differ:
//   dotnet run --project tools/Drift -- plays [plays] [first seed] [seeds] [at once]
// Or kills one again and again at any moment, and tells what was lost or came twice:
//   dotnet run --project tools/Drift -- kills [kills] [first seed] [seeds] [at once]
int Argument(int at, int otherwise) => args.Length > at ? int.Parse(args[at], CultureInfo.InvariantCulture) : otherwise;
var isKilled = args is ["kills", ..];
var (times, first, seeds, atOnce) = (Argument(1, isKilled ? 300 : 5000), Argument(2, 1), Argument(3, 1), Argument(4, 1));
var differ = 0;
Parallel.For(first, first + seeds, new ParallelOptions { MaxDegreeOfParallelism = atOnce }, seed =>
{
    var difference = isKilled ? KillRun.Play(seed, times, Report) : DriftRun.Play(seed, times, Report);
    Console.WriteLine(difference.Length == 0 ? $"\rseed {seed}: nothing differs after {times} {(isKilled ? "kills" : "plays")}" : "\r" + difference);
    if (difference.Length > 0) Interlocked.Increment(ref differ);

    void Report(int done)
    {
        if (atOnce == 1 && (isKilled || done % 40 == 0)) Console.Write($"\rseed {seed}: {done} of {times}");
    }
});
return differ == 0 ? 0 : 1;
