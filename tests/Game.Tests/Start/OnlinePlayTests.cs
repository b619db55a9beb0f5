using tern.Game;

namespace Tern.Tests;

public sealed class OnlinePlayTests
{
    [Fact]
    public void What_a_newcomer_has_won_comes_back_from_the_server_onto_an_empty_device() => GamePlay.Run(play =>
    {
        play.Driver.Tap("btn_accept");
        play.WaitForLevel();
        Assert.Equal((ELoginResult.Newer, 1L), (SMainCtl.Inst.LoginResult.Result, SPlayer.Inst.AccountId));
        // Whoever writes to the help desk or is counted must be known there.
        Assert.Equal(SPlayer.Inst.Uid, SFeedback.Inst.UserUid);
        Assert.Equal(SPlayer.Inst.AccountId, SLogService.CreateLog("any").AccountId);
        play.Driver.Pass(1.5);
        play.Move("box3_2", 1, "box3_3", 2);
        play.Move("box3_2", 0, "box3_1", 2);
        play.WaitFor("buttonClose");
        var coins = SPlayer.Inst.Coins;
        Assert.True(coins > 0);
        play.Driver.WaitFor(() => SCommandService.Inst.CommandCount() == 0, "the server to know all");

        SPlayer.Reset();
        play.Driver.Run(() => SLauncherCtl.Inst!.RestartGame());
        play.Driver.WaitFor(() => SPlayer.Exist() && SMainCtl.Inst.LoginResult.Finished, "the login");
        Assert.Equal((ELoginResult.Switch, 1L, 1, coins), (SMainCtl.Inst.LoginResult.Result, SPlayer.Inst.AccountId, SPlayer.Inst.WinLv, SPlayer.Inst.Coins));
        play.Driver.Pass(3);
        Assert.Empty(play.Test.Log.Errors);
    }, online: true);
}
