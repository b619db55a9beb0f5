using tern.Game;
using Tern.Trials;

namespace Tern.Pack.Tests;

/// <summary>The levels that ship, played by nobody. "tools/Levels" proves all of them.</summary>
public sealed class LevelPlayTests : IDisposable
{
    private const int Plays = 10;
    private const int FewestWins = 6;

    /// <summary>Of the packed levels, so that each kind, form and chapter has some.</summary>
    private const int Every = 31;

    private readonly string folder = Directory.CreateTempSubdirectory("tern-levels-").FullName;

    public LevelPlayTests()
    {
        var context = new PackContext(Path.Combine(Repository.Root, "content"), folder);
        new LevelStep().Run(context);
        new ConfigStep().Run(context);
        Assert.Empty(context.Errors);
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void A_careful_player_wins_a_fair_sample()
    {
        var numbers = Directory.GetFiles(Path.Combine(folder, "levels")).Select(static file => Path.GetFileNameWithoutExtension(file)).Order();
        var unfair = numbers.Where(static (_, index) => index % Every == 0).AsParallel().Where(number => CountWins(number) < FewestWins).ToList();
        Assert.Empty(unfair);
    }

    [Fact]
    public void Whoever_went_round_goes_on_when_there_are_new_levels()
    {
        using var host = new TrialHost(folder, new Random(1));
        var player = SPlayer.Inst;
        player.SetLoopLv(17);
        player.SetLv(61);
        Assert.Equal((true, 61), (player.GetNextLevel().IsDesign, player.GetNextLevel().Id));
        player.SetLv(SGameConfig.Inst.GroupPackage.FindGroup(player.Group)!.MaxLevelId + 1);
        Assert.Equal((true, 17), (player.GetNextLevel().IsLoop, player.GetNextLevel().Id));
    }

    private int CountWins(string number)
    {
        using var host = new TrialHost(folder, new Random(int.Parse(number)));
        var level = host.FindLevel(number)!;
        // Harder forms only come after many wins in a row, and the levels of the day have no clock.
        if (number[0] is '2' or '3') SPlayer.Inst.AddWinStreak(3);
        return Enumerable.Range(0, Plays).Count(_ => LevelTrial.Play(level, PlayerHabits.Careful, number[0] != '5').End == ETrialEnd.Win);
    }
}
