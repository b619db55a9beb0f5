using System.Security.Cryptography;
using System.Text;
using SQLite;

namespace Tern.GameServer;

/// <summary>Tells devices by the key that fits their signature, and remembers what each has sent.</summary>
internal sealed class Devices(SQLiteConnection database)
{
    /// <summary>
    /// The device that opens a session. Its secret fits also where one side has come back from a copy; games that have none yet sign
    /// with the key of their last session.
    /// </summary>
    /// <param name="account">Its account.</param>
    /// <param name="body">What it has signed.</param>
    /// <param name="proof">With its secret, which is its first key, or was the last one when it first sent such a proof.</param>
    /// <param name="sign">With the key of its last session.</param>
    /// <param name="secret">The one that fits; none where the device has proven nothing by it.</param>
    public DeviceRow? FindAtLogin(long account, byte[] body, string proof, string sign, out string? secret)
    {
        secret = null;
        var last = Find(account, body, sign);
        foreach (var device in Of(account))
        {
            string[] known = device.Secrets?.Split(' ') ?? [];
            secret = known.Append(device.Key).Append(device.NextKey).FirstOrDefault(key => Fits(body, key, proof));
            if (secret == null) continue;
            if (!known.Contains(secret)) device.Remember(secret);
            return device;
        }
        return last;
    }

    /// <summary>The device that signed the body; none when no key of the account fits.</summary>
    public DeviceRow? Find(long account, byte[] body, string sign)
    {
        foreach (var device in Of(account))
        {
            if (Fits(body, device.Key, sign)) return device;
            if (!Fits(body, device.NextKey, sign)) continue;
            // From here on the old key is no longer needed.
            (device.Key, device.NextKey) = (device.NextKey, "");
            database.Update(device);
            return device;
        }
        return null;
    }

    private List<DeviceRow> Of(long account) => database.Query<DeviceRow>("select * from devices where AccountId = ?", account);

    public static bool Fits(byte[] body, string key, string sign) => key.Length > 0
        && CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(SHash.GetHmacSha1(body, key)), Encoding.ASCII.GetBytes(sign));

    public static string DoneId(DeviceRow device, string path, byte[] body) =>
        $"{device.Id}:{Convert.ToHexStringLower(SHA256.HashData([.. Encoding.UTF8.GetBytes(path), 0, .. body]))[..32]}";
}
