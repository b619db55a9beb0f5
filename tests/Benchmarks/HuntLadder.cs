using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>The treasure hunt: how long it takes to come up, and what its ladder of rewards costs while it scrolls.</summary>
internal static class HuntLadder
{
    private const int Frames = 40;

    /// <summary>What the hunt costs.</summary>
    /// <param name="Opening">Milliseconds from the press to the window on the screen, the first time.</param>
    /// <param name="Bytes">Allocated in a frame that scrolls the ladder.</param>
    public sealed record Cost(double Opening, double Bytes);

    public static Cost Measure(string data)
    {
        Cost? cost = null;
        RestingHall.Open(data, driver =>
        {
            SItemCollectEvent.Inst.Check();
            SClientCfg.Inst.SaveData(EGuideType.ItemCollect);
            using var target = new RenderTarget2D(driver.Display.Device, 540, 1080);
            var started = Stopwatch.GetTimestamp();
            SViewCtl.Inst.uiItemCollectEvent.Show();
            RestingHall.Frame(driver, target);
            var opening = Stopwatch.GetElapsedTime(started).TotalMilliseconds;
            driver.Pass(2);
            cost = new Cost(opening, Scroll(driver, target));
        });
        return cost!;
    }

    private static double Scroll(GameDriver driver, RenderTarget2D target)
    {
        var ladder = (UiScroll)UiRoot.Current.Find("scrollRect")!;
        // Through all of it, so that each row has been there before.
        Through();
        RestingHall.WaitForSecond(driver, target);
        return Through();

        double Through()
        {
            ladder.Offset = 0;
            return Enumerable.Range(0, Frames).Average(_ =>
            {
                ladder.Offset += ladder.MaxOffset / Frames;
                return RestingHall.Frame(driver, target).Bytes;
            });
        }
    }
}
