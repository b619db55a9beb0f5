using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace tern.Game;

/// <summary>What the store that comes with the game gives for a payment. Its seal tells the game server that it is true.</summary>
public sealed record SReceipt(string Sku, string OrderUid, string TransactionId, long PaidAt)
{
    /// <summary>The text that the game hands to its server.</summary>
    /// <param name="aSecret">Known to the store and to the server.</param>
    public string Seal(string aSecret)
    {
        var content = Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(this));
        return $"{content}.{Sign(content, aSecret)}";
    }

    /// <summary>The same with another secret.</summary>
    public static string SealAgain(string aText, string aSecret)
    {
        var content = aText.Split('.')[0];
        return $"{content}.{Sign(content, aSecret)}";
    }

    /// <summary>None when it is not from the store, or has been changed.</summary>
    public static SReceipt? Open(string aText, string aSecret)
    {
        if (aText.Split('.') is not [var content, var sign]) return null;
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(sign), Encoding.UTF8.GetBytes(Sign(content, aSecret)))) return null;
        return JsonSerializer.Deserialize<SReceipt>(Convert.FromBase64String(content));
    }

    private static string Sign(string content, string secret) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes("receipt:" + secret), Encoding.UTF8.GetBytes(content)));
}
