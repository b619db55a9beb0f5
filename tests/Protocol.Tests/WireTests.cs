using Google.Protobuf;
using Harbor.Pbs;
using Tern.Pbs;

namespace Tern.Protocol.Tests;

/// <summary>Golden bytes: what stored files and peers hold must be read and written alike for ever.</summary>
public class WireTests
{
    public static TheoryData<IMessage, string> Golden => new()
    {
        { new PbItemConfig { Id = 101, Price = 900, Batch = 3 }, "08 65 10 84 07 18 03" },
        { new PbItemConfig { Price = -1 }, "10 FF FF FF FF FF FF FF FF FF 01" },
        { new PbCardConfig { Name = "a" }, "0A 01 61" },
        { new PbCommonResponse { GameConfig = new PbGameConfig() }, "0A 00" },
        { new PbLevelConfig { BoxLocks = { 1, 2, 300 } }, "72 04 01 02 AC 02" },
        { new PbGameConfig { Items = { [101] = new PbItemConfig { Price = 900 } } }, "1A 07 08 65 12 03 10 84 07" },
        { new PbGameConfig { DailyChallengeEventConfig = new(), PurchasesConfig = new() }, "CA 01 00 8A 02 00" },
        { new PbPlayerInfo { AccountId = 5 }, "38 05" },
        { new PbAdBuffEvent { DayTimes = 2, Config = new() }, "22 00 30 02" },
        { new PbLoginRequest { LocalRegAt = 1, GameConfigVersion = 2, DefaultLevelVersion = 3 }, "18 01 20 02 28 03" },
        { new PbInitRequest { ConfigAt = 1, IsTester = true }, "70 01 78 01" },
        { new PbRequest { ConfigAt = 1, IsTester = true }, "80 01 01 88 01 01" },
        { new PbSessionSave(), "" },
    };

    [Theory]
    [MemberData(nameof(Golden), DisableDiscoveryEnumeration = true)]
    public void WritesAndReadsTheSameBytes(IMessage message, string bytes)
    {
        var written = message.ToByteArray();
        Assert.Equal(bytes, string.Join(' ', written.Select(b => b.ToString("X2"))));
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(written));
    }

    [Fact]
    public void ReadsListsPackedAndSingle() =>
        Assert.Equal([1, 2, 3], PbLevelConfig.Parser.ParseFrom(Convert.FromHexString("70017002" + "720103")).BoxLocks);

    [Theory]
    [InlineData("0A0105", "a known number with another wire type")]
    [InlineData("980605", "a number of a newer schema")]
    public void KeepsWhatItDoesNotKnow(string hex, string what)
    {
        var item = PbItemConfig.Parser.ParseFrom(Convert.FromHexString(hex));
        Assert.True(item.Id == 0, what);
        item.Price = 1;
        Assert.Equal("1001" + hex, Convert.ToHexString(item.ToByteArray()));
    }

    [Theory]
    [InlineData("08")]
    [InlineData("00")]
    public void RefusesDamagedBytes(string hex) =>
        Assert.Throws<InvalidProtocolBufferException>(() => PbItemConfig.Parser.ParseFrom(Convert.FromHexString(hex)));
}
