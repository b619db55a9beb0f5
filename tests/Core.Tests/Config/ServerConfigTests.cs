/*
 * Checks where the server's settings come from and what a push does to them. Load looks for stored
 * settings, then packaged ones, and otherwise leaves the built-in values; Update applies a pushed
 * message and keeps it for the next start. The last test compares the protobuf descriptors with
 * the C# properties by reflection, so a new message field without a property of the same name
 * makes it fail.
 */
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class ServerConfigTests : IDisposable
{
    private readonly ContentHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Built_in_settings_hold_until_others_come()
    {
        host.Game.Run(SServerConfig.Inst.Load);
        var server = SServerConfig.Inst;
        Assert.Equal((3, 1000, 11), (server.LevelScoreAverage, server.MaxAdrpPerThousand, server.InterstitialAdConditions[0].Value));
        Assert.Equal(10, server.RecommendGuides.Count);

        host.Package(SServerConfig.SaveName, new PbServerConfig { Version = "packaged", LevelScoreAverage = 5 });
        host.Game.Run(server.Load);
        Assert.Equal(("packaged", 5), (server.Version, server.LevelScoreAverage));

        server.Update(new PbServerConfig { Version = "pushed", LevelScoreAverage = 6 });
        // Dispose drops the object that holds the pushed values, so the next Load has to find them
        // in storage, which goes before the package.
        server.Dispose();
        host.Game.Run(SServerConfig.Inst.Load);
        Assert.Equal(("pushed", 6), (SServerConfig.Inst.Version, SServerConfig.Inst.LevelScoreAverage));

        SServerConfig.Inst.Reset();
        // A lone byte 8 is a protobuf tag whose value is missing. The stored file cannot be
        // parsed, and Load ends at the packaged settings.
        SStorage.Inst.SaveFile(SServerConfig.SaveName, [8]);
        host.Game.Run(SServerConfig.Inst.Load);
        Assert.Equal("packaged", SServerConfig.Inst.Version);
    }

    [Fact]
    public void A_push_sets_plain_settings_to_zero_and_keeps_levels_it_does_not_name()
    {
        var server = SServerConfig.Inst;
        // Fetched before the push but read after it, to show that a list somebody already holds
        // follows the new settings.
        var album = server.ThemeCollectSystemConditions;
        server.Update(new PbServerConfig
        {
            Version = "a",
            ThemeCollectLvRequired = 30,
            SettleCoins = { 5, 8 },
            GlobalBox3Style = 3,
            FeatureUnlockConditionConfig = new() { SignInEventLvRequired = 30 },
        });

        // The message leaves all three out: the timer and the flag drop to zero and false, while
        // the limit keeps its built-in 1000.
        Assert.Equal((0, false, 1000), (server.GameShowupTimer, server.EnableLauncherLog, server.MaxAdrpPerThousand));
        Assert.Equal((30, 21), (server.FeatureUnlockConditionConfig.SignInEventLvRequired, server.FeatureUnlockConditionConfig.UnionLvRequired));
        Assert.Equal((30, 3, 10), (album[0].Value, (int)server.GlobalBox3Style, server.RecommendGuides.Count));
        // Stars pick the entry at stars - 1, held within the list: 0 and 1 give 5, and from 2
        // upwards the last entry, 8, is paid.
        Assert.Equal([5, 5, 8, 8, 8], Enumerable.Range(0, 5).Select(server.CoinsForStars));
        Assert.Equal(30, SGameConfig.Inst.SignInEventConfig.Conditions[0].Value);

        // The version is still "a", so the whole message is passed over and the timer stays 0.
        server.Update(new PbServerConfig { Version = "a", GameShowupTimer = 9 });
        Assert.Equal(0, server.GameShowupTimer);
        server.Update(new PbServerConfig { Version = "b", RecommendGuides = { new PbRecommendGuideConfig { Key = "pass" } } });
        // Version "b" names no coins, which empties that list and pays 0, whereas the guides it
        // does name replace the ten built-in ones.
        Assert.Equal((0, "pass"), (server.CoinsForStars(3), Assert.Single(server.RecommendGuides).Key));
    }

    [Fact]
    public void Every_setting_of_the_message_has_a_place_here()
    {
        // Two ad counts have no reader; sub-messages are taken apart by hand.
        string[] left = ["DailyPassMissionAdTimes", "DailyStarTreasureChestAdTimes"];
        var names = typeof(SServerConfig).GetProperties().Select(property => property.Name).ToHashSet();
        // The comparison is ordered, so the names in left must stand in the order of their field
        // numbers.
        Assert.Equal(left, PbServerConfig.Descriptor.Fields.InFieldNumberOrder().Select(field => field.PropertyName).Where(name => !names.Contains(name)));
        Assert.All(PbGuideConditionConfig.Descriptor.Fields.InFieldNumberOrder(), field => Assert.NotNull(typeof(SGuideConditionConfig).GetProperty(field.PropertyName)));
        Assert.All(PbFeatureUnlockConditionConfig.Descriptor.Fields.InFieldNumberOrder(), field => Assert.NotNull(typeof(SFeatureUnlockConditionConfig).GetProperty(field.PropertyName)));
    }
}
