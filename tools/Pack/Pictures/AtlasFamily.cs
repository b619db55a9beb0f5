using System.Text.Json;

namespace Tern.Pack.Pictures;

/// <summary>Pictures that are shown together and therefore share an atlas.</summary>
/// <param name="Name">The atlas file's name.</param>
/// <param name="Pictures">Files and folders below "art".</param>
/// <param name="Scale">Pixels kept of each pixel of the source.</param>
/// <param name="Single">Each picture has a file of its own: walls, of which only one shows at a time.</param>
public sealed record AtlasFamily(string Name, string[] Pictures, float Scale = 1, bool Single = false)
{
    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    public static AtlasFamily[] Read(string content) =>
        JsonSerializer.Deserialize<AtlasFamily[]>(File.ReadAllBytes(Path.Combine(content, "art", "atlases.json")), Options)!;
}
