using Quill.UI;
using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class ChainTests
{
    private static SPassMissionEvent Missions => SPassMissionEvent.Inst;

    [Fact]
    public void A_mission_shows_how_far_it_is_and_leads_into_the_next_level() => Play(static play =>
    {
        Missions.AddProgress(1);
        play.Driver.Tap("btnPassChallenge");
        play.Driver.Pass(1.2);
        play.Save("missions");
        Assert.Equal(("1/2", 0.5f), (Slider().Text, Slider().Value));
        play.Driver.Tap("buttonBox");
        play.Driver.Pass(0.3);
        Assert.True(play.Shows("rectShower"));
        play.Driver.Tap("buttonPlay");
        play.Driver.Pass(1);
        Assert.Equal((1, false), (SWindowManager.TotalVisibleCount, SViewCtl.Inst.uiPassChallenge.Active));
    });

    [Fact]
    public void A_full_chest_opens_by_itself_and_pays_once() => Play(static play =>
    {
        SStarTreasureChestEvent.Inst.AddProgress(13);
        var coins = SPlayer.Inst.Coins;
        play.Driver.Pass(1.1);
        play.Save("hall");
        play.Driver.Tap("btnStarChest");
        play.Driver.Pass(0.3);
        // Whoever taps before it is open takes nothing.
        play.Driver.Tap(new System.Numerics.Vector2(540, 1700));
        play.Driver.Pass(1.7);
        play.Save("chest");
        Assert.Equal(coins, SPlayer.Inst.Coins);
        play.Driver.Tap("buttonGain");
        play.Driver.Pass(3);
        Assert.Equal((coins + 20, 8, 1, false), (SPlayer.Inst.Coins, SStarTreasureChestEvent.Inst.Stars, SStarTreasureChestEvent.Inst.CurrentIndex, SViewCtl.Inst.uiStarChestReward.Active));
        play.Save("paid");

        // The next one is worth an ad.
        var frosts = SPlayer.Inst.ItemCounts[EItemId.GameTimeLock];
        play.Driver.Tap("btnStarChest");
        play.Driver.Pass(2);
        play.Driver.Tap("buttonAdGain");
        play.Driver.WaitFor(static () => !SViewCtl.Inst.uiStarChestReward.Active, "the end of the ad");
        Assert.Equal((frosts + 2, 1), (SPlayer.Inst.ItemCounts[EItemId.GameTimeLock], SStarTreasureChestEvent.Inst.Stars));
    });

    [Fact]
    public void A_full_chest_can_be_opened_in_its_window_too() => Play(static play =>
    {
        SStarTreasureChestEvent.Inst.AddProgress(6);
        var coins = SPlayer.Inst.Coins;
        SViewCtl.Inst.uiStarChest.Show();
        play.Driver.Pass(1.5);
        play.Save("full");
        play.Driver.Tap("buttonBox");
        play.Driver.Pass(1.2);
        play.Save("open");
        play.Driver.Pass(2);
        play.Save("next");
        Assert.Equal((coins + 20, 1, "1/7"), (SPlayer.Inst.Coins, SStarTreasureChestEvent.Inst.CurrentIndex, Slider().Text));
        // The next one is not full: a touch only tells what it holds.
        play.Driver.Tap("buttonBox");
        play.Driver.Pass(0.3);
        Assert.True(play.Shows("rectShower"));
    });

    [Fact]
    public void A_refused_claim_says_so_and_leaves_a_way_out() => Play(static play =>
    {
        Missions.AddProgress(2);
        play.Driver.Tap("btnPassChallenge");
        play.Driver.Pass(2);
        play.Save("missions_chest");
        Assert.False(play.Shows("buttonClose"));
        Missions.AddProgress(-1);
        play.Driver.Tap("buttonGain");
        play.Driver.Pass(0.3);
        play.Save("refused");
        play.Driver.Tap("buttonClose");
        Assert.False(SViewCtl.Inst.uiPassChallengeReward.Active);
    });

    private static UiProgressBar Slider() => (UiProgressBar)UiRoot.Current.Find("slider")!;

    private static void Play(Action<GamePlay> play) => GamePlay.Run(game =>
    {
        SLocalServices.Use();
        game.EnterHall();
        play(game);
        Assert.Empty(game.Test.Log.Errors);
    }, lv: 9);
}
