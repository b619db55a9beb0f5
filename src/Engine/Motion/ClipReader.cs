using System.Globalization;
using System.Text.Json;
using Microsoft.Xna.Framework;
using Vector2 = System.Numerics.Vector2;

namespace Tern.Engine;

/// <summary>Reads the text form of clips. What is wrong in it is named with its clip and part.</summary>
internal static class ClipReader
{
    private static readonly JsonDocumentOptions Options =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static ClipFile Read(ReadOnlyMemory<byte> json, Func<string, ClipFile> open)
    {
        using var document = JsonDocument.Parse(json, Options);
        var root = document.RootElement;
        var parts = new OrderedDictionary<string, ClipPart>();
        var clips = new List<Clip>();
        if (Text(root, "from") is { } from)
        {
            var other = open(from);
            foreach (var (name, part) in other.Parts) parts[name] = part;
            clips.AddRange(other.Clips);
        }
        if (root.TryGetProperty("parts", out var partList))
            foreach (var part in partList.EnumerateObject())
                parts[part.Name] = ReadPart(part.Name, part.Value);
        if (root.TryGetProperty("clips", out var clipList))
            foreach (var element in clipList.EnumerateArray())
            {
                var clip = ReadClip(element);
                var old = clips.FindIndex(known => known.Name == clip.Name && known.Animator == clip.Animator);
                if (old < 0) clips.Add(clip);
                else clips[old] = clip;
            }
        return new ClipFile(parts, clips);
    }

    private static ClipPart ReadPart(string name, JsonElement element) => new(name)
    {
        In = Text(element, "in"),
        At = Pair(element, "at") ?? Vector2.Zero,
        Size = Pair(element, "size"),
        Pivot = Pair(element, "pivot") ?? new Vector2(0.5f),
        Scale = Number(element, "scale", 1),
        Turn = Number(element, "turn", 0),
        Mirror = Flag(element, "mirror", false),
        Picture = Text(element, "picture"),
        Tint = Text(element, "tint"),
        Text = Text(element, "text"),
        TextSize = Number(element, "font", 48),
        Outline = Text(element, "outline"),
        Value = Number(element, "val", 0),
        Shown = Flag(element, "shown", true),
    };

    private static Clip ReadClip(JsonElement element)
    {
        var name = Text(element, "name") ?? throw new FormatException("A clip has no name.");
        try
        {
            var length = element.GetProperty("length").GetDouble();
            return new Clip
            {
                Name = name,
                Animator = Text(element, "animator"),
                Length = length,
                LoopFrom = ReadLoop(element, length),
                Then = Text(element, "then"),
                CanSkip = Flag(element, "skip", false),
                Tracks = [.. Items(element, "tracks").Select(ReadTrack)],
                Cues =
                [
                    .. Items(element, "events").Select(cue => ReadCue(cue, isSound: false))
                        .Concat(Items(element, "sounds").Select(cue => ReadCue(cue, isSound: true)))
                        .OrderBy(cue => cue.Time),
                ],
            };
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException or KeyNotFoundException
            or IndexOutOfRangeException or ArgumentException)
        {
            throw new FormatException($"Clip \"{name}\": {e.Message}", e);
        }
    }

    private static double? ReadLoop(JsonElement clip, double length)
    {
        if (!clip.TryGetProperty("loop", out var loop) || loop.ValueKind == JsonValueKind.False) return null;
        var from = loop.ValueKind == JsonValueKind.True ? 0 : loop.GetDouble();
        return from < length ? from : throw new FormatException("The loop starts behind the end.");
    }

    private static ClipTrack ReadTrack(JsonElement element)
    {
        var part = element.GetProperty("part").GetString()!;
        var prop = Name<ClipProp>(element.GetProperty("prop").GetString()!);
        var keys = element.GetProperty("keys").EnumerateArray().Select(key => ReadKey(prop, key)).ToArray();
        if (keys.Length == 0) throw new FormatException($"Part \"{part}\" has a track without keys.");
        for (var i = 1; i < keys.Length; i++)
        {
            if (keys[i].Time < keys[i - 1].Time) throw new FormatException($"The keys of \"{part}\" are not in order.");
            if (!keys[i].HasValue) throw new FormatException($"Only the first key of \"{part}\" may be open.");
        }
        return new ClipTrack { Part = part, Prop = prop, Keys = keys };
    }

    private static ClipKey ReadKey(ClipProp prop, JsonElement key)
    {
        var time = key[0].GetDouble();
        var value = key[1];
        var ease = key.GetArrayLength() > 2 ? Name<Ease>(key[2].GetString()!) : Ease.OutQuad;
        if (value.ValueKind == JsonValueKind.Null) return new ClipKey(time, 0, HasValue: false);
        return prop switch
        {
            ClipProp.Tint => new(time, 0, ReadColor(value.GetString()!), null, ease),
            ClipProp.Visible => new(time, value.GetBoolean() ? 1 : 0),
            ClipProp.Picture => new(time, 0, default, value.GetString()),
            _ => new(time, value.GetSingle(), default, null, ease),
        };
    }

    private static ClipCue ReadCue(JsonElement cue, bool isSound)
    {
        object? argument = null;
        if (cue.GetArrayLength() > 2)
            argument = cue[2].ValueKind switch
            {
                JsonValueKind.String => cue[2].GetString(),
                JsonValueKind.True => true,
                JsonValueKind.False => false,
                JsonValueKind.Null => null,
                _ => cue[2].TryGetInt32(out var whole) ? whole : cue[2].GetSingle(),
            };
        return new ClipCue(cue[0].GetDouble(), cue[1].GetString()!, argument, isSound);
    }

    /// <summary>"#rrggbb" or "#rrggbbaa".</summary>
    public static Color ReadColor(string text)
    {
        if (text.Length is not (7 or 9) || text[0] != '#' ||
            !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            throw new FormatException($"\"{text}\" is no colour.");
        if (text.Length == 7) value = (value << 8) | 0xFF;
        return new Color((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }

    private static T Name<T>(string text) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase: true, out var value) ? value : throw new FormatException($"Unknown: \"{text}\".");

    private static IEnumerable<JsonElement> Items(JsonElement element, string name) =>
        element.TryGetProperty(name, out var list) ? list.EnumerateArray() : [];

    private static string? Text(JsonElement element, string name) =>
        element.TryGetProperty(name, out var value) ? value.GetString() : null;

    private static float Number(JsonElement element, string name, float otherwise) =>
        element.TryGetProperty(name, out var value) ? value.GetSingle() : otherwise;

    private static bool Flag(JsonElement element, string name, bool otherwise) =>
        element.TryGetProperty(name, out var value) ? value.GetBoolean() : otherwise;

    private static Vector2? Pair(JsonElement element, string name) =>
        element.TryGetProperty(name, out var value) ? new Vector2(value[0].GetSingle(), value[1].GetSingle()) : null;
}
