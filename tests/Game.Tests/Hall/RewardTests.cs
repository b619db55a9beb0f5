using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class RewardTests
{
    private static readonly SReward[] nine =
    [
        new SRewardItem(EItemId.GameCardChange, 3), new SRewardCoin(500), new SRewardItem(EItemId.GameTimeLock, 3), new SRewardItem(EItemId.GameCardRemove, 3),
        new SRewardBuff(EBuffId.LifeLimitless, 5400), new SRewardItem(EItemId.GameCardShuffle, 3), new SRewardItem(EItemId.InitTimeAdd, 1), new SRewardTicket(20),
        new SRewardLife(1),
    ];

    [Fact]
    public void A_chest_opens_at_the_first_tap_and_is_emptied_by_the_second() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        foreach (var count in (int[])[0, 4, 9])
        {
            var closed = SClaimChestView.Open(new SRewardPackage(nine.Take(count)), "Daily gifts");
            play.Driver.Pass(1);
            play.Save($"chest_{count}");
            Assert.Equal(0, Cells().Count(static cell => cell.IsOnScreen));
            play.Driver.Tap("buttonGain");
            play.Driver.Tap(new System.Numerics.Vector2(540, 1080));
            play.Driver.Pass(1.5);
            play.Save($"chest_{count}_open");
            Assert.Equal(Math.Min(count, 8), Cells().Count(static cell => cell.IsOnScreen));
            Assert.False(closed.IsCompleted);
            play.Driver.Tap("buttonGain");
            Assert.True(closed.IsCompleted);
        }

        // Cut short in the middle, the next one begins with a shut chest and a live button.
        var cut = SClaimChestView.Open(new SRewardPackage(nine), "");
        play.Driver.Tap("buttonGain");
        _ = SClaimChestView.Open(new SRewardPackage(nine), "");
        Assert.True(cut.IsCompleted);
        play.Driver.Pass(0.1);
        Assert.Equal(0, Cells().Count(static cell => cell.IsOnScreen));
        Assert.False(((UiButton)Chest().Find("buttonGain")!).IsBusy);
    }, lv: 7);

    [Fact]
    public void What_was_won_flies_when_nothing_lies_over_the_screens_any_more() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        var panel = SUIAd.CreateInstance()!;
        play.Driver.Run(() => SOnTop.Show(panel));
        SPlayer.Inst.AddCoin(30);
        var flight = SGainRewardManagerView.Inst.addItemEffect(new SRewardCoin(30), new(540, 1000), true);
        play.Driver.Pass(4);
        Assert.Equal((false, 0), (flight.IsCompleted, SViewCtl.Inst.HallTopView.GetCoin()));
        _ = SOnTop.Leave(panel);
        play.Driver.WaitFor(() => flight.IsCompleted, "the coins");
        Assert.Equal(30, SViewCtl.Inst.HallTopView.GetCoin());
    }, lv: 7);

    [Fact]
    public void A_bubble_is_as_large_as_its_rewards_and_goes_at_a_press_elsewhere() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        (int Count, float Width, float Height)[] sizes = [(1, 150, 170), (2, 260, 170), (3, 370, 170), (7, 370, 390)];
        foreach (var (count, width, height) in sizes)
        {
            SUIAutoPopup.Show(nine[..count], count == 7 ? 1040 : 540, 600);
            play.Driver.Pass(0.3);
            play.Save($"bubble_{count}");
            var bubble = UiRoot.Current.Find("rectShower")!;
            Assert.Equal((width, height), (bubble.Width, bubble.Height));
            Assert.True(bubble.ToScreen(bubble.Size).X <= UiRoot.Current.Width);
        }
        // It never covers the button that it belongs to.
        var button = new UiGraph { Name = "asked" };
        UiRoot.Current.Add(button);
        button.SetSize(100, 80);
        foreach (var (y, hangs) in new[] { (1500, true), (2040, false) })
        {
            button.SetPosition(900, y);
            SUIAutoPopup.Show(nine[..7], button);
            play.Driver.Pass(0.3);
            var (bubble, arrow) = (UiRoot.Current.Find("rectShower")!, UiRoot.Current.Find("arrow")!);
            Assert.Equal(hangs, bubble.ToScreen(default).Y >= y + 80);
            Assert.Equal(!hangs, bubble.ToScreen(bubble.Size).Y <= y);
            Assert.Equal(hangs, arrow.ScreenCenter.Y < bubble.ScreenCenter.Y);
        }
        play.Driver.Tap(new System.Numerics.Vector2(540, 1400));
        play.Driver.Pass(0.3);
        Assert.False(play.Shows("rectShower"));
    }, lv: 7);

    private static UiComponent Chest() => SViewCtl.Inst.uiClaimChest.View<SClaimChestView>().Node;

    private static IEnumerable<UiNode> Cells() => Enumerable.Range(1, 8).Select(static i => Chest().Find($"goItemInfo{i}")!);
}
