using System.Text;
using System.Text.Json;

namespace Tern.Pack;

/// <summary>A JSON value that knows where it stands, so that a wrong word can be named with file and line.</summary>
public sealed class SourceNode
{
    private static readonly JsonReaderOptions options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public required string File { get; init; }
    public required int Line { get; init; }

    /// <summary>StartObject, StartArray, String, Number, True, False or Null.</summary>
    public required JsonTokenType Kind { get; init; }

    /// <summary>The value of a text or number as it is written.</summary>
    public string Text { get; init; } = "";

    public IReadOnlyList<(string Name, SourceNode Value)> Members => members;
    public IReadOnlyList<SourceNode> Items => items;

    private readonly List<(string, SourceNode)> members = [];
    private readonly List<SourceNode> items = [];

    /// <summary>Reads a file below the content folder; none, and an error, when it is not JSON.</summary>
    public static SourceNode? Read(string name, PackContext context)
    {
        var bytes = System.IO.File.ReadAllBytes(context.Source(name)).AsSpan();
        if (bytes.StartsWith(Encoding.UTF8.Preamble))
            bytes = bytes[Encoding.UTF8.Preamble.Length..];
        var reader = new Utf8JsonReader(bytes, options);
        var lines = new LineCounter(bytes);
        try
        {
            reader.Read();
            var root = ReadValue(ref reader, ref lines, name);
            reader.Read(); // anything after the value is an error
            return root;
        }
        catch (JsonException error)
        {
            context.Error(name, (int)(error.LineNumber ?? 0) + 1, "this is not JSON: " + error.Message.Split(" LineNumber")[0]);
            return null;
        }
    }

    /// <summary>One object with the members of several, each member still where it stands.</summary>
    public static SourceNode Join(IReadOnlyList<SourceNode> objects)
    {
        var all = new SourceNode { File = objects[0].File, Line = 1, Kind = JsonTokenType.StartObject };
        foreach (var part in objects)
            all.members.AddRange(part.members);
        return all;
    }

    private static SourceNode ReadValue(ref Utf8JsonReader reader, ref LineCounter lines, string file)
    {
        var node = new SourceNode
        {
            File = file,
            Line = lines.At((int)reader.TokenStartIndex),
            Kind = reader.TokenType,
            Text = reader.TokenType switch
            {
                JsonTokenType.String => reader.GetString()!,
                JsonTokenType.Number => Encoding.UTF8.GetString(reader.ValueSpan),
                _ => "",
            },
        };
        if (node.Kind == JsonTokenType.StartObject)
        {
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                var name = reader.GetString()!;
                reader.Read();
                node.members.Add((name, ReadValue(ref reader, ref lines, file)));
            }
        }
        else if (node.Kind == JsonTokenType.StartArray)
        {
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                node.items.Add(ReadValue(ref reader, ref lines, file));
        }
        return node;
    }

    /// <summary>Counts line ends up to a place; places are asked for in ascending order.</summary>
    private ref struct LineCounter(ReadOnlySpan<byte> bytes)
    {
        private readonly ReadOnlySpan<byte> bytes = bytes;
        private int seen;
        private int line = 1;

        public int At(int index)
        {
            line += bytes[seen..index].Count((byte)'\n');
            seen = index;
            return line;
        }
    }
}
