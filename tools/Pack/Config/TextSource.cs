/*
 * Holds the CSV files in the text folder to the rows of the leading language. Check gathers the
 * length limits and the English rows, then walks each file beside the English one, row by row.
 * Mistake judges a single text and returns the end of an error sentence, or null when there is
 * nothing to say. Errors collect in the PackContext with file and line, so one run can report many
 * of them.
 */
using System.Text.RegularExpressions;
using tern.Game;

namespace Tern.Pack;

/// <summary>The texts of every language, and what is known of their places: one file each, all with the same keys in the same order.</summary>
public static partial class TextSource
{
    private const string leading = "en";

    // Tells where each text stands, and its room there.
    private const string places = "context";

    // The word filter looks no further into a word.
    private const int longestBadWord = 10;

    public static HashSet<string> Keys(PackContext context) => [.. Rows(context, leading).Select(row => row.Fields[0])];

    public static void Check(PackContext context)
    {
        // Only rows of four fields carry a limit; a fourth field that is no whole number sets
        // none.
        var limits = Rows(context, places).Where(row => row.Fields.Count == 4)
            .ToDictionary(row => row.Fields[0], row => int.TryParse(row.Fields[3], out var most) ? most : int.MaxValue);
        var english = Rows(context, leading);
        foreach (var twice in english.GroupBy(row => row.Fields[0]).Where(group => group.Count() > 1))
            context.Error(File(leading), twice.Last().Line, $"\"{twice.Key}\" is given twice");

        // The table of places joins the languages, so its keys and their order are checked too,
        // though its texts are not.
        var files = SLocalization.EnableLanguages.Append(places).ToList();
        foreach (var other in Directory.EnumerateFiles(context.Source("text"), "*.csv").Select(static path => Path.GetFileNameWithoutExtension(path)).Except(files))
            context.Error(File(other), 1, $"players can choose it once \"{other}\" stands in SLocalization.EnableLanguages");
        foreach (var file in files)
        {
            var rows = Rows(context, file);
            // Runs to the end of the longer table, so that missing rows and surplus ones are both
            // found.
            for (var i = 0; i < Math.Max(rows.Count, english.Count); i++)
            {
                var wanted = i < english.Count ? english[i].Fields : [""];
                if (i >= rows.Count || rows[i].Fields[0] != wanted[0])
                {
                    context.Error(File(file), i < rows.Count ? rows[i].Line : rows.Count + 1, $"all files hold the same keys in the same order: here \"{wanted[0]}\"");
                    // One missing key shifts all rows after it, so only the first difference is
                    // reported.
                    break;
                }
                if (file != places && Mistake(rows[i].Fields, wanted, limits) is { } mistake)
                    context.Error(File(file), rows[i].Line, $"\"{wanted[0]}\" {mistake}");
            }
        }
    }

    private static string? Mistake(List<string> fields, List<string> english, Dictionary<string, int> limits)
    {
        if (fields.Count != 2 || string.IsNullOrWhiteSpace(fields[1]))
            return "needs one text; a comma in it needs quotes around it";
        var text = fields[1];
        // Both lists are sorted and free of repeats: "{1}: {0} {0}" agrees with "{0} of {1}", but
        // "{0:N0}" does not agree with "{0}".
        if (!Placeholders(text).SequenceEqual(Placeholders(english[^1])))
            return $"has other placeholders than in \"{leading}\"";
        if (text.AsSpan().ContainsAny('\n', '\r'))
            return "has a line break";
        // A text with a placeholder is not measured, since its final length is not known here.
        if (!text.Contains('{') && limits.TryGetValue(fields[0], out var most) && text.Length > most)
            return $"has {text.Length} characters, there is room for {most}";
        if (fields[0] == "BadWords" && text.Split('|').FirstOrDefault(word => word.Length > longestBadWord) is { } word)
            return $"holds \"{word}\", which the filter never finds: it knows words of up to {longestBadWord} letters";
        return null;
    }

    private static string File(string name) => $"text/{name}.csv";

    /// <summary>
    /// The first row is left out, so it is neither compared nor taken for a key.
    /// </summary>
    private static List<(int Line, List<string> Fields)> Rows(PackContext context, string name) =>
        [.. STextTable.Rows(System.IO.File.ReadAllText(context.Source(File(name)))).Skip(1)];

    private static IEnumerable<string> Placeholders(string text) => Placeholder().Matches(text).Select(match => match.Value).Distinct().Order();

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    private static partial Regex Placeholder();
}
