using System.Text;

namespace tern.Game;

/// <summary>Texts by key, as comma-separated lines hold them: a field with a comma or quotation mark stands in quotes.</summary>
public static class STextTable
{
    /// <summary>Every text after the head line. A line without a second field is left out.</summary>
    public static Dictionary<string, string> Parse(string csv)
    {
        var texts = new Dictionary<string, string>();
        foreach (var (_, fields) in Rows(csv).Skip(1))
        {
            if (fields.Count > 1)
                texts[fields[0]] = fields[1];
        }
        return texts;
    }

    /// <summary>Every row that is not empty, with the line on which it begins.</summary>
    public static IEnumerable<(int Line, List<string> Fields)> Rows(string csv)
    {
        var (line, start) = (1, 1);
        var fields = new List<string>();
        var field = new StringBuilder();
        var quoted = false;
        for (var i = 0; i < csv.Length; i++)
        {
            var letter = csv[i];
            if (quoted)
            {
                if (letter != '"')
                    field.Append(letter);
                else if (i + 1 < csv.Length && csv[i + 1] == '"')
                    field.Append(csv[++i]);
                else
                    quoted = false;
            }
            else if (letter == '"')
            {
                quoted = true;
            }
            else if (letter == ',')
            {
                EndField();
            }
            else if (letter == '\n')
            {
                EndField();
                if (fields.Count > 1 || fields[0].Length > 0)
                    yield return (start, fields);
                fields = [];
                start = line + 1;
            }
            else if (letter != '\r' && letter != '\uFEFF')
            {
                field.Append(letter);
            }
            if (letter == '\n')
                line++;
        }
        if (field.Length > 0 || fields.Count > 0)
        {
            EndField();
            yield return (start, fields);
        }

        void EndField()
        {
            fields.Add(field.ToString());
            field.Clear();
        }
    }
}
