using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class LevelConfigTests : IDisposable
{
    private readonly ContentHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Counts_the_places_of_a_layout()
    {
        var level = new SLevelConfig();
        level.Setup(new PbLevelConfig
        {
            FrontVacantCount = 2,
            BackVacant1BoxCount = 1,
            Boxes =
            {
                new PbBox { Cols = 1, BoxType = 1, Count = 4 }, new PbBox { Cols = 1, BoxType = 1, HasBack = true, Count = 9 },
                new PbBox { Cols = 3, HasBack = true }, new PbBox { Cols = 3, BoxStyle = 2 }, new PbBox { Cols = 3 }, new PbBox { Cols = 2 },
            },
        });

        Assert.Equal((2, 3, 1), (level.Box1Count, level.FrontBox3Count, level.BackBox3Count));
        Assert.Equal((9, 2, 15), (level.FrontCardCount, level.BackCardCount, level.MinCardCount));
        Assert.Equal([EBoxStyle.Box1, EBoxStyle.Box1, EBoxStyle.Box3, EBoxStyle.Box31, EBoxStyle.Box3, EBoxStyle.Box3], level.boxes.Select(box => box.boxStyle));
        Assert.Equal("v2", level.CardPoolVersion);
    }

    [Fact]
    public void Levels_whose_files_are_missing_are_passed_over()
    {
        host.Package("levels/1.dat", ContentHost.Level("a"));
        var loop = new SLoopLevelPackage();
        loop.Setup(new PbLoopPackage { Levels = { new[] { "1", "2", "3" }.Select(number => new PbLoopLevelConfig { LevelNumber = number }) } });
        Assert.Equal([1, 1, 1, 1], new[] { 1, 2, 4, 0 }.Select(turn => loop.FindLevel(turn)!.id));
        Assert.Null(new SLoopLevelPackage().FindLevel(1));

        var groups = new SGroupPackage();
        groups.Setup(new PbGroupPackage
        {
            Groups =
            {
                ["g0"] = new PbGroupConfig
                {
                    Uid = "g0",
                    Levels = { new PbGroupLevelConfig { Id = 1, Diffcs = { "1", "" } }, new PbGroupLevelConfig { Id = 4, Diffcs = { "1", "2" } } },
                },
            },
        });
        var group = groups.FindGroup("g5")!;
        Assert.Equal((4, "g0", true, false), (group.MaxLevelId, group.FindLevel(1)!.group, group.FindLevel(1)!.IsExist(), group.FindLevel(4)!.IsExist()));
        Assert.Contains(host.Game.Log.Errors, line => line.Contains("group: g0, id = 4, levelPath: levels/2.dat is not exist"));
    }

    [Theory]
    [InlineData("release-abcdef", "7(abcdef)(")]
    [InlineData("1.0", "7(1.0)(")]
    [InlineData("", "7")]
    public void A_version_says_its_number_and_the_end_of_its_text(string text, string said)
    {
        var version = new SVersion();
        version.Setup(new PbVersion { V = text, Num = 7 });
        Assert.StartsWith(said, version.ToString());
        Assert.Equal(7, version.PbData.Num);
    }
}
