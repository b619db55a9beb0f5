/*
 * Packs the repository's content and starts the game from it, then checks that mistakes in
 * configuration and texts are reported where they stand. The tests for mistakes work on a copy in
 * a temporary folder: Change copies the configuration, replaces one piece of text and returns its
 * line, and ConfigSource.Read or TextSource.Check collects errors in the PackContext. Names stands
 * in for the pictures, levels and texts that the configuration refers to. It can claim that one
 * level is missing.
 */
using tern.Game;
using Tern.Tests;

namespace Tern.Pack.Tests;

public sealed class ConfigStepTests : IDisposable
{
    /// <summary>
    /// Four rewards with a comma at the end, so that they can be put in front of an existing list.
    /// Twice this makes 8 rewards on top of those already there.
    /// </summary>
    private const string FourMore = """{"type": 2, "amount": 1}, {"type": 2, "amount": 1}, {"type": 2, "amount": 1}, {"type": 2, "amount": 1}, """;

    /// <summary>
    /// Each test has a folder of its own, since xUnit creates the class anew each time. It takes
    /// the packed output in one test and the changed sources in others.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("tern-pack-").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void The_game_starts_with_what_is_packed()
    {
        var context = new PackContext(Path.Combine(Repository.Root, "content"), folder);
        new TextStep().Run(context);
        new ConfigStep().Run(context);
        Assert.Empty(context.Errors);

        // The host reads its packaged files from the folder just written, so the checks below see
        // what the game would see.
        using var host = new TestHost(packaged: folder);
        host.Run(SServerConfig.Inst.Load);
        host.Run(SLevelVersionPackage.Inst.Load);
        host.Run(SGameConfig.Inst.Load);
        host.Run(SLocalization.Inst.Init);
        var (game, server) = (SGameConfig.Inst, SServerConfig.Inst);

        Assert.Equal((5, 1800), (game.LifeMax, game.LifeRecoverDuration));
        Assert.Equal(game.Version.V, SLevelVersionPackage.Inst.Version.V);
        // Asks for 26 cards and expects 26 different names, so none may be drawn twice.
        Assert.Equal(26, game.RandCardsFromStyleGroup(26).DistinctBy(card => card.name).Count());
        Assert.True(server.EnableHomeDecorationSystem);
        Assert.NotNull(game.FindPurchaseWithSku(game.VipPassEventConfig.Sku));
        Assert.Equal("Hammer", SLocalization.Inst.GetText("item.106.name"));

        // The var pattern matches anything and only gives the pack a name for use below.
        var package = new SRewardPackage(server.HardLevelThemeCardPacakge is var pack ? [new SRewardThemeCardPackage(pack, 2), new SRewardCoin(5)] : []);
        package.Unpack(7);
        // Packs hold cards only where there is an album.
        var cards = server.EnableThemeCollectSystem ? 2 * SGameConfig.Inst.ThemeCollectConfig.Packages[pack]!.TotalCount : 0;
        // Two packs yield twice their number of cards, and the coins add 1. Without an album the
        // coins are the only reward.
        Assert.Equal(cards + 1, package.TotalRewards.Count);
        Assert.Empty(host.Log.Errors);
    }

    /// <summary>Else games that know the one of before would go on with it.</summary>
    [Theory]
    [InlineData("items.json", "\"price\": ", "\"price\": 1")]
    [InlineData("server.json", "\"gameShowupTimer\": ", "\"gameShowupTimer\": 1")]
    public void Each_change_gives_the_configuration_another_version(string file, string before, string after)
    {
        // The same content read twice must give the same version, which shows that it depends on
        // the content and not on the time. The third text puts a 1 in front of the number, so a
        // price of 300 would become 1300, which is still valid.
        var versions = new[] { before, before, after }.Select(text =>
        {
            Change(file, before, text);
            // An empty name matches no level number, so no level counts as missing.
            var config = ConfigSource.Read(new PackContext(folder, folder), new Names(""))!;
            return (config.Game.Version.V, config.Server.Version);
        }).ToArray();
        Assert.Equal(versions[0], versions[1]);
        Assert.NotEqual(versions[0].V, versions[2].V);
        Assert.NotEqual(versions[0].Version, versions[2].Version);
    }

