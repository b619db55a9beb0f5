using System.Security.Cryptography;
using System.Text;
using SQLite;

namespace Tern.GameServer;

/// <summary>Tells devices by the key that fits their signature, and remembers what each has sent.</summary>
internal sealed class Devices(SQLiteConnection database)
{
    /// <summary>The device that signed the body; none when no key of the account fits.</summary>
    public DeviceRow? Find(long account, byte[] body, string sign)
    {
        foreach (var device in database.Query<DeviceRow>("select * from devices where AccountId = ?", account))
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

    public static bool Fits(byte[] body, string key, string sign) => key.Length > 0
        && CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(SHash.GetHmacSha1(body, key)), Encoding.ASCII.GetBytes(sign));

    public static string DoneId(DeviceRow device, string path, byte[] body) =>
        $"{device.Id}:{Convert.ToHexStringLower(SHA256.HashData([.. Encoding.UTF8.GetBytes(path), 0, .. body]))[..32]}";
}
