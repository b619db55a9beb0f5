using Google.Protobuf.Reflection;
using Tern.Pbs;

namespace Tern.Protocol.Tests;

/// <summary>The schema is shared with servers and stored files: its size, order and numbers are fixed.</summary>
public class SchemaTests
{
    private static readonly FileDescriptor file = TernReflection.Descriptor;

    [Fact]
    public void HoldsEveryMessageAndField()
    {
        Assert.Equal(305, file.MessageTypes.Count);
        Assert.Equal(32, file.MessageTypes.Count(m => m.Fields.InDeclarationOrder().Count == 0));
        Assert.Empty(file.EnumTypes);
        Assert.Empty(file.Dependencies);

        var kinds = file.MessageTypes.SelectMany(m => m.Fields.InDeclarationOrder())
            .GroupBy(Kind).ToDictionary(g => g.Key, g => g.Count());
        Assert.Equal(
            new Dictionary<string, int>
            {
                ["Int32"] = 408,
                ["String"] = 173,
                ["Int64"] = 169,
                ["Message"] = 168,
                ["repeated Message"] = 85,
                ["map"] = 65,
                ["Bool"] = 64,
                ["repeated Int32"] = 11,
                ["Double"] = 11,
                ["Float"] = 10,
                ["repeated String"] = 4,
            },
            kinds);
    }

    [Theory]
    [InlineData(0, "PbCardConfig")]
    [InlineData(20, "PbPlayerExtendLevel")]
    [InlineData(30, "PbGameConfig")]
    [InlineData(49, "_PbLevelRecordSave")]
    [InlineData(61, "PbEventLog")]
    [InlineData(79, "PbLevelItemBuyRequest")]
    [InlineData(131, "PbLevelRaceEventSettleResponse")]
    [InlineData(159, "PbAccounSaveAdRevenueRequest")]
    [InlineData(171, "PbPurchasePushResponse")]
    [InlineData(231, "PbEventScheduleConfig")]
    [InlineData(254, "PbNoAdEventActivateResponse")]
    [InlineData(287, "PbLevelConfigSyncResponse")]
    [InlineData(304, "PbHomeDecorationChaimRoomRewardRequest")]
    public void KeepsTheOrderOfMessages(int position, string name) => Assert.Equal(name, file.MessageTypes[position].Name);

    [Theory]
    [InlineData("PbBox", "1 14 16 17 2 3 4 5 6 7 8 9 10 11 12 13 15 18")]
    [InlineData("PbAdBuffEvent", "1 2 3 5 6 4")]
    [InlineData("PbPlayerInfo", "7 1 2 3 4 6")]
    [InlineData("PbPassEventInstance", "1 2 3 4 5 6 7 8 11 9 10 12")]
    public void KeepsTheOrderOfFields(string message, string numbers) =>
        Assert.Equal(numbers, string.Join(' ', file.FindTypeByName<MessageDescriptor>(message).Fields.InDeclarationOrder().Select(f => f.FieldNumber)));

    [Fact]
    public void NamesMapEntriesAfterTheirField()
    {
        var config = PbGameConfig.Descriptor;
        Assert.Equal(37, config.Fields.InDeclarationOrder().Count);
        Assert.Equal(
            ["ItemsEntry", "AvatarsEntry", "WallsEntry", "FlagsEntry", "LevelGroupsEntry", "DesignLevelConfigsEntry"],
            config.NestedTypes.Select(t => t.Name));
    }

    [Fact]
    public void HoldsTheSharedIdentifiers()
    {
        var consts = TernConstReflection.Descriptor;
        Assert.Equal(
            ["ECode 75", "EMsgId 2", "EItemId 11", "ELevelDifficulty 4", "EBuffId 13", "EEventId 12", "EAccountPlatform 6"],
            consts.EnumTypes.Select(e => $"{e.Name} {e.Values.Count}"));
        Assert.Equal(75, Enum.GetValues<ECode>().Distinct().Count());
        Assert.Equal(1073, (int)ECode.RoomNotComplete);
        Assert.Equal(999, (int)Harbor.Pbs.ERCode.WaitDev);

        Assert.Equal("道具", consts.EnumTypes[2].GetOptions().GetExtension(TernConstExtensions.Title));
        Assert.False(consts.EnumTypes[0].GetOptions()?.HasExtension(TernConstExtensions.Title) ?? false);
        Assert.All(consts.EnumTypes.SelectMany(e => e.Values), v => Assert.NotEmpty(v.GetOptions().GetExtension(TernConstExtensions.Desc)));
    }

    private static string Kind(FieldDescriptor field) =>
        field.IsMap ? "map" : field.IsRepeated ? $"repeated {field.FieldType}" : field.FieldType.ToString();
}
