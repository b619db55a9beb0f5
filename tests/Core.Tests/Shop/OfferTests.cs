/*
 * Checks the offers and passes of the shop that ShopHost configures: when they show, what they
 * pay, and how limits, time windows and days run out. The tests act on the singletons for
 * purchases and events and move the clock with host.Wait. The expected coins and intervals come
 * from ShopHost.Config, so a changed amount there changes the figures here.
 */
using Quill.Common;
using tern.Game;
using Tern.Pbs;

namespace Tern.Core.Tests;

public sealed class OfferTests : IDisposable
{
    private readonly ShopHost host = new();

    private static SPurchaseMgr Offers => SPurchaseMgr.Inst;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The flags stand for the state before and after a server record arrives. The limited n1 needs
    /// that record, trend also needs a time window, and noads has status 0 and stays hidden either
    /// way.
    /// </summary>
    [Theory]
    [InlineData("c1", true, true)]
    [InlineData("n1", false, true)]
    [InlineData("trend", false, false)]
    [InlineData("noads", false, false)]
    public void An_offer_shows_when_the_player_can_have_it(string uid, bool before, bool after)
    {
        var offer = Offers.GetPurchase(uid)!;
        Assert.Equal(before, offer.Displayable);
        offer.Setup(new PbPurchase { Uid = uid });
        Assert.Equal(after, offer.Displayable);
    }

    [Fact]
    public void A_timed_offer_has_its_window_and_a_limited_one_its_count()
    {
        var (now, timed, limited) = (STime.ServerNowAt(), Offers.GetPurchase("trend")!, Offers.GetPurchase("n1")!);
        timed.Setup(new PbPurchase { Uid = "trend", BeginAt = now, EndAt = now + 10 });
        limited.Setup(new PbPurchase { Uid = "n1" });
        // The beginner bundle is the very offer n1 for as long as it can be bought; its limit of 1
        // is used up by the purchase below.
        Assert.Equal((true, limited), (timed.Displayable, Offers.BeginnerBundle));
        limited.Buy(1);
        // Half seconds are rounded to the even one, so eleven may look like ten.
        host.Wait(12);
        Assert.Equal((false, null), (timed.Displayable, Offers.BeginnerBundle));
        // What the server sends without a configuration keeps the one it has.
        Assert.Equal((2300, 2300), (limited.Config.Rewards[0].Amount, ShopHost.Player.Coins));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("1.6", true)]
    [InlineData("1.6.14", true)]
    [InlineData("1.6.14.1", false)]
    [InlineData("1.7", false)]
    [InlineData("soon", true)]
    public void An_offer_may_need_a_newer_version(string version, bool shown)
    {
        var config = new SPurchaseConfig();
        config.Setup(new PbPurchaseConfig { AndroidMinVer = version });
        Assert.Equal(shown, config.IsVersionUsable);
    }

    [Fact]
    public void The_daily_coins_come_once_free_then_for_ads_and_again_after_23_hours()
    {
        var daily = Offers.GetPurchase("daily")!;
        // The cast cuts fractions of a second off, so the waits compare as whole numbers.
        int Next() => (int)(daily.NextDayAt - STime.ServerNowAt());
        Assert.Equal((0, 0, 0), (Next(), daily.DayTimes, Offers.NextFreeCoinDuration));
        daily.Buy(1);
        // The free one causes no wait: the first for an ad can follow at once, and only after that
        // does the ad interval of 300 seconds apply.
        Assert.Equal((0, 1), (Next(), daily.DayTimes));
        daily.Buy(1);
        Assert.Equal((300, 2, 300), (Next(), daily.DayTimes, ShopHost.Player.NextFreeCoinDuration));
        host.Wait(300);
        daily.Buy(1);
        // The 23 hours, 82800 seconds, run from the first purchase, and 300 of them have passed.
        // Three purchases at 30 coins make 90.
        Assert.Equal((82800 - 300, 3, 90), (Next(), daily.DayTimes, ShopHost.Player.Coins));
        host.Wait(82800 - 300);
        // At the exact end the old count still stands; one second later it starts anew.
        Assert.Equal(3, daily.DayTimes);
        host.Wait(1);
        Assert.Equal((0, 0), (Next(), daily.DayTimes));
    }

