using tern.Game;
using Tern.Engine;
using Tern.Engine.Ui;
using Tern.Pbs;

namespace Tern.Tests;

public sealed class FlowTests
{
    [Fact]
    public void A_newcomer_confirms_the_group_of_the_first_level_before_playing_it() => GamePlay.Run(static play =>
    {
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        var commands = SCommandService.Inst.GetCommands(9);
        Assert.Equal([SCommand.CMD_ACCOUNT_CONFIRM_GROUP, SCommand.CMD_LEVEL_START], commands.Select(static command => command.Cmd));
        Assert.Equal(SPlayer.Inst.Group, PbConfirmGroupRequest.Parser.ParseFrom(commands[0].Args).Group);
        Assert.True(SViewCtl.InputStrIsOK("Ada"));
        Assert.False(SViewCtl.InputStrIsOK("S h-it"));
    });

    [Fact]
    public void A_life_from_a_friend_is_claimed_once_also_above_the_maximum() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        var player = SPlayer.Inst;
        var (lives, waiting) = (player.Life, SCommandService.Inst.GetCommands(9).Count);
        Assert.Equal(player.TotalLifeMax, lives);
        player.FreeLifes["1"] = SFreeLife.Parse("1", new PbFreeLife { Name = "Ada" });
        Assert.Equal((true, false), (SViewCtl.Inst.ClaimFreeLife("1"), SViewCtl.Inst.ClaimFreeLife("1")));
        Assert.Equal((lives + 1, 0), (player.Life, player.FreeLife));
        Assert.Equal(waiting + 1, SCommandService.Inst.GetCommands(9).Count);
    }, lv: 7);

    [Fact]
    public void A_board_to_look_at_tells_the_server_nothing() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        var waiting = SCommandService.Inst.GetCommands(9).Count;
        play.Driver.Run(SViewCtl.Inst.StartDesign);
        play.WaitForLevel();
        Assert.False(play.Shows("buttonPlay"));
        Assert.Equal((EPlayLevelType.Dev, waiting), (SGame.Inst.PlayLevel!.Type, SCommandService.Inst.GetCommands(9).Count));
    }, lv: 7);

    [Fact]
    public void An_earned_name_waves_in_all_colours_and_takes_no_tags() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        // Behind the names nothing else shall move.
        SViewCtl.Inst.uiHall.Hide();
        var style = new TextStyle { Size = 90, Outline = 6 };
        var (plain, coloured) = (new UiText { Style = style }, new UiText { Style = style });
        foreach (var (label, y) in new[] { (plain, 500f), (coloured, 700f) })
        {
            label.SetSize(1000, 120);
            label.SetPosition(40, y);
            UiRoot.Current.Add(label);
            SViewCtl.SetTextAutoColorName(label, "Ada of the Corner", label == coloured);
        }
        play.Driver.Pass(0.2);
        play.Save("name");
        Assert.Equal(plain.TextSize, coloured.TextSize);
        Assert.True(Moves(play, 700));
        Assert.False(Moves(play, 500));

        SViewCtl.SetTextAutoColorName(coloured, "<color=#000000>x", true);
        var tagged = coloured.TextSize.X;
        SViewCtl.SetTextAutoColorName(coloured, "x", true);
        Assert.True(tagged > 3 * coloured.TextSize.X);
    }, lv: 7);

    [Fact]
    public void Levels_played_in_a_row_come_home_as_one_gain_of_each_kind() => GamePlay.Run(static play =>
    {
        play.WaitFor("buttonPlay");
        var flow = SViewCtl.Inst;
        for (var level = 1; level <= 3; level++)
        {
            flow.HallGains.Add(new SLevelGains
            {
                GainCoinCount = 10,
                GainFurniturePoint = 1,
                Events = { [EEventId.LocalStarTreasureChest] = level, [EEventId.LocalItemCollect] = 2, [EEventId.OnlineLevelRace] = 4 },
            });
            flow.ChangeWinRewardCount();
        }
        Assert.Equal([6, 0, 12, 6, 0, 0, 0, 0, 30, 3], flow.GetWinRewardList());
        flow.AddGainReward();
        Assert.Equal((6, 12), (flow.HallGains.GainRewardStar, flow.HallGains.GainRacingCount));
        Assert.Equal([(ERewardType.CollectEventItem, 6), (ERewardType.FurniturePoint, 3), (ERewardType.Coin, 30)],
            flow.gainRewards.Select(static reward => (reward.Type, reward.Amount)));
        Assert.All(flow.GetWinRewardList(), static gain => Assert.Equal(0, gain));
    }, lv: 12);

    [Fact]
    public void A_picture_of_the_board_is_taken_without_the_bars_over_it() => GamePlay.Run(static play =>
    {
        play.EnterLevel();
        play.Driver.Pass(1);
        var picture = SViewCtl.Inst.makeBackgruond()!;
        var pixels = new Microsoft.Xna.Framework.Color[picture.Width * picture.Height];
        picture.GetData(pixels);
        Assert.True(pixels.Distinct().Count() > 1000);
        SViewCtl.Inst.ShowGameUI();
        play.Driver.Pass(0.1);
        Assert.Same(picture, SViewCtl.Inst.makeBackgruond());
    }, lv: 7);

    /// <summary>Whether a label looks quite different a moment later; clouds that pass behind it don't count.</summary>
    private static bool Moves(GamePlay play, int y)
    {
        var before = Row();
        play.Driver.Pass(0.15);
        return before.Zip(Row()).Count(static pair => Math.Abs(pair.First - pair.Second) > 60) > 1000;

        byte[] Row()
        {
            const int Wide = 4 * 540;
            return play.Driver.Shoot()[(y / 2 * Wide)..((y / 2 + 60) * Wide)];
        }
    }
}
