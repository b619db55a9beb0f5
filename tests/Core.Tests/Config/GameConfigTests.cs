/*
 * Checks how SGameConfig chooses between packaged files and those in the player's folder, and what
 * it then answers about cards, walls and levels. A test lays out its files through ContentHost
 * before it calls Load or a lookup, because the choice is made when they are read. The version
 * text, such as "packaged" or "pushed", tells which copy was taken. SGameConfig.Inst and
 * SStorage.Inst are shared instances, so each case gets a ContentHost of its own and disposes it
 * at the end.
 */
using Google.Protobuf;
using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class GameConfigTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, and with it a new packaged folder.
    /// </summary>
    private readonly ContentHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The higher number wins, and at 3 against 3 the packaged copy does. A pushed number of 0
    /// means that no copy is stored.
    /// </summary>
    [Theory]
    [InlineData(2, 3, "pushed")]
    [InlineData(3, 3, "packaged")]
    [InlineData(4, 3, "packaged")]
    [InlineData(1, 0, "packaged")]
    public void Starts_with_the_newer_copy(int packagedNumber, int pushedNumber, string taken)
    {
        host.Package(SGameConfig.SaveName, ContentHost.Config("packaged", packagedNumber));
        if (pushedNumber > 0)
            ContentHost.Store(SGameConfig.SaveName, ContentHost.Config("pushed", pushedNumber));

        host.Game.Run(SGameConfig.Inst.Load);

        Assert.Equal(taken, SGameConfig.Inst.Version.V);
    }

    /// <summary>
    /// An empty file, a lone byte, a message cut one byte short, and one that parses but lacks the
    /// parts that ContentHost.Config fills in. The last two carry number 9 against the packaged 1,
    /// so they lose by their damage, not by their age.
    /// </summary>
    public static TheoryData<byte[]> Damaged => new()
    {
        Array.Empty<byte>(),
        new byte[] { 8 },
        ContentHost.Config("pushed", 9).ToByteArray()[..^1],
        new PbGameConfig { Version = new PbVersion { V = "alone", Num = 9 } }.ToByteArray(),
    };

    [Theory]
    [MemberData(nameof(Damaged))]
    public void A_damaged_copy_never_keeps_the_game_from_starting(byte[] bytes)
    {
        host.Package(SGameConfig.SaveName, ContentHost.Config("packaged"));
        SStorage.Inst.SaveFile(SGameConfig.SaveName, bytes);

        host.Game.Run(SGameConfig.Inst.Load);

        Assert.Equal("packaged", SGameConfig.Inst.Version.V);
        // An empty file is passed over silently; the other damaged ones leave an error in the log.
        Assert.Equal(bytes.Length > 0, host.Game.Log.Errors.Any());
    }

    [Fact]
    public void Takes_and_keeps_a_pushed_configuration_with_another_version_text()
    {
        host.Package(SGameConfig.SaveName, ContentHost.Config("a", 5));
        host.Game.Run(SGameConfig.Inst.Load);
        // Taken before the updates and counted after them: the same list has to be filled in
        // place, so that whoever holds it sees the new days.
        var signIn = SGameConfig.Inst.SignInEventConfig.Days;

        Assert.False(SGameConfig.Inst.Update(null));
        // The version text decides, not the number: "a" is refused with 9 over 5, while "b" is
        // accepted below with 4.
        Assert.False(SGameConfig.Inst.Update(ContentHost.Config("a", 9)));
        Assert.False(SGameConfig.Inst.Update(new PbGameConfig { Version = new PbVersion { V = "b" }, LifeMax = 7 }));
        // A refused configuration changes neither the values in use nor the stored file.
        Assert.Equal((0, false), (SGameConfig.Inst.LifeMax, SStorage.Inst.FileExists(SGameConfig.SaveName)));

        var pushed = ContentHost.Config("b", 4);
        pushed.LifeMax = 7;
        pushed.SignInEvent = new PbSignInEventConfig { Days = { new PbSignInDayConfig() } };
        Assert.True(SGameConfig.Inst.Update(pushed));
        Assert.Equal((7, 1), (SGameConfig.Inst.LifeMax, signIn.Count));
        Assert.Equal(pushed, PbGameConfig.Parser.ParseFrom(SStorage.Inst.LoadFile(SGameConfig.SaveName)));

        // What a later configuration leaves out stays with the events and goes from the tables.
        Assert.True(SGameConfig.Inst.Update(ContentHost.Config("c")));
        Assert.Single(signIn);
    }

    [Fact]
    public void Groups_cards_and_spreads_draws_over_styles_that_differ()
    {
        var config = ContentHost.Config("a");
        // The name a1 comes twice: both groups count it, but FindCard gives the later one, in y.
        foreach (var (name, group) in new[] { ("a1", "x"), ("a2", "x"), ("a3", "x"), ("b1", "x"), ("egg", "collect"), ("a1", "y") })
            config.Cards.Add(new PbCardConfig { Name = name, Group = group });
        config.CardStyleGroupConfigs.Add(new PbCardStyleGroupConfig { CardStyles = { "a1", "a2", "a1", "a3" } });
        config.CardStyleGroupConfigs.Add(new PbCardStyleGroupConfig { CardStyles = { "b1" } });
        config.Walls["w5"] = new PbWallConfig { Uid = "w5", UsableCardStyles = { "a2", "b1" } };
        var game = SGameConfig.Inst;
        game.Setup(config);

        Assert.Equal(("y", 4, 1), (game.FindCard("a1")!.group, game.FindGroup("x")!.CardCount, game.FindGroup("y")!.CardCount));
        // Draws are random, so they are repeated. Two cards come from two style groups, one a and
        // one b, and a third draw still keeps b1 in.
        for (var i = 0; i < 20; i++)
        {
            Assert.Equal(["a", "b"], Drawn(2).Select(name => name[..1]).Order());
            Assert.Equal(3, Drawn(3).Distinct().Count());
            Assert.Contains("b1", Drawn(3));
        }
        // Asking for 9 gives the four styles there are, a1 once although its group lists it twice.
        Assert.Equal(["a1", "a2", "a3", "b1"], Drawn(9).Order());
        Assert.Empty(Drawn(0));

        Assert.Equal(["a1", "a2", "a3", "b1"], Group(9));
        Assert.Empty(game.RandGroupCards("w5", "none", 3));
        // With the filter on, only the styles that the wall allows are left of the same group.
        SServerConfig.Inst.Setup(new PbServerConfig { EnableWallCardStyleFilter = true });
        Assert.Equal(["a2", "b1"], Group(9));

        IEnumerable<string> Drawn(int count) => game.RandCardsFromStyleGroup(count).Select(card => card.name).ToList();
        IEnumerable<string> Group(int count) => game.RandGroupCards("w5", "x", count).Select(card => card.name);
    }

    /// <summary>
    /// The cases fit blocks of five levels: 5 is the last on w5 and 6 the first on w2. After w15 at
    /// 35 the round begins again, and levels below 1 get the first wall.
    /// </summary>
    [Theory]
    [InlineData(0, "w5")]
    [InlineData(5, "w5")]
    [InlineData(6, "w2")]
    [InlineData(35, "w15")]
    [InlineData(36, "w5")]
    [InlineData(-9, "w5")]
    public void Levels_pass_the_walls_in_turn(int level, string wall)
    {
        var config = ContentHost.Config("a");
        foreach (var uid in SGameConfig.Inst.EnableLevelWalls)
            config.Walls[uid] = new PbWallConfig { Uid = uid };
        SGameConfig.Inst.Setup(config);

        Assert.Equal(wall, SGameConfig.Inst.FindLevelWall(level)!.uid);
        Assert.Equal("w5", SGameConfig.Inst.NextWall("w15")!.uid);
        // An unknown wall counts as the first, w5, so w2 comes next.
        Assert.Equal("w2", SGameConfig.Inst.NextWall("none")!.uid);
    }

    /// <summary>
    /// At equal numbers the synced layout wins, unlike in Starts_with_the_newer_copy.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "packaged")]
    [InlineData(0, 1, "synced")]
    [InlineData(2, 2, "synced")]
    [InlineData(3, 2, "packaged")]
    [InlineData(0, 0, null)]
    public void Finds_the_newer_layout_of_a_level(int packagedNumber, int syncedNumber, string? taken)
    {
        if (packagedNumber > 0)
            host.Package("levels/7.dat", ContentHost.Level("packaged", packagedNumber));
        if (syncedNumber > 0)
            ContentHost.Store("levels/7.dat", ContentHost.Level("synced", syncedNumber));

        Assert.Equal(taken, Find("7"));
    }

    [Fact]
    public void A_synced_level_is_read_at_its_next_use_and_a_damaged_one_is_passed_over()
    {
        host.Package("levels/7.dat", ContentHost.Level("packaged"));
        Assert.Equal("packaged", Find("7"));

        Assert.True(SGameConfig.Inst.UpdateLevel("7", ContentHost.Level("synced")));
        Assert.Equal("synced", Find("7"));

        SStorage.Inst.DeleteFile("levels/7.dat");
        SStorage.Inst.SaveFile("levels/7.dat", [8]);
        // Drops the level that was already read, so that the next Find has to go to the damaged
        // file.
        SGameConfig.Inst.Dispose();
        Assert.Equal("packaged", Find("7"));
        Assert.False(SGameConfig.Inst.UpdateLevel("7", new PbLevelConfig()));
    }

    [Theory]
    [InlineData("../save")]
    [InlineData("/etc/passwd")]
    [InlineData("a.b")]
    [InlineData("")]
    public void A_level_number_never_leaves_its_folder(string number)
    {
        Assert.False(SGameConfig.Inst.UpdateLevel(number, ContentHost.Level("a")));
        Assert.False(SGameConfig.LevelExists(number));
        Assert.Null(Find(number));
        // A refused number may leave no file behind, in subfolders either.
        Assert.Empty(Directory.GetFiles(host.Game.Folder, "*", SearchOption.AllDirectories));
    }

    /// <summary>
    /// The digits after the first letter count, up to the next other character. No digits, or more
    /// than an int can hold, give -1.
    /// </summary>
    [Theory]
    [InlineData("a12", 12)]
    [InlineData("a12b3", 12)]
    [InlineData("avatar", -1)]
    [InlineData("a99999999999", -1)]
    public void Reads_the_number_of_an_avatar(string uid, int id) => Assert.Equal(id, SGameConfig.AvatarUid2Id(uid));

    /// <summary>
    /// Gives the version text of the layout found, or null if there is none.
    /// </summary>
    private string? Find(string number) => host.Game.Run(() => SGameConfig.Inst.FindLevel(number))?.version.V;
}
