using System.Security.Cryptography;
using System.Text;

namespace Quill.Common;

/// <summary>Digests as lower-case hexadecimal text.</summary>
public static class SHash
{
    /// <summary>The signature of a body; the key is the text itself, not the bytes that it may spell.</summary>
    public static string GetHmacSha1(byte[] aBuffer, string aKey) =>
        Convert.ToHexStringLower(HMACSHA1.HashData(Encoding.UTF8.GetBytes(aKey), aBuffer));

    public static string GetHmacSha1(string aData, string aKey) => GetHmacSha1(Encoding.UTF8.GetBytes(aData), aKey);

    /// <summary>The digest of the digest, and so on; each round reads the text of the one before.</summary>
    public static string Md5StrLower(string aData, int aTime) => Rounds(aData, aTime, Convert.ToHexStringLower);

    /// <summary>As <see cref="Md5StrLower"/>, but each round reads upper-case text.</summary>
    public static string Md5String(string aData, int aTime) => Rounds(aData, aTime, Convert.ToHexString).ToLowerInvariant();

    public static string Md5(byte[] aData, int aTime)
    {
        for (; aTime > 0; aTime--) aData = MD5.HashData(aData);
        return Convert.ToHexStringLower(aData);
    }

    public static string GetFileSha1(string aFilePath)
    {
        using var file = File.OpenRead(aFilePath);
        return Convert.ToHexStringLower(SHA1.HashData(file));
    }

    public static string GetFileMd5(string aFilePath)
    {
        using var file = File.OpenRead(aFilePath);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    private static string Rounds(string text, int times, Func<byte[], string> write)
    {
        for (; times > 0; times--) text = write(MD5.HashData(Encoding.UTF8.GetBytes(text)));
        return text;
    }
}
