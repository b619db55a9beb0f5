using Quill.Common;
using tern.Game;

namespace Tern.Tests;

/// <summary>The pass from its joining in the hall to its settlement there.</summary>
public sealed class PassTests
{
    private static SPassEvent Event => SPassEvent.Inst;

    [Fact]
    public void A_pass_is_joined_in_the_hall_fills_and_pays_on_each_step() => GamePlay.Run(static play =>
    {
        var driver = play.Driver;
        play.EnterHall(EGuideType.PassEvent);
        driver.WaitFor(static () => Event.Instance is { Uid.Length: > 0 }, "the pass");
        driver.Tap("buttonPass");
        driver.Pass(1.5);
        play.Save("pass-help");
        driver.Tap("buttonClose");
        driver.Pass(0.5);
        play.Save("pass-new");
        driver.Tap("button");
        driver.Pass(1);
        Assert.True(Event.Instance!.Lvs[0].Gift.Received);
        play.Save("pass-claimed");
        driver.Tap("buttonClose");

        Event.Instance.AddScore(7);
        driver.Pass(1);
        driver.Tap("buttonPass");
        driver.Pass(1);
        play.Save("pass-grows");
        driver.Pass(2);
        play.Save("pass-grown");
        driver.Tap("buttonActivite");
        driver.Pass(1);
        play.Save("pass-premium");
        Assert.Empty(play.Test.Log.Errors);
    }, lv: 40, online: true);
}