    [Fact]
    public void The_vip_pass_pays_each_day_once_and_keeps_ads_away()
    {
        var pass = SVipPassEvent.Inst;
        Assert.Equal((false, false, 0), (pass.IsActivated(), pass.Claim("d1"), pass.CurrentDayIndex()));
        pass.Activate(1);
        Assert.Equal((400, true), (ShopHost.Player.Coins, ShopHost.Player.IsExemptAd()));
        // d1 pays once, d2 is not due yet, and d9 is not configured.
        Assert.Equal([true, false, false, false], new[] { "d1", "d1", "d2", "d9" }.Select(pass.Claim));
        host.Wait(4 * STime.Day1);
        // The ad exemption has run out, but the pass stays active while days that can be claimed
        // are left.
        Assert.Equal((true, false), (pass.IsActivated(), ShopHost.Player.IsExemptAd()));
        Assert.Equal([true, true], new[] { "d2", "d3" }.Select(pass.Claim));
        // 400 for the pass and 1 + 2 + 3 for its days; claiming the last day ends the pass.
        Assert.Equal((406, false), (ShopHost.Player.Coins, pass.IsActivated()));
        // Refused claims leave no command behind.
        Assert.Equal(3, SCommandService.Inst.GetCommands(9).Count(static command => command.Cmd == SVipPassEventCommands.Claim.Path));
    }

    [Fact]
    public void Days_that_the_configuration_adds_or_drops_leave_the_others_as_they_are()
    {
        var pass = SVipPassEvent.Inst;
        // d9 has no configured day, so its record must not show up among the days.
        pass.Setup(new PbVipPassEvent { ActiveAt = 1, Days = { ["d1"] = new() { Received = true }, ["d9"] = new() { Received = true } } });
        var config = ShopHost.Config().VipPassEventConfig;
        // The fourth day appears as not received, and d1 keeps its state.
        config.Days.Add(new PbVipPassDayConfig());
        pass.Config.Setup(config);
        Assert.Equal([true, false, false, false], pass.Days.Values.Select(day => day.Received));
        config.Days.Clear();
        pass.Config.Setup(config);
        Assert.Empty(pass.Days);
    }

    [Fact]
    public void The_no_ad_pack_holds_for_good()
    {
        SNoAdEvent.Inst.Activate(1);
        // Saved before the event is disposed and the player reread, since the purchase must come
        // back from the file.
        ShopHost.Player.Save();
        SNoAdEvent.Inst.Dispose();
        PlayerHost.Reread();
        host.Wait(STime.Day30);
        Assert.Equal((500, true), (ShopHost.Player.Coins, ShopHost.Player.IsExemptAd()));
        Assert.Equal(("$7.99", 500), (SNoAdEvent.Inst.Config.PriceString, SNoAdEvent.Inst.Config.Coins));
    }

    [Fact]
    public void An_ad_doubles_what_levels_settle_and_another_one_makes_it_last()
    {
        var offer = SAdBuffEvent.Inst;
        SServerConfig.Inst.Setup(new PbServerConfig());
        Assert.False(offer.CheckConditons());
        offer.Setup(new PbAdBuffEvent { Config = new() { BuffDuration = 600 } });
        Assert.True(offer.CheckConditons());
        offer.Activate(0.1);
        host.Wait(500);
        offer.Activate(0.1);
        // The second ad adds to the time left: 2 x 600 - 500 = 700. A restart would give 600.
        Assert.Equal((700, 2), (ShopHost.Player.GetBuffExpireAt(EBuffId.AdSettleX2) - STime.NowAt(), offer.TodayTimes));
        host.Wait(STime.Day1);
        Assert.Equal(0, offer.TodayTimes);
    }
}
