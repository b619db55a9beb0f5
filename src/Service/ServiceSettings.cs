using System.Security.Cryptography;
using System.Text.Json;

namespace Tern.Service;

/// <summary>What the owner of a world decides. The file is made at the first start and can be read by them alone.</summary>
public sealed class ServiceSettings
{
    public const string FileName = "service.json";
    public const long LargestRequest = 1 << 20;

    private static readonly JsonSerializerOptions json = new() { WriteIndented = true };

    /// <summary>This machine only, unless another address is written here.</summary>
    public string Address { get; set; } = "http://127.0.0.1:5101";

    /// <summary>Games need it for their first login.</summary>
    public string AppSecret { get; set; } = "";

    // Of the help desk, as games write them into their "servers.json".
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

    public static ServiceSettings Load(string folder)
    {
        var path = Path.Combine(folder, FileName);
        if (SafeFile.Read(path, static bytes => JsonSerializer.Deserialize<ServiceSettings>(bytes)) is { AppSecret.Length: > 0 } known) return known;
        var made = new ServiceSettings { AppSecret = RandomNumberGenerator.GetHexString(32, true), FeedbackAppSecret = RandomNumberGenerator.GetHexString(32, true) };
        SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(made, json), secret: true);
        return made;
    }
}
