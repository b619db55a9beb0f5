using Quill.Common;
using tern.Game;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class ContestScreensTests
{
    private const int FarEnough = 45;

    private static SViewCtl Flow => SViewCtl.Inst;

    [Fact]
    public void A_race_is_joined_in_the_hall_and_its_chest_is_paid_there() => Play(static play =>
    {
        play.Driver.Tap("buttonRacing");
        play.Driver.Pass(0.5);
        play.Save("race_join");
        play.Driver.Tap("buttonStart");
        play.Driver.WaitFor(static () => Flow.uiRacingShow.Active, "the track");
        play.Driver.Pass(1);
        play.Save("race_start");
        Close(play, Flow.uiRacingShow);

        for (var i = 0; i < 10; i++) Wins.Win();
        var coins = SPlayer.Inst.Coins;
        play.Driver.Tap("buttonRacing");
        play.Driver.WaitFor(static () => Flow.uiClaimChest.Active, "the chest");
        play.Save("race_won");
        Assert.Equal((coins + 100, null), (SPlayer.Inst.Coins, SLevelRaceEvent.Inst.Instance));
        play.Driver.Tap("buttonGain");
        play.Driver.Pass(2);
        play.Driver.Tap("buttonGain");
        play.Driver.WaitFor(static () => !Flow.uiClaimChest.Active, "an empty chest");
        // There was a pack of cards in it.
        play.Driver.Pass(2);
        for (var i = 0; i < 5 && play.Find("buttonClose") == null; i++)
        {
            play.Driver.Pass(2);
            if (play.Find("btnCollect") != null) play.Driver.Tap("btnCollect");
        }
        Close(play, Flow.uiRacingShow);

        // Nobody answers: the player stays where they are, and the button lives.
        play.Driver.Tap("buttonRacing");
        SHttp.Carrier = new NoServer();
        play.Driver.Tap("buttonStart");
        play.Driver.Pass(12);
        Assert.True(Flow.uiRacingEvent.Active && !Flow.uiRacingShow.Active && UiRoot.Current.Find("buttonStart") is UiButton { IsBusy: false });
    });

    [Fact]
    public void A_race_that_ends_before_the_players_eyes_tells_its_result() => Play(static play =>
    {
        play.Driver.Tap("buttonRacing");
        play.Driver.Tap("buttonStart");
        play.Driver.WaitFor(static () => Flow.uiRacingShow.Active, "the track");
        play.Driver.Pass(5);
        play.Test.Clock.Shift(TimeSpan.FromDays(3));
        play.Driver.WaitFor(static () => Flow.uiPurchaseClaim.Active, "the coins for everybody");
        Assert.Null(SLevelRaceEvent.Inst.Instance);
    });

    [Fact]
    public void Nobody_waits_before_a_level_for_the_race_to_answer() => Play(static play =>
    {
        play.Driver.Tap("buttonPlay");
        play.Driver.Pass(2);
        SHttp.Carrier = new NoServer();
        var race = (UiComponent)UiRoot.Current.Find("go_racing")!;
        play.Driver.Tap(race.Find("btn_start")!.ScreenCenter);
        play.Driver.Pass(0.5);
        play.Save("race_joining");
        play.Driver.Tap("btn_close");
        play.Driver.Pass(0.5);
        Assert.False(race.IsOnScreen);
    });

    [Theory]
    [InlineData("buttonStarRanking", EEventId.OnlineStarRanking)]
    [InlineData("buttonWinStreak", EEventId.OnlineWinStreakRanking)]
    public void A_cup_shows_the_own_place_and_hands_over_its_prize_after_the_end(string button, EEventId id) => Play(play =>
    {
        var cup = (ICup)SLevelSettlement.Events.First(row => row.EventId == id);
        var list = id == EEventId.OnlineStarRanking ? Flow.uiStarRankingEventShow : Flow.uiWinStreakEvent;
        play.Driver.Tap(button);
        play.Driver.Pass(0.5);
        play.Save($"{button}_join");
        play.Driver.Tap("buttonStart");
        play.Driver.WaitFor(() => play.Find("btn_close") != null, "the window before a level");
        play.Driver.Pass(1);
        play.Driver.Tap("btn_close");
        play.Driver.Pass(1);
        for (var i = 0; i < 3; i++) Wins.Win();
        play.Test.Clock.Shift(TimeSpan.FromDays(1));
        play.Driver.Pass(1);
        play.Driver.Tap(button);
        play.Driver.Pass(1);
        play.Save($"{button}_list");
        Assert.True(list.Active && cup.Group!.Members.Count > 10);
        Assert.Null(play.Find("buttonGain"));

        // It ends before the player's eyes.
        play.Test.Clock.Shift(TimeSpan.FromDays(9));
        var coins = SPlayer.Inst.Coins;
        play.Driver.WaitFor(() => play.Find("buttonGain") != null || play.Find("buttonClaim") != null, "the prize");
        play.Driver.Pass(1);
        play.Save($"{button}_end");
        play.Driver.Tap(play.Find("buttonGain") != null ? "buttonGain" : "buttonClaim");
        play.Driver.Pass(1);
        Assert.True(SPlayer.Inst.Coins > coins && cup.Group == null && !list.Active);
        play.Driver.WaitFor(static () => !Flow.uiPurchaseClaim.Active, "the hall");
    });

    [Theory]
    [InlineData(EGuideType.StarRanking, false)] // a guide has led there, to have a look
    [InlineData(EGuideType.LevelTime, true)]
    public void Who_joins_a_cup_by_themselves_goes_on_to_the_next_level(EGuideType guide, bool plays) => Play(play =>
    {
        Flow.GuideView.SetData(guide);
        if (guide == EGuideType.LevelTime)
        {
            play.Driver.Tap("buttonLevelTime");
            play.Driver.Pass(1);
            Close(play, Flow.uiLevelTimeEvent);
        }
        play.Driver.Tap("buttonStarRanking");
        play.Driver.Tap("buttonStart");
        play.Driver.Pass(1);
        Assert.Equal(plays, play.Find("btn_start") != null);
    });

    /// <summary>Nobody has to open it again to see whom they compete with.</summary>
    [Fact]
    public void A_cup_opened_right_after_the_first_win_finds_its_ranking() => Play(static play =>
    {
        play.Driver.Tap("buttonStarRanking");
        play.Driver.Tap("buttonStart");
        play.Driver.WaitFor(() => play.Find("btn_close") != null, "the window before a level");
        play.Driver.Pass(1);
        play.Driver.Tap("btn_close");
        play.Driver.Pass(1);
        Wins.Win();
        play.Driver.Tap("buttonStarRanking");
        play.Driver.WaitFor(static () => Flow.uiStarRankingEventShow.Active, "the cup");
        play.WaitFor("buttonBox");
    });

    [Fact]
    public void The_bird_climbs_the_tower_and_gifts_are_taken_on_the_way() => Play(static play =>
    {
        for (var i = 0; i < 3; i++) Wins.Win();
        play.Driver.Tap("buttonLevelTime");
        play.Driver.Pass(1);
        play.Save("tower");
        var coins = SPlayer.Inst.Coins;
        play.Driver.Tap("buttonCliam");
        play.Driver.Pass(1);
        play.Save("tower_claim");
        play.Driver.Pass(2);
        Assert.True(SPlayer.Inst.Coins > coins);
        Assert.Equal(2, SLevelTimeEvent.Inst.Instance!.GainCount);
        Close(play, Flow.uiLevelTimeEvent);
        Wins.Lose();
        Wins.Win();
        play.Driver.Tap("buttonLevelTime");
        play.Driver.Pass(1);
        play.Save("tower_fallen");
        Assert.Equal(1, SLevelTimeEvent.Inst.Instance.GainCount);
        Close(play, Flow.uiLevelTimeEvent);
        // It climbs only the way that it has flown.
        Wins.Lose();
        for (var i = 0; i < 3; i++) Wins.Win();
        play.Driver.Tap("buttonLevelTime");
        play.Driver.Pass(0.1);
        var height = UiRoot.Current.Find("bird")!.Y;
        play.Driver.Pass(3);
        Assert.Equal(height, UiRoot.Current.Find("bird")!.Y);
        // Nobody is told to climb a tower that has ended and only keeps its gifts.
        play.Test.Clock.Shift(TimeSpan.FromDays(2));
        play.Driver.Pass(1.1);
        Assert.Equal(SLocalization.Inst.GetText("event.timeend"), ((SUILevelTimeEvent)Flow.uiLevelTimeEvent.Place.Children[0]).m_textInfo.Text);
    });

    [Fact]
    public void A_contest_goes_on_with_its_next_window_while_the_player_sits_in_the_hall() => Play(static play =>
    {
        string[] buttons = ["buttonRacing", "buttonStarRanking", "buttonWinStreak", "buttonLevelTime"];
        Assert.All(buttons, button => Assert.True(play.Shows(button)));
        play.Test.Clock.Shift(TimeSpan.FromDays(7));
        play.Driver.Pass(4);
        Assert.All(buttons, button => Assert.True(play.Shows(button)));
    });

    private static void Close(GamePlay play, SScreenRoot root)
    {
        play.Driver.Tap("buttonClose");
        play.Driver.Pass(0.3);
        Assert.False(root.Active);
    }

    /// <summary>In the hall, as somebody who has come far and knows every feature.</summary>
    private static void Play(Action<GamePlay> play) => GamePlay.Run(game =>
    {
        SPlayer.Inst.SetEvaluate(5);
        foreach (var guide in Enum.GetValues<EGuideType>())
        {
            SClientCfg.Inst.SaveData(guide);
            SClientCfg.Inst.SetIsShowLockEffect(guide);
        }
        game.WaitFor("buttonPlay");
        game.Driver.WaitFor(static () => SPlayer.Inst.Connected, "the server");
        game.Driver.Pass(3);
        play(game);
    }, lv: FarEnough, online: true);
}
