using Quill.UI;
using tern.Game;
using Tern.Driver;
using Tern.Engine;

namespace Tern.Tests;

/// <summary>Pictures come when they come; a screen comes up when all of its own are there.</summary>
public sealed class HoleTests
{
    private const int FramesAfter = 20;

    [Fact]
    public void No_frame_on_the_way_to_a_screen_has_holes() => GamePlay.Run(static play =>
    {
        play.EnterHall();
        var holes = new List<string>();
        foreach (var button in (string[])["buttonSignIn", "buttonThemeCollect"])
        {
            Go(play.Driver, button, SHallFeatures.FindButton(button)!.Open!, holes);
            Assert.False(SViewCtl.Inst.IsHallAlone, button);
            SWindowManager.CloseAll();
            SViewCtl.Inst.uiSignIn.Hide();
        }
        foreach (var page in (int[])[4, 2]) Go(play.Driver, $"page {page}", () => SViewCtl.Inst.HallView.ScrollToPage(page, true), holes);
        Assert.Empty(holes);
    }, lv: 60, online: true, player: static player => player.RenameTimes = 1);

    private static void Go(GameDriver driver, string what, Action begin, List<string> holes)
    {
        var folder = Assets.Current.PathOf("atlas");
        foreach (var path in Directory.EnumerateFiles(folder, "*.atlas", SearchOption.AllDirectories))
            Assets.Current.Release(Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/'));
        // Only what the player sees now is there.
        driver.Shoot();
        begin();
        for (var after = 0; after < FramesAfter; after = Assets.Current.Settle() ? after + 1 : 0)
        {
            driver.Host.Loop.BeginFrame(GameDriver.FrameTime);
            driver.Display.Draw(32, 64);
            driver.Host.Loop.EndFrame();
            holes.AddRange(Assets.Current.Missed.Select(missed => $"{what}: {missed}"));
        }
    }
}
