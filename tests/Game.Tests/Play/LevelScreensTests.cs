using Tern.Pbs;
using tern.Game;

namespace Tern.Tests;

/// <summary>The bars and windows around a running level, in the real game.</summary>
public sealed class LevelScreensTests
{
    [Fact]
    public void Look() => GamePlay.Run(play =>
    {
        var driver = play.Driver;
        play.EnterLevel();
        driver.Pass(1);
        play.Save("play-level");
        driver.Tap("buttonPause");
        driver.Pass(1);
        play.Save("play-pause");
        driver.Tap("buttonOK");
        driver.Tap("buttonItemFrost");
        driver.Pass(1);
        play.Save("play-frozen");
        driver.Tap("buttonPause");
        driver.Pass(0.2);
        Assert.Equal(EPlayStatus.Pause, SGame.Inst.Status);
        driver.Tap("buttonClose");
        driver.Pass(3);
        play.Save("play-frozen2");
        driver.Pass(20);
        play.Save("play-frozen3");
        SPlayer.Inst.ConsumeItem(EItemId.GameCardRemove, 3);
        driver.Tap("buttonItemHammer");
        driver.Pass(1);
        play.Save("play-buy");
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 48);
}
