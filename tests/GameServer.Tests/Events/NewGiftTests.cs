/*
 * Checks that a reward changed in the configuration is the one paid, even where the game had built
 * its models before. Each test sets up a player, lets Publish change a clone of the configuration
 * and bring it over, then claims or buys and compares both sides. The last one follows a limited
 * offer over several starts.
 */
using tern.Game;
using Tern.GameServer.Tests;
using Tern.Pbs;

namespace Tern.Tests;

/// <summary>What is given changes while somebody plays who has looked at it before.</summary>
public sealed class NewGiftTests
{
    private const int More = 7;

    [Fact]
    public void A_chest_of_the_month_pays_what_is_configured_when_it_is_taken()
    {
        using var game = new OnlineGame(static player => (player.Lv, player.WinLv) = (60, 59));
        var month = SDailyChallengeEvent.Inst.CurrentMonth;
        month.Days[0].Start(new PbLevelCode(), false);
        month.Days[0].Win(new PbLevelCode { Type = (int)EPlayLevelType.Challenge }, new PbLevelLog(), null);
        // The chest is fetched before the change and used after it, so the same object has to show
        // the new reward.
        var (chest, coins) = (month.Nodes[0], SPlayer.Inst.Coins);
        Assert.NotEmpty(chest.RewardPackage.Rewards);
        Publish(game, true, config =>
        {
            // Months count from 1 and the list from 0, so January is at index 0.
            var rewards = config.DailyChallengeEventConfig.Months[month.Month - 1].Nodes[0].Rewards;
            rewards.Clear();
            rewards.Add(new PbReward { Type = (int)ERewardType.Coin, Amount = More });
        });
        Assert.Equal(More, Assert.Single(chest.RewardPackage.Rewards).Amount);
        Assert.True(chest.Receive());
        Assert.Equal(coins + More, SPlayer.Inst.Coins);
        game.AssertSame();
    }

    [Theory]
    [InlineData("c1", true)]
    [InlineData("c1", false)]
    [InlineData("noAdEvent", true)]
    [InlineData("vipPassEvent", false)]
    public void An_offer_brings_what_is_configured_when_it_is_bought(string what, bool newServer)
    {
        using var shop = new ShopGame();
        var coins = SPlayer.Inst.Coins;
        Publish(shop.Game, newServer, config =>
        {
            // All three offers are changed in every case, and each case buys just one, so the
            // coins must rise by 7 and not by 21.
            config.PurchasesConfig.Purchases["c1"].Rewards[0].Amount = More;
            config.NoAdEventConfig.Rewards[0].Amount = More;
            config.VipPassEventConfig.Rewards[0].Amount = More;
        });
        Assert.True(shop.Run(() => ShopGame.Buy(what)));
        Assert.Equal(coins + More, SPlayer.Inst.Coins);
        // The named fields are left out of the comparison.
        shop.Game.AssertSame("buffs", "beginAt", "endAt", "activeAt");
    }

    [Fact]
    public void A_limited_offer_is_there_for_its_time_and_never_again()
    {
        using var game = new OnlineGame();
        Publish(game, true, static config => config.PurchasesConfig.Purchases["c1"].Trend = true);
        // The looks fall on days 0, 2, 4 and 6: the offer still stands after two days, is gone
        // after four, and a further start does not bring it back.
        foreach (var isThere in new[] { true, true, false, false })
        {
            game.Start();
            Assert.Equal(isThere, SPurchaseMgr.Inst.GetPurchase("c1")!.Displayable);
            game.Test.Clock.Shift(TimeSpan.FromDays(2));
        }
    }

    /// <summary>The next reply brings it.</summary>
    private static void Publish(OnlineGame game, bool newServer, Action<PbGameConfig> change)
    {
        // The restart has to come first, so that the new server begins with the old configuration
        // and meets the change while running, as the game does.
        if (newServer) game.RestartServer();
        var config = game.Server.World.Content.Game.Clone();
        config.Version = new() { V = "9.0.0", Num = config.Version.Num + 1 };
        change(config);
        game.Server.Publish(config);
        // Publishing alone does not reach the game; the pause is followed by a send, whose reply
        // carries the configuration.
        SCommandService.Inst.CmdPause();
        game.Send();
    }
}