    /// <summary>
    /// Each row names a file, the text to replace, the mistake put in its place and a part of the
    /// expected message. The text has to occur in the repository's file, and its first occurrence
    /// is the one replaced.
    /// </summary>
    [Theory]
    [InlineData("items.json", "\"price\":", "\"prize\":", "PbItemConfig has no field \"prize\"")]
    [InlineData("items.json", "\"price\":", "\"price\": \"300\", \"price\":", "a number is expected here")]
    [InlineData("items.json", "\"price\":", "\"price\": 3e99, \"price\":", "3e99 does not fit \"price\"")]
    [InlineData("items.json", "\"102\": {\"id\": 102", "\"102\": {\"id\": 103", "the entry \"102\" calls itself \"103\"")]
    [InlineData("items.json", "\"102\": {\"id\"", "\"102\" {\"id\"", "this is not JSON")]
    [InlineData("race.json", "\"id\": 106", "\"id\": 116", "there is no item 116")]
    [InlineData("race.json", "\"uid\": \"p1\"", "\"uid\": \"p9\"", "the album has no card pack \"p9\"")]
    [InlineData("daily_challenge.json", "\"5003\"", "\"9003\"", "there is no level \"9003\"")]
    [InlineData("goods.json", "{\"name\": \"milk\"", "{\"name\": \"mulk\"", "there is no picture \"cards/mulk\"")]
    [InlineData("goods.json", "\"cardStyles\": [\"books\"]", "\"cardStyles\": [\"boks\"]", "there is no card \"boks\"")]
    [InlineData("walls.json", "\"walls\": {", "\"walls\": {}, \"flags\": {", "there is no wall \"w13\"")]
    [InlineData("server.json", "\"key\": \"pass\"", "\"key\": \"path\"", "there is no feature \"path\"")]
    [InlineData("pass.json", "\"quantity\": 8", "\"quantity\": 6", "more than the last")]
    [InlineData("daily_challenge.json", "\"days\": [\n          {\"level\": {\"id\": 101, \"levelNumber\": \"5001\"}}, ", "\"days\": [", "month 1 has fewer days")]
    [InlineData("missions.json", "\"targetLvs\": 2", "\"targetLvs\": 0", "at least one level")]
    [InlineData("treasure_hunt.json", "\"itemCount\": 3", "\"itemCount\": 0", "at least one found thing")]
    [InlineData("sign_in.json", "\"days\": [", "\"days\": [{\"rewards\": [{\"type\": 1, \"amount\": 1}]},", "whole weeks")]
    [InlineData("basics.json", "\"lifeMax\": 5", "\"lifeMax\": 5, \"lifeMax\": 6", "\"lifeMax\" is given twice")]
    [InlineData("no_ads.json", "tern.noads.7.99", "tern.general.1.99", "no offer of status 0 sells \"tern.general.1.99\"")]
    [InlineData("pass.json", "tern.pass.4.99", "tern.pass.5.99", "no offer of status 0 sells \"tern.pass.5.99\"")]
    [InlineData("offers.json", "\"type\": \"general\"", "\"type\": \"daily\"", "there is a daily offer already")]
    [InlineData("offers.json", "[{\"type\": 1, \"amount\": 30}]", "[]", "an offer that is shown needs rewards")]
    [InlineData("no_ads.json", "\"rewards\": [", "\"rewards\": [" + FourMore + FourMore, "a pack has room for 8 rewards besides its coins")]
    public void Names_a_mistake_with_file_and_line(string file, string right, string wrong, string message)
    {
        var (changed, line) = Change(file, right, wrong);
        var context = new PackContext(folder, folder);
        // Names claims here that level 9003 is missing, which the row for the daily challenge
        // relies on.
        Assert.Null(ConfigSource.Read(context, new Names()));
        // The error has to begin with file and line. Further errors are allowed, as one mistake
        // can cause others.
        Assert.Contains(context.Errors, error => error.StartsWith($"{changed}({line}): error") && error.Contains(message));
    }

