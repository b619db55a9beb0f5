/*
 * Puts a small shop on top of PlayerHost for the tests of offers, ads and the store. The
 * constructor sets the game configuration up before it initializes SPurchaseMgr, as the offers are
 * part of that configuration. Time passes only when a test calls Wait.
 */
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

/// <summary>A player in front of a small shop: a daily offer, limited and timed ones, and what the passes sell.</summary>
public sealed class ShopHost : IDisposable
{
    private readonly PlayerHost host = new();

    public ShopHost()
    {
        SGameConfig.Inst.Setup(Config());
        SPurchaseMgr.Inst.Init();
    }

    public TestHost Game => host.Game;

    public static SPlayer Player => SPlayer.Inst;

    public static PbGameConfig Config()
    {
        var config = ContentHost.Config("shop");
        config.LifeMax = 5;
        config.LifeRecoverDuration = PlayerHost.Recover;
        config.PurchasesConfig = new();
        Offer("daily", "daily", coins: 30, adLimit: 2);
        Offer("n1", "pack", "t.new.4.99", 2300, 1);
        Offer("c1", "general", "t.coins.1.99", 400);
        Offer("trend", "pack", "t.trend.2.99", 900, trend: true);
        // With status 0 these two don't show as offers; the events below sell them by the same
        // sku.
        Offer("noads", "general", "t.noads.7.99", status: 0);
        Offer("vip", "general", "t.vip.4.99", status: 0);
        config.NoAdEventConfig = new() { Sku = "t.noads.7.99", Rewards = { Coins(500) } };
        config.VipPassEventConfig = new() { Sku = "t.vip.4.99", Rewards = { Coins(400) } };
        // Day n pays n coins, so a sum tells which days were claimed.
        for (var day = 1; day <= 3; day++) config.VipPassEventConfig.Days.Add(new PbVipPassDayConfig { Rewards = { Coins(day) } });
        return config;

        // Adds to the captured config, so PurchasesConfig must be assigned before the first call.
        void Offer(string uid, string type, string sku = "", int coins = 0, int limit = 0, int adLimit = 0, bool trend = false, int status = 1)
        {
            var offer = new PbPurchaseConfig { Uid = uid, Type = type, Sku = sku, Limit = limit, AdLimit = adLimit, AdInterval = 300, Trend = trend, Status = status };
            if (coins > 0) offer.Rewards.Add(Coins(coins));
            // The last two parts of the sku give the price in hundredths: "t.new.4.99" becomes 4 x
            // 100 + 99 = 499. A sku without two numbers at its end throws here.
            if (sku.Length > 0) offer.Price = int.Parse(sku.Split('.')[^2]) * 100 + int.Parse(sku.Split('.')[^1]);
            config.PurchasesConfig.Purchases.Add(uid, offer);
        }
    }

    public static PbReward Coins(int amount) => new() { Type = (int)ERewardType.Coin, Amount = amount };

    /// <summary>
    /// One single frame of that length, not many short ones.
    /// </summary>
    public void Wait(double seconds) => Game.Host.Loop.Frame(seconds);

    public void Dispose() => host.Dispose();
}
