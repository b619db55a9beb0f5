using System.Net;
using System.Security.Cryptography;
using System.Text.Json;
using tern.Game;

namespace Tern.Service;

/// <summary>What the owner of a world decides. The file is made at the first start and can be read by them alone.</summary>
public sealed class ServiceSettings
{
    public const string FileName = "service.json";
    public const long LargestRequest = 1 << 20;

    private const string ThisMachine = "http://127.0.0.1:5101";

    private static readonly JsonSerializerOptions json = new() { WriteIndented = true, RespectNullableAnnotations = true };

    /// <summary>This machine only, unless another address is written here.</summary>
    public string Address { get; set => field = value.Length > 0 ? value : ThisMachine; } = ThisMachine;

    /// <summary>Games need it for their first login.</summary>
    public string AppSecret { get; set; } = "";

    /// <summary>Where players reach it, when that is not <see cref="Address"/>, as behind a router.</summary>
    public string PublicAddress { get; set; } = "";

    // Of the help desk. A game that has its secret must have its address, too, or it knocks at its own desk in vain.
    public string FeedbackAppId { get; set; } = "tern00";
    public string FeedbackAppSecret { get; set; } = "";
    public string FeedbackPrefix { get; set; } = "tern-helpdesk";

    /// <summary>
    /// The store is a simulated one: nobody can pay there, and every player can make a receipt. False refuses them, and nothing
    /// is sold for money.
    /// </summary>
    public bool AcceptSimulatedReceipts { get; set; } = true;

    /// <summary>Accounts that may become testers.</summary>
    public HashSet<long> Testers { get; set; } = [];

    /// <summary>Reads the settings, or makes them. What cannot be read stays as it is: its owner has made a slip and will mend it.</summary>
    public static ServiceSettings Load(string folder)
    {
        var path = Path.Combine(folder, FileName);
        var settings = File.Exists(path) ? JsonSerializer.Deserialize<ServiceSettings>(File.ReadAllBytes(path), json) ?? new() : new();
        if (settings is { AppSecret.Length: > 0, FeedbackAppSecret.Length: > 0 }) return settings;
        if (settings.AppSecret.Length == 0) settings.AppSecret = NewSecret();
        if (settings.FeedbackAppSecret.Length == 0) settings.FeedbackAppSecret = NewSecret();
        SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(settings, json), secret: true);
        return settings;
    }

    /// <summary>Writes the file with which a game comes here, for the owner to hand out.</summary>
    public void WriteInvitation(string folder)
    {
        var root = PublicAddress.Length > 0 ? PublicAddress : Address.Split(';')[0];
        // Each machine would look for such an address at itself.
        foreach (var anywhere in (string[])["0.0.0.0", "[::]", "*", "+"]) root = root.Replace($"//{anywhere}", $"//{Dns.GetHostName()}");
        root = root.TrimEnd('/');
        new SServerList
        {
            Use = "s101",
            Servers = new()
            {
                ["s101"] = new()
                {
                    Root = root,
                    AppSecret = AppSecret,
                    FeedbackRoot = root,
                    FeedbackAppId = FeedbackAppId,
                    FeedbackAppSecret = FeedbackAppSecret,
                    FeedbackPrefix = FeedbackPrefix,
                },
            },
        }.Save(folder);
    }

    private static string NewSecret() => RandomNumberGenerator.GetHexString(32, true);
}
