using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using tern.Game;

namespace Tern.Tests;

/// <summary>The real game from its opening, without a window.</summary>
public sealed class StartTests
{
    private static readonly string? Pictures = Environment.GetEnvironmentVariable("TERN_PICTURES");

    [Fact]
    public void A_newcomer_agrees_and_stands_in_the_first_level()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Parts = new Parts();
            SLauncherCtl.Open();
            driver.WaitFor(() => UiRoot.Current.PointOf("btn_accept") != null, "the question for consent");
            driver.Pass(1);
            Save(driver, "consent");
            Assert.False(SGame.Exist());
            driver.Tap("btn_accept");
            driver.WaitFor(() => UiRoot.Current.PointOf("LoadingSlider") != null, "the loading bar");
            driver.Pass(0.3);
            Save(driver, "loading");
            driver.WaitFor(() => SMainCtl.Inst.Prepared && SGame.Inst.IsGameing, "a playable board");
            Assert.Equal(1, SGame.Inst.Lv);
            driver.Pass(1.6);
            Save(driver, "level");
            Assert.Null(UiRoot.Current.PointOf("LoadingSlider"));
            Assert.Empty(test.Log.Errors);
        });
    }

    [Fact]
    public void Who_has_played_before_comes_into_the_hall_and_goes_on_from_there()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Parts = new Parts();
            SLauncherCtl.AcceptPrivacyPolicy = true;
            SLauncherCtl.Open();
            driver.WaitFor(() => UiRoot.Current.PointOf("LoadingSlider") != null, "the loading bar");
            SPlayer.Inst.SetLv(7);
            driver.WaitFor(() => SMainCtl.Inst.Prepared, "the hall");
            driver.Pass(1);
            Save(driver, "hall");
            driver.Tap("buttonPlay");
            driver.WaitFor(() => SGame.Exist() && SGame.Inst.IsGameing, "a playable board");
            Assert.Equal(7, SGame.Inst.Lv);
            Assert.Null(UiRoot.Current.PointOf("buttonPlay"));
            Assert.Empty(test.Log.Errors);
        });
    }

    internal static void Save(GameDriver driver, string name)
    {
        if (Pictures != null) driver.Save(Path.Combine(Pictures, name + ".png"));
    }

    internal sealed class Parts : IPartFinder
    {
        public System.Numerics.Vector2? Find(string name) => UiRoot.Current.PointOf(name);
    }
}
