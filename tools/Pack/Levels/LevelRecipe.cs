using System.Text.Json;

namespace Tern.Pack;

/// <summary>One form of a level as its recipe tells it; "content/levels/README.md" explains the words.</summary>
public sealed record LevelRecipe
{
    private static readonly string[] difficulties = ["hard", "very hard"];

    private static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    public string Name { get; init; } = "";
    public string Idea { get; init; } = "";
    public string[] Rows { get; init; } = [];
    public Dictionary<string, string> Lifts { get; init; } = [];
    public float Speed { get; init; } = 0.6f;
    public int[] Stock { get; init; } = [];
    public int Styles { get; init; }
    public int Sets { get; init; }
    public int Free { get; init; }
    public int[] Locks { get; init; } = [];
    public int Unhelpful { get; init; }
    public int[][] Gaps { get; init; } = [];

    /// <summary>Seconds that a player may take for three, two and one stars.</summary>
    public int[] Time { get; init; } = [];

    /// <summary>What a level is called in the game: its kind and form, and its place among those of its kind.</summary>
    /// <param name="form">0 normal, 1 hard, 2 very hard.</param>
    public static string Number(string kind, int place, int form = 0)
    {
        var first = kind switch { "design" => 1, "loop" => 4, "daily" => 5, _ => throw new InvalidDataException($"\"{kind}\" is no kind of level") };
        return $"{1000 * (first + form) + place}";
    }

    /// <summary>All forms of a recipe with their level numbers: the normal one, and those that say what they change of it.</summary>
    public static IEnumerable<(string Number, LevelRecipe Recipe)> Read(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file).Split('-');
        var place = int.Parse(name[1], System.Globalization.CultureInfo.InvariantCulture);
        using var document = JsonDocument.Parse(File.ReadAllText(file));
        var fields = document.RootElement.EnumerateObject().ToDictionary(static field => field.Name, static field => field.Value);
        var changes = difficulties.Select(difficulty => fields.Remove(difficulty, out var change) ? change : (JsonElement?)null).ToList();
        yield return (Number(name[0], place), Make());
        foreach (var (index, change) in changes.OfType<JsonElement>().Index())
        {
            foreach (var field in change.EnumerateObject())
                fields[field.Name] = field.Value;
            yield return (Number(name[0], place, index + 1), Make());
        }

        LevelRecipe Make() => JsonSerializer.Deserialize<LevelRecipe>(JsonSerializer.Serialize(fields), options)!;
    }
}
