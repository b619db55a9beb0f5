using System.Security.Cryptography;
using System.Text.Json;

namespace tern.Game;

/// <summary>Where one game server is, and what it wants to be asked with.</summary>
public sealed class SServerParams
{
    private const string FileName = "servers.json";
    private static readonly ILog logger = LogManager.GetLogger(typeof(SServerParams));
    private static readonly JsonSerializerOptions json = new() { WriteIndented = true };

    public string Root { get; set; } = SHttp.Inside;
    public string AppSecret { get; set; } = "";
    public string InitApi { get; set; } = SSessionCommands.Login.Path;

    // The support chat.
    public string FeedbackAppId { get; set; } = "tern00";
    public string FeedbackAppSecret { get; set; } = "";
    public string FeedbackRoot { get; set; } = SHttp.Inside;
    public string FeedbackLoginApi { get; set; } = "/user/login";
    public string FeedbackSendApi { get; set; } = "/user/commit";
    public string FeedbackGetApi { get; set; } = "/user/feedbacksasc";

    /// <summary>The server that comes with the game and runs inside of it.</summary>
    public bool IsInside => Root == SHttp.Inside;

    /// <summary>On this machine, so that it needs no network.</summary>
    public bool IsLoopback => Uri.TryCreate(Root, UriKind.Absolute, out var uri) && uri.IsLoopback;

    /// <summary>
    /// All servers by their uid, from a file that only the player can read. It is made at the first start, with secrets of
    /// its own; whoever plays at another server writes its address and secret there.
    /// </summary>
    internal static Dictionary<string, SServerParams> Load(string aFolder)
    {
        var path = Path.Combine(aFolder, FileName);
        if (SafeFile.Read(path, Parse) is { } known) return known;
        var made = New();
        try
        {
            SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(made, json), secret: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            logger.Error($"\"{FileName}\" could not be written.", error);
        }
        return made;
    }

    private static Dictionary<string, SServerParams>? Parse(byte[] bytes) =>
        JsonSerializer.Deserialize<Dictionary<string, SServerParams>>(bytes) is { } read && read.ContainsKey(SServer.Official) ? read : null;

    private static Dictionary<string, SServerParams> New()
    {
        var (own, other, support) = (Secret(16), Secret(16), Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)));
        return new()
        {
            [SServer.Official] = At(SHttp.Inside, own),
            ["s101"] = At("http://127.0.0.1:5101", other),
            ["s102"] = At("http://127.0.0.1:5102", other),
            ["s201"] = At("http://127.0.0.1:5201", other),
            ["s202"] = At("http://127.0.0.1:5202", other),
            ["dev"] = At("", ""),
        };

        SServerParams At(string root, string secret) => new() { Root = root, AppSecret = secret, FeedbackAppSecret = support };
    }

    private static string Secret(int length) =>
        RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", length);
}
