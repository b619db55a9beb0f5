/*
 * Checks how reward configuration is parsed into reward objects and how theme card packages are
 * opened into cards. The constructor switches the theme collect system on and puts the packages P
 * and Q into the shared SGameConfig, and the tests read both settings through the singletons. The
 * host is a field so that it exists before the constructor body touches them.
 */
using tern.Game;
using Tern.Pbs;
using Tern.Tests;

namespace Tern.Core.Tests;

public sealed class RewardTests : IDisposable
{
    private readonly TestHost host = new();

    public RewardTests()
    {
        SServerConfig.Inst.Setup(new PbServerConfig { EnableThemeCollectSystem = true });
        var album = new PbThemeCollectConfig();
        album.Packages["P"] = Pack(3, 1, ("a", 5), ("b", 5), ("c", 5));
        album.Packages["Q"] = Pack(1, 0, ("a", 1), ("b", 1));
        SGameConfig.Inst.ThemeCollectConfig.Setup(album);
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Reads_what_can_be_configured_and_leaves_out_the_rest()
    {
        // Three of the five entries survive: the type 6 entry and the empty one vanish without an
        // error, and the order of the others is kept.
        PbReward[] configured = [new() { Type = 1, Id = 9, Amount = 5 }, new() { Type = 6, Amount = 1 }, new(), new() { Type = 3, Id = 106, Amount = 2 }, new() { Type = 8, Uid = "P", Amount = 1 }];
        Assert.Equal(
            ["Type=Coin(Coin), Amount=5", "Type=Item(Item), ItemId=GameCardRemove(GameCardRemove), Amount=2", "Type=ThemeCardPackage(ThemeCardPackage), Uid=P, Amount=1, Salt=0, Cards=\n"],
            SReward.Parse(configured).Select(reward => reward.ToString()));
        // Only "101,2" is whole. The rest fall out for an empty entry, a zero amount, an id that
        // is no number and a third field.
        Assert.Equal([(EItemId.InitTimeAdd, 2)], SRewardItem.Parse("101,2;;102,0;x,1;103,1,1").Select(item => (item.ItemId, item.Amount)));
        // A missing amount counts as 1, blanks around the parts are trimmed, and a zero amount
        // drops the pack.
        Assert.Equal([("p1", 2), ("p2", 1)], SRewardThemeCardPackage.Parse(" p1 , 2 ;p2;p3,0; ").Select(pack => (pack.Uid, pack.Amount)));
        Assert.Equal([EConditionType.Star, EConditionType.Lv], SCondition.Parse([new() { Type = 2 }, new() { Type = 7 }, new() { Type = 1 }]).Select(condition => condition.Type));
    }

    [Fact]
    public void Packs_of_one_claim_open_with_consecutive_salts()
    {
        var package = SRewardPackage.Create([new SRewardCoin(100), new SRewardThemeCardPackage("P", 2), new SRewardThemeCardPackage("none", 4), new SRewardThemeCardPackage("Q", 1)]);
        package.Unpack(500);

        // Each opened pack uses up one salt: P takes 500 and 501, the unknown pack takes none in
        // spite of its amount of 4, so Q starts at 502.
        Assert.Equal([500u, 502u, 502u], package.CardPackageRewards.Select(pack => pack.Salt));
        Assert.Equal(500u, package.Salt);
        var packages = SGameConfig.Inst.ThemeCollectConfig.Packages;
        var cards = packages["P"]!.Open(500).Concat(packages["P"]!.Open(501)).Concat(packages["Q"]!.Open(502)).Select(card => card.Uid).ToList();
        Assert.Equal(cards, package.CardRewards.Select(card => card.Uid));
        // One coin reward and seven cards, from 3 + 3 + 1, make eight.
        Assert.Equal((1, 8), (package.NormalRewards.Count, package.TotalRewards.Count));

        package.Unpack();
        // Without an argument the package picks a salt itself, and reading it again must not pick
        // another.
        Assert.InRange(package.Salt, 1u, 999_999_999u);
        Assert.Equal(package.Salt, package.Salt);

        SServerConfig.Inst.Setup(new PbServerConfig());
        Assert.False(SRewardPackage.Create(package.Rewards).HaveCardPackage);
    }

    [Fact]
    public void A_pack_gives_every_card_of_its_pool_once_and_always_ends()
    {
        var all = new SThemeCollectPackageConfig();
        all.Setup(Pack(5, 0, ("a", 1), ("b", 2), ("c", 2), ("d", 0)));
        // The pack asks for 5 cards from a pool of 4, so opening must stop when the pool is empty.
        // The card of weight 0 still has to come.
        for (var salt = 1u; salt < 300; salt++)
            Assert.Equal(["a", "b", "c", "d"], all.Open(salt).Select(card => card.Uid).Order());
        // The weights add up to 1, 3 and 5, and the first card whose running sum reaches the
        // number is taken: 3 gives b, 4 gives c, and 6 lies beyond the total.
        Assert.Equal(("a", "a", "b", "c", null), (all.FindNormalCard(0)!.Uid, all.FindNormalCard(1)!.Uid, all.FindNormalCard(3)!.Uid, all.FindNormalCard(4)!.Uid, all.FindNormalCard(6)));
        Assert.Empty(new SThemeCollectPackageConfig().Open(1));
    }

    private static PbThemeCollectPackageConfig Pack(int total, int sure, params (string Uid, int Weight)[] pool)
    {
        var units = pool.Select(unit => new PbThemeCollectPoolUnitConfig { Uid = unit.Uid, Weight = unit.Weight }).ToList();
        return new() { TotalCount = total, MinCount = sure, NormalCardPool = { units }, MinCardPool = { units } };
    }
}
