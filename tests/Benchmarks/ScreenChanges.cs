using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using Quill.UI;
using tern.Game;

namespace Tern.Benchmarks;

/// <summary>Level after level, and a look at every page of the hall between them.</summary>
internal static class ScreenChanges
{
    public const int Height = 950;
    private const int Levels = 4;
    private static readonly (int Page, string Name)[] Pages = [(0, "shop"), (1, "album"), (3, "union"), (4, "ranking"), (2, "hall")];

    public static IReadOnlyDictionary<string, WatchedChange> Measure(string data)
    {
        FrameWatch? watch = null;
        RestingHall.Open(data, driver =>
        {
            using var target = new RenderTarget2D(driver.Display.Device, Height / 2, Height);
            watch = new FrameWatch(driver, target);
            for (var i = 0; i < Levels; i++)
            {
                watch.Change("level", () => SViewCtl.Inst.OpenGame(SPlayer.Inst.GetNextLevel()).Forget(), static () => SMainCtl.IsPlayable || FrameWatch.Find("buttonOk") != null);
                if (!SMainCtl.IsPlayable) driver.Tap("buttonOk");
                Pass(3);
                watch.Change("win", static () => SGame.Inst.ToWin().Forget(), static () => FrameWatch.Find("buttonHome") != null);
                // Cards that came with the win are looked at first.
                watch.Change("way home", watch.Press("buttonHome"), static () => FrameWatch.Find("btnCollect") != null || FrameWatch.Find("buttonPlay") != null);
                if (FrameWatch.Find("btnCollect") != null) watch.Change("cards", watch.Press("btnCollect"), static () => FrameWatch.Find("buttonPlay") != null);
                Pass(5);
                SWindowManager.CloseAll();
                foreach (var (page, name) in Pages)
                {
                    watch.Change(name, () => SViewCtl.Inst.HallView.ScrollToPage(page, true), static () => true);
                    Pass(2);
                    // One of them is a window.
                    SWindowManager.CloseAll();
                }
            }

            // Lets time pass as on a slow machine, but with a picture for each frame.
            void Pass(double seconds)
            {
                for (var end = driver.Host.Loop.Time + seconds; driver.Host.Loop.Time < end;) driver.Frame(0.1);
            }
        }, Height);
        return watch!.All;
    }
}
