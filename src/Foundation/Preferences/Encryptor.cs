using System.Security.Cryptography;
using System.Text;
using Quill.Common;

namespace tern.Prefs;

public interface IEncryptor
{
    byte[] Encode(byte[] bytes);
    byte[] Decode(byte[] bytes);
}

/// <summary>AES in CBC mode with one key and vector for all values.</summary>
public class DefaultEncryptor : IEncryptor
{
    public const int IV_SIZE = 16;
    private static readonly ILog logger = LogManager.GetLogger(typeof(DefaultEncryptor));
    private static readonly SPerHost<DefaultEncryptor> Hosts =
        new(static host => OfInstallation(Path.Combine(host.Folders.Data, "preferences.key")));

    private readonly byte[] key;
    private readonly byte[] iv;

    // Saves the key; none once it is saved.
    private Action? keep;

    public DefaultEncryptor(byte[] key, byte[] iv)
    {
        if (iv.Length != IV_SIZE) throw new ArgumentException("The 'IV' must be 16byte!");
        if (key.Length is not (16 or 24 or 32)) throw new ArgumentException("The 'Key' must be 16byte 24byte or 32byte!");
        this.key = key;
        this.iv = iv;
    }

    /// <summary>The one of the current host.</summary>
    public static DefaultEncryptor OfThisInstallation => Hosts.Current;

    /// <summary>
    /// The encryptor of an installation. Its key and vector are made at the first run and lie in a file that only
    /// the player can read.
    /// </summary>
    public static DefaultEncryptor OfInstallation(string path)
    {
        var stored = SafeFile.Read(path, Parse);
        var pair = stored ?? [NewText(), NewText()];
        var made = new DefaultEncryptor(Encoding.ASCII.GetBytes(pair[0]), Encoding.ASCII.GetBytes(pair[1]));
        // One that came from its backup needs its second copy again.
        if (stored != null && File.Exists(path)) return made;
        made.keep = () => SafeFile.Write(path, Encoding.ASCII.GetBytes(string.Join('\n', [.. pair, Sum(pair)])), secret: true);
        made.Keep();
        return made;
    }

    public byte[] Encode(byte[] bytes)
    {
        if (keep != null) Keep();
        using var cipher = Cipher();
        return cipher.EncryptCbc(bytes, iv);
    }

    public byte[] Decode(byte[] bytes)
    {
        using var cipher = Cipher();
        return cipher.DecryptCbc(bytes, iv);
    }

    /// <summary>One wrong letter would make everything unreadable that the key has closed, so a sum tells of it.</summary>
    private static string[]? Parse(byte[] bytes) => Encoding.ASCII.GetString(bytes).Split('\n') switch
    {
        [{ Length: 16 } key, { Length: 16 } iv, var sum] when sum == Sum([key, iv]) => [key, iv],
        // As it was written before there was one.
        [{ Length: 16 } key, { Length: 16 } iv] => [key, iv],
        _ => null,
    };

    private static string Sum(string[] pair) => Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(string.Concat(pair))))[..8];

    private static string NewText() =>
        RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", 16);

    /// <summary>What the disk refuses now it may take later: no value may outlive its key.</summary>
    private void Keep()
    {
        try
        {
            keep!();
            keep = null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Error("The key of the preferences could not be saved.", e);
        }
    }

    private Aes Cipher()
    {
        var cipher = Aes.Create();
        cipher.Key = key;
        return cipher;
    }
}
