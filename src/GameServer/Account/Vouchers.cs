using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Harbor.Pbs;

namespace Tern.GameServer;

/// <summary>
/// What a game keeps of each command that was done. A shared world that comes back from a copy has lost some, and hears them again from
/// all players, in whatever order these return: by its own word it knows that it had a command, and how it did it.
/// </summary>
internal sealed class Vouchers(World world)
{
    /// <summary>The word for a command that was done before; none for a new one.</summary>
    public PbVoucher? Read(string path, PbRequest request)
    {
        if (request.Voucher.IsEmpty) return null;
        var voucher = PbVoucher.Parser.ParseFrom(request.Voucher);
        return Sign(path, request, voucher) == voucher.Sign ? voucher : null;
    }

    /// <param name="path">Of the command.</param>
    /// <param name="request">The command.</param>
    /// <param name="ahead">Seconds by which the device's clock was ahead.</param>
    /// <param name="note">What else it needs to be done in the same way.</param>
    public ByteString Write(string path, PbRequest request, long ahead, ByteString note)
    {
        // The world that comes with a game asks the game itself for what it has lost.
        if (!world.Settings.IsShared) return ByteString.Empty;
        var voucher = new PbVoucher { Ahead = ahead, Note = note };
        voucher.Sign = Sign(path, request, voucher);
        return voucher.ToByteString();
    }

    private string Sign(string path, PbRequest request, PbVoucher voucher) => SHash.GetHmacSha1(
        [.. Encoding.UTF8.GetBytes($"{request.AccountId} {path} {voucher.Ahead} {voucher.Note.Length} "), .. voucher.Note, .. request.Content], Secret());

    /// <summary>It lies in the world's own file, and so in each copy of that.</summary>
    private string Secret()
    {
        var row = world.Database.Find<WorldRow>(WorldRow.Only);
        if (row.Secret is { Length: > 0 } known) return known;
        row.Secret = RandomNumberGenerator.GetHexString(32, true);
        world.Database.Update(row);
        return row.Secret;
    }
}