    [Fact]
    public void Every_level_of_the_way_has_its_three_forms()
    {
        var context = new PackContext(Path.Combine(Repository.Root, "content"), folder);
        // Only level 2061 is claimed to be missing. It has to be reported once, at the design file
        // that needs it, and nothing is returned.
        Assert.Null(ConfigSource.Read(context, new Names("2061")));
        Assert.Contains("design-61.json(1): error PACK: level 2061 is missing", Assert.Single(context.Errors));
    }

    [Theory]
    [InlineData("b,zwei {0}", "b,zwei", "text/de.csv(3): error PACK: \"b\" has other placeholders than in \"en\"")]
    [InlineData("b,zwei {0}", "c,zwei {0}", "text/de.csv(3): error PACK: all files hold the same keys in the same order: here \"b\"")]
    [InlineData("a,eins", "a,", "text/de.csv(2): error PACK: \"a\" needs one text")]
    [InlineData("a,eins", "a,eins, zwei", "text/de.csv(2): error PACK: \"a\" needs one text")]
    [InlineData("a,eins", "a,allereins", "text/de.csv(2): error PACK: \"a\" has 9 characters, there is room for 5")]
    public void Languages_must_agree(string right, string wrong, string message)
    {
        Directory.CreateDirectory(Path.Combine(folder, "text"));
        // Both texts have room for 5 characters. "zwei {0}" is longer but passes the first check,
        // so the placeholder does not count.
        File.WriteAllText(Path.Combine(folder, "text/context.csv"), "key,screen,placeholders,max_length\na,,,5\nb,,,5\n");
        foreach (var language in SLocalization.EnableLanguages)
            File.WriteAllText(Path.Combine(folder, $"text/{language}.csv"), "key,text\na,eins\nb,zwei {0}\n");
        var context = new PackContext(folder, folder);
        TextSource.Check(context);
        // The files have to be free of errors before German is changed, so that the single error
        // below is sure to come from that change.
        Assert.Empty(context.Errors);

        var german = Path.Combine(folder, "text/de.csv");
        File.WriteAllText(german, File.ReadAllText(german).Replace(right, wrong));
        TextSource.Check(context);
        Assert.Contains(message, Assert.Single(context.Errors));
    }

    /// <summary>Copies the game's configuration with one change, and tells in which file and line it stands.</summary>
    private (string File, int Line) Change(string file, string before, string after)
    {
        Directory.CreateDirectory(Path.Combine(folder, "config"));
        // Overwrites what an earlier call changed, so changes never add up.
        foreach (var path in Directory.GetFiles(Path.Combine(Repository.Root, "content/config"), "*.json"))
            File.Copy(path, Path.Combine(folder, "config", Path.GetFileName(path)), true);
        var changed = Path.Combine(folder, "config", file);
        var text = File.ReadAllText(changed);
        // If the text does not occur, the index is -1 and the slice below throws, so a row that no
        // longer fits the content fails instead of testing nothing.
        var at = text.IndexOf(before, StringComparison.Ordinal);
        File.WriteAllText(changed, text[..at] + after + text[(at + before.Length)..]);
        return (changed, text[..at].Count(static letter => letter == '\n') + 1);
    }

    /// <summary>
    /// Answers from the real content except for levels, where every number exists but the one given
    /// as missing.
    /// </summary>
    private sealed class Names(string missing = "9003") : IContentNames
    {
        /// <summary>
        /// Reads the repository and not the temporary folder, which holds only the copied
        /// configuration.
        /// </summary>
        private readonly ContentNames real = new(new PackContext(Path.Combine(Repository.Root, "content"), ""));

        public bool HasPicture(string key) => real.HasPicture(key);
        public bool HasLevel(string number) => number != missing;
        public int CountLevels(string kind) => real.CountLevels(kind);
        public bool HasText(string key) => real.HasText(key);
    }
}
