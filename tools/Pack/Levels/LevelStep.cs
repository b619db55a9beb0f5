using System.Text.Json;
using Google.Protobuf;
using tern.Game;
using Tern.Pbs;

namespace Tern.Pack;

/// <summary>Turns recipes into the layouts that the game reads, and refuses those that could not be played to their end.</summary>
public sealed class LevelStep : IPackStep
{
    private const string Goods = "config/goods.json";

    public string Name => "levels";

    public IReadOnlyList<string> Sources => ["levels", Goods];

    public void Run(PackContext context)
    {
        var goods = ReadGoods(context.Source(Goods));
        Parallel.ForEach(Directory.EnumerateFiles(context.Source("levels"), "*.json"), file =>
        {
            var name = Path.GetRelativePath(context.Content, file);
            try
            {
                foreach (var (number, recipe) in LevelRecipe.Read(file))
                {
                    var level = LevelBuilder.Build(number, recipe, goods);
                    foreach (var fault in SLevelCheck.Faults(level))
                        context.Error(name, LineOf(file, number), $"level {number}: {fault}");
                    File.WriteAllBytes(context.Target($"levels/{number}.dat"), level.ToByteArray());
                }
            }
            catch (JsonException error)
            {
                context.Error(name, (int)(error.LineNumber ?? 0) + 1, error.Message);
            }
            catch (Exception error) when (error is InvalidDataException or FormatException)
            {
                context.Error(name, 1, error.Message);
            }
        });
    }

    /// <summary>One of each outline, so that the goods of a layout never look alike even where none are drawn for a play.</summary>
    public static IReadOnlyList<PbLevelCardStyle> ReadGoods(string file)
    {
        using var document = JsonDocument.Parse(File.ReadAllText(file));
        var root = document.RootElement;
        var groups = root.GetProperty("cards").EnumerateArray().ToDictionary(static card => card.GetProperty("name").GetString()!, static card => card.GetProperty("group").GetString()!);
        return [.. root.GetProperty("cardStyleGroupConfigs").EnumerateArray()
            .Select(static group => group.GetProperty("cardStyles")[0].GetString()!)
            .Select(name => new PbLevelCardStyle { Name = name, Group = groups[name] })];
    }

    /// <summary>Where the form of a level begins in its recipe.</summary>
    private static int LineOf(string file, string number)
    {
        var word = number[0] switch { '2' => "\"hard\"", '3' => "\"very hard\"", _ => "{" };
        return 1 + Array.FindIndex(File.ReadAllLines(file), line => line.Contains(word, StringComparison.Ordinal));
    }
}
