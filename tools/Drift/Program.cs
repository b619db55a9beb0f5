using System.Globalization;
using Tern.Tests;

// Lets players do thousands of things on bad lines, and tells where game and server come to differ:
//   dotnet run --project tools/Drift -- [plays] [first seed] [seeds]
int Argument(int at, int otherwise) => args.Length > at ? int.Parse(args[at], CultureInfo.InvariantCulture) : otherwise;
var (plays, first, seeds) = (Argument(0, 5000), Argument(1, 1), Argument(2, 1));
var differ = 0;
for (var seed = first; seed < first + seeds; seed++)
{
    var difference = DriftRun.Play(seed, plays, done => Console.Write($"\rseed {seed}: {done} plays"));
    Console.WriteLine(difference.Length == 0 ? ", no difference" : "\n" + difference);
    if (difference.Length > 0) differ++;
}
return differ == 0 ? 0 : 1;
