using tern.Game;

namespace Tern.Tests;

public sealed class PackOpeningTests
{
    [Fact]
    public void Packs_open_one_after_another_and_the_other_rewards_fly_after_the_last() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        // Bought where the shop lies over all windows.
        SViewCtl.Inst.uiShopShow.Show();
        var (first, second) = (Claim(("p3", 2)), Claim(("p1", 1)));
        var ends = new[] { SClientCfg.Inst.GainThemeCollectPacakge(first, true), SClientCfg.Inst.GainThemeCollectPacakge(second, true) };
        // Five cards, five cards, and those of the package that came while the first was on the screen.
        foreach (var cards in new[] { 5, 5, 2 })
        {
            play.Driver.WaitFor(() => View.m_listCard.ItemCount == cards && !View.m_btnCollect.IsOnScreen && View.IsOnScreen, "the next pack", 5);
            play.Save($"pack_{cards}");
            // A press ends the animation, one elsewhere afterwards does nothing.
            play.Driver.Tap(new System.Numerics.Vector2(540, 1200));
            play.Driver.Pass(0.1);
            play.Save($"pack_{cards}_open");
            play.Driver.Tap(new System.Numerics.Vector2(540, 1200));
            Assert.False(SViewCtl.gainItemManage.IsFlying || ends.Any(static end => end.IsCompleted));
            play.Driver.Tap("btnCollect");
        }
        play.Driver.WaitFor(() => ends.All(static end => end.IsCompleted), "the end");
        Assert.True(SViewCtl.gainItemManage.IsFlying);
        play.Driver.WaitFor(static () => !SThemeCollectOpenPacakgeWindow.Inst.Visibility, "the hall");

        // Without packs nothing opens; after a restart nobody waits any more.
        Assert.True(SClientCfg.Inst.GainThemeCollectPacakge(Claim(), false).IsCompleted);
        var cut = SClientCfg.Inst.GainThemeCollectPacakge(Claim(("p1", 1)), true);
        play.WaitFor("btnCollect");
        Quill.UI.SWindowManager.CloseAll();
        play.Driver.WaitFor(() => cut.IsCompleted, "the one who waits");
    }, lv: 30);

    private static SUIGoGainPacakge View => ((SUIThemeCollectOpenPacakge)SThemeCollectOpenPacakgeWindow.Inst.UI!).m_MainView;

    private static SRewardPackage Claim(params (string Uid, int Amount)[] packs)
    {
        var package = SRewardPackage.Create([.. packs.Select(static pack => new SRewardThemeCardPackage(pack.Uid, pack.Amount)), new SRewardCoin(20)]);
        package.Unpack();
        SPlayer.Inst.ClaimRewards(package.TotalRewards);
        return package;
    }
}
