using System.Diagnostics;
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using Quill.UI;
using tern.Game;
using Tern.Driver;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>Level after level, and a look at every page of the hall between them.</summary>
internal sealed class ScreenChanges
{
    private const int Levels = 4;
    private const int Height = 950;
    private static readonly (int Page, string Name)[] Pages = [(0, "shop"), (1, "album"), (3, "union"), (4, "ranking"), (2, "hall")];
    private readonly GameDriver driver;
    private readonly RenderTarget2D target;

    private ScreenChanges(GameDriver driver, RenderTarget2D target) => (this.driver, this.target) = (driver, target);

    /// <summary>The longest frame of each change of screens, in milliseconds. The first time counts, too: everything is made then.</summary>
    private Dictionary<string, double> Longest { get; } = [];

    public static IReadOnlyDictionary<string, double> Measure(string data)
    {
        ScreenChanges? play = null;
        RestingHall.Open(data, driver =>
        {
            using var target = new RenderTarget2D(driver.Display.Device, Height / 2, Height);
            play = new ScreenChanges(driver, target);
            play.Run();
        }, Height);
        return play!.Longest;
    }

    private void Run()
    {
        for (var i = 0; i < Levels; i++)
        {
            Change("level", () => SViewCtl.Inst.OpenGame(SPlayer.Inst.GetNextLevel()).Forget(), static () => SMainCtl.IsPlayable || Find("buttonOk") != null);
            if (!SMainCtl.IsPlayable) driver.Tap("buttonOk");
            Pass(3);
            Change("win", static () => SGame.Inst.ToWin().Forget(), static () => Find("buttonHome") != null);
            // Cards that came with the win are looked at first.
            Change("way home", Press("buttonHome"), static () => Find("btnCollect") != null || Find("buttonPlay") != null);
            if (Find("btnCollect") != null) Change("cards", Press("btnCollect"), static () => Find("buttonPlay") != null);
            Pass(5);
            SWindowManager.CloseAll();
            foreach (var (page, name) in Pages)
            {
                Change(name, () => SViewCtl.Inst.HallView.ScrollToPage(page, true), static () => true);
                Pass(2);
                // One of them is a window.
                SWindowManager.CloseAll();
            }
        }
    }

    private void Change(string name, Action begin, Func<bool> done)
    {
        // What is still being drawn belongs to what was before.
        RestingHall.Frame(driver, target);
        var longest = 0.0;
        Step(begin);
        for (var after = 0; after < 30; after = done() ? after + 1 : 0) Step(static () => { });
        Longest[name] = Math.Max(longest, Longest.GetValueOrDefault(name));

        void Step(Action act)
        {
            var started = Stopwatch.GetTimestamp();
            act();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(started).TotalMilliseconds + RestingHall.Frame(driver, target).Milliseconds);
        }
    }

    /// <summary>Puts a finger on a part; the change begins when it is lifted.</summary>
    private Action Press(string part)
    {
        var point = Find(part)!.Value;
        driver.Hand.Down(point);
        RestingHall.Frame(driver, target);
        return () => driver.Hand.Up(point);
    }

    /// <summary>Lets time pass as on a slow machine, but with a picture for each frame.</summary>
    private void Pass(double seconds)
    {
        for (var end = driver.Host.Loop.Time + seconds; driver.Host.Loop.Time < end;) driver.Frame(0.1);
    }

    private static Vector2? Find(string part) => UiRoot.Current.PressPoint(part);
}
