using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Harbor.Pbs;

namespace Tern.GameServer;

/// <summary>
/// What games keep of each command that was done. A shared world that comes back from a copy has lost some, and hears them again from its
/// players, in whatever order these return: by its own word it knows that it had a command, and how it did it.
/// </summary>
internal sealed class Vouchers(World world)
{
    internal static string NewSecret() => RandomNumberGenerator.GetHexString(32, true);

    /// <summary>None for a new command.</summary>
    public PbVoucher? Read(string path, PbRequest request)
    {
        if (request.Voucher.IsEmpty) return null;
        var voucher = PbVoucher.Parser.ParseFrom(request.Voucher);
        return voucher.Sign == Sign(request.AccountId, path, request.Content, voucher) ? voucher : null;
    }

    public ByteString Write(ServerCall call, PbResponse reply)
    {
        // The world that comes with a game asks the game itself for what it has lost. And nobody keeps what was refused.
        if (!world.Settings.IsShared || reply.Code != (int)ERCode.Sucessed) return ByteString.Empty;
        if (!call.IsAgain)
            foreach (var feature in ServerFeatures.All) feature.Vouch(call);
        call.Voucher.Sign = Sign(call.AccountId, call.Path, call.Body, call.Voucher);
        return call.Voucher.ToByteString();
    }

    private string Sign(long account, string path, ByteString body, PbVoucher voucher)
    {
        var bare = new PbVoucher(voucher) { Sign = "" }.ToByteArray();
        return SHash.GetHmacSha1([.. Encoding.UTF8.GetBytes($"{account} {path} {bare.Length} "), .. bare, .. body], Secret());
    }

    /// <summary>It lies in the world's own file, and so in each copy of that.</summary>
    private string Secret()
    {
        var row = world.Database.Find<WorldRow>(WorldRow.Only);
        if (row.Secret is { Length: > 0 } known) return known;
        row.Secret = NewSecret();
        world.Database.Update(row);
        return row.Secret;
    }
}
