using Quill.Common;
using tern.Game;
using Tern.Driver;
using Tern.Pbs;

namespace Tern.Gallery;

/// <summary>Race, tower and cups, as the server could have told of them.</summary>
internal static class Contests
{
    private const long Own = 1;
    private static readonly string[] names = ["Mia", "Bo", "Kim", "Joe", "Lin", "Ada", "Max", "Eva"];

    private static PbGameConfig Config => PbGameConfig.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(SHost.Current.Folders.Packaged, SGameConfig.SaveName)));

    public static void Open(GameDriver driver, Func<SViewCtl, SScreenRoot> root)
    {
        Live.OpenHall(driver, 60, online: false);
        var now = STime.ServerNowAt();
        SLevelRaceEvent.Inst.SetupEvent(new PbLevelRaceEvent { BeginAt = now, EndAt = now + 190000, Config = Config.LevelRaceEventConfig });
        root(SViewCtl.Inst).Show();
    }

    /// <param name="driver">Drives the game.</param>
    /// <param name="scores">Of the player, then of the others.</param>
    public static void OpenRace(GameDriver driver, params int[] scores)
    {
        Live.OpenHall(driver, 60, online: false);
        Race(scores);
        SViewCtl.Inst.uiRacingShow.Show();
    }

    /// <summary>A race that runs, with the scores of the player and of the others.</summary>
    public static void Race(params int[] scores)
    {
        var race = new PbLevelRaceEventInstance { InstanceId = 1, AccountId = Own, EndAt = STime.ServerNowAt() + 200000, Config = Config.LevelRaceEventConfig };
        for (var i = 0; i < scores.Length; i++)
            race.Members[$"a{i + 1}"] = new PbLevelRaceEventInstanceMember { Score = scores[i], Robot = i > 0, Name = names[i], Avatar = $"a{1000 + i}" };
        SLevelRaceEvent.Inst.SetupInstance(race);
    }

    /// <param name="driver">Drives the game.</param>
    /// <param name="count">Members of the group.</param>
    /// <param name="rank">The player's.</param>
    /// <param name="ended">The prize waits.</param>
    public static void OpenStars(GameDriver driver, int count, int rank, bool ended)
    {
        Live.OpenHall(driver, 60, online: false);
        var cup = Fill(new PbStarRankingEventInstance { Config = Config.StarRankingEventConfig }, count, rank, ended);
        SStarRankingEvent.Inst.SetupInstance(cup);
        SViewCtl.Inst.uiStarRankingEventShow.Show();
    }

    public static void OpenStreak(GameDriver driver, int streak, bool ended)
    {
        Live.OpenHall(driver, 60, online: false);
        Streak(streak, ended);
        SViewCtl.Inst.uiWinStreakEvent.Show();
    }

    public static void Streak(int streak, bool ended) =>
        SWinStreakRankingEvent.Inst.SetupInstance(Fill(new PbWinStreakRankingEventInstance { Config = Config.WinStreakRankingEventConfig, WinStreak = streak }, 7, 5, ended));

    /// <param name="driver">Drives the game.</param>
    /// <param name="before">Where the player was seen last.</param>
    /// <param name="score">Where they are now.</param>
    /// <param name="claimed">Chests that are taken.</param>
    public static void OpenTower(GameDriver driver, int before, int score, int claimed)
    {
        Live.OpenHall(driver, 60, online: false);
        var tower = new PbLevelTimeEventInstance { InstanceId = 1, AccountId = Own, Score = before, EndAt = STime.ServerNowAt() + 4440, Config = Config.LevelTimeEventConfig };
        for (var i = 1; i <= claimed; i++) tower.Nodes[$"n{i}"] = new() { Received = true };
        SLevelTimeEvent.Inst.SetupInstance(tower);
        var root = SViewCtl.Inst.uiLevelTimeEvent;
        root.Show();
        if (before == score) return;
        driver.Pass(1);
        root.Hide();
        SLevelTimeEvent.Inst.Instance!.AddScore(score - before);
        root.Show();
    }

    private static T Fill<T>(T cup, int count, int rank, bool ended) where T : ICupInstance
    {
        var now = STime.ServerNowAt();
        (cup.InstanceId, cup.AccountId, cup.EndAt, cup.Score) = (1, Own, ended ? now - 60 : now + 288000, 148 - 7 * rank);
        for (var i = 1; i <= count; i++)
        {
            var player = new PbRankingPlayer { Name = names[i % names.Length], Avatar = $"a{1000 + i % 9}", ColorName = i == 4 };
            if (i % 3 != 0) player.Union = new PbRankingUnion { Name = "Night Owls" };
            cup.Add(new PbRankingMember { MemberKey = i == rank ? Own : 100 + i, Rank = i, Score = 148 - 7 * i }, player);
        }
        return cup;
    }
}
