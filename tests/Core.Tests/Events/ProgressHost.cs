using Quill.Common;
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

/// <summary>A player who has come far enough for every event, on 4 March 2026 at noon.</summary>
public sealed class ProgressHost : IDisposable
{
    private readonly PlayerHost host = new();

    public ProgressHost()
    {
        SGameConfig.Inst.Setup(Config());
        Forget();
        Player.SetLv(60);
    }

    public TestHost Game => host.Game;

    public static SPlayer Player => SPlayer.Inst;

    public static SPassEvent Pass => SPassEvent.Inst;

    public static PbGameConfig Config()
    {
        var config = ContentHost.Config("events");
        config.LifeMax = 5;
        config.LifeRecoverDuration = PlayerHost.Recover;
        config.SignInEvent = new() { Days = { new PbSignInDayConfig { Rewards = { Coins(1) } }, new PbSignInDayConfig { Rewards = { Coins(10) } }, new PbSignInDayConfig { Rewards = { Coins(100) } } } };
        config.PassMissionEvent = new() { PassMissions = { Mission(10), Mission(20) } };
        config.ItemCollectEvent = new() { Collects = { Hunt("egg"), Hunt("trophy") } };
        config.PassEventConfig = new() { Duration = 10 * STime.Day1, CoinRounds = 10, CoinAmount = 40, Lvs = { Step(0), Step(5), Step(20) } };
        config.DailyChallengeEventConfig = new();
        for (var month = 1; month <= 12; month++)
        {
            var record = new PbDailyChallengeMonthConfig();
            for (var day = 1; day <= 31; day++) record.Days.Add(new PbDailyChallengeDayConfig { Level = new() { Id = day, LevelNumber = "l1" } });
            for (var node = 0; node < 4; node++) record.Nodes.Add(new PbDailyChallengeNodeConfig { Rewards = { Coins(7) } });
            config.DailyChallengeEventConfig.Months.Add(record);
        }
        return config;

        static PbPassMissionConfig Mission(int target) => new() { TargetLvs = target, Rewards = { Coins(target) } };

        static PbPassLvConfig Step(int quantity) => new() { Quantity = quantity, Rewards = { Coins(1) }, PremiumRewards = { Coins(1000) } };

        static PbItemCollectConfig Hunt(string uid) => new()
        {
            ItemUid = uid,
            Duration = 3 * STime.Day1,
            Missions = { new PbItemCollectMissionConfig { ItemCount = 3, Rewards = { Coins(5) } }, new PbItemCollectMissionConfig { ItemCount = 9 } },
        };
    }

    /// <summary>The server opens the pass.</summary>
    public static void OpenPass() => Pass.Setup(new PbPassEvent { Open = true });

    /// <summary>The server opens the month of challenges.</summary>
    public static SDailyChallengeMonth OpenMonth()
    {
        var today = STime.NowDate();
        SDailyChallengeEvent.Inst.Setup(new PbDailyChallengeEvent { CurrentYear = today.Year, CurrentMonth = today.Month });
        return SDailyChallengeEvent.Inst.CurrentMonth;
    }

    /// <summary>Leaves the game and begins again at this very second.</summary>
    public static void Reread()
    {
        Player.Save();
        Forget();
        PlayerHost.Reread();
        _ = Player;
    }

    public void Wait(double days) => Game.Host.Loop.Frame(days * STime.Day1);

    public void Dispose() => host.Dispose();

    private static void Forget()
    {
        foreach (var feature in SPlayerFeatures.All.ToArray()) feature.Reset();
    }

    public static PbReward Coins(int amount) => new() { Type = (int)ERewardType.Coin, Amount = amount };
}
