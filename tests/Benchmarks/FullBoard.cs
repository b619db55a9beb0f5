using System.Diagnostics;
using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using Quill.UI;
using tern.Game;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Tern.Benchmarks;

/// <summary>The level that shows the most goods while shelves move, in the real game with its bars and its running clock.</summary>
internal static class FullBoard
{
    private const int Frames = 600;
    private const int KnownLevel = 50;

    /// <summary>What a frame costs.</summary>
    /// <param name="Level">Its number.</param>
    /// <param name="Goods">On the board.</param>
    /// <param name="Milliseconds">Of the processor, for the game and for telling the device what to draw; the median.</param>
    /// <param name="Bytes">Allocated on average while no text changes.</param>
    public sealed record Cost(string Level, int Goods, double Milliseconds, double Bytes);

    public static Cost Measure(string data)
    {
        Cost? cost = null;
        using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, data), Log = SHostLog.None, Clock = new SDrivenClock(DateTimeOffset.UnixEpoch.AddYears(50)) });
        GameDriver.Play(host, driver =>
        {
            // Somebody who knows the game: no guide stands before the board.
            SLauncherCtl.AcceptPrivacyPolicy = true;
            driver.Run(SServer.Inst.Init);
            SPlayer.Inst.SetLv(KnownLevel);
            SPlayer.Inst.SetEvaluate(5);
            SPlayer.Inst.Save();
            SLauncherCtl.Open();
            driver.WaitFor(static () => SLauncherCtl.Inst != null && SMainCtl.Inst.Prepared, "the hall");
            foreach (var row in SHallFeatures.All) SClientCfg.Inst.SaveData(row.Guide);
            // What the hall has to tell comes first.
            driver.Pass(3);
            SWindowManager.CloseAll();
            var fullest = Fullest(driver);
            driver.Run(() => SViewCtl.Inst.OpenGame(SPlayLevel.Create(fullest)));
            driver.WaitFor(static () => SMainCtl.IsPlayable, "the full board");
            driver.Pass(3);
            StartClock(driver);
            cost = Measure(driver, fullest);
            SSingletonManager.DisposeAll();
        });
        return cost!;
    }

    private static SLevelConfig Fullest(GameDriver driver)
    {
        var levels = new List<SLevelConfig>();
        driver.Run(async () =>
        {
            foreach (var file in Directory.EnumerateFiles(Path.Combine(PackedContent.Folder, "levels"), "*.dat").Order())
                if (await SGameConfig.Inst.FindLevel(Path.GetFileNameWithoutExtension(file)) is { } level) levels.Add(level);
        });
        return levels.Where(static level => level.boxes.Exists(static box => box.moveSpeed > 0)).MaxBy(static level => level.ShowCardCount)!;
    }

    /// <summary>A press on a good lifts it and puts it back, and the clock begins to run.</summary>
    private static void StartClock(GameDriver driver)
    {
        var box = SGame.Inst.FrontBox3s.First(static box => box.Dragable && box.FrontSlots[0].Card != null);
        var place = SPositionConvert.WorldToScreenPoint(box.getSlotPos(0) + Vector3.UnitY);
        driver.Tap(new Vector2(place.X, VirtualScreen.Height - place.Y));
        driver.WaitFor(static () => SGame.Inst.IsPlaying, "the clock");
        // Until the hint has come up, which is no steady frame.
        driver.Pass(SServerConfig.Inst.GameShowupTimer + 1);
    }

    private static Cost Measure(GameDriver driver, SLevelConfig level)
    {
        var device = driver.Display.Device;
        using var target = new RenderTarget2D(device, 540, 1080);
        var pixel = new byte[4];
        var clock = (UiText)SViewCtl.Inst.uiGameTop.View<SScreen>().Node.Find("textTime")!;
        var times = new List<double>(Frames);
        var allocated = new List<long>(Frames);
        for (var i = 0; i < Frames; i++)
        {
            device.SetRenderTarget(target);
            var shown = clock.Text;
            var before = GC.GetAllocatedBytesForCurrentThread();
            var started = Stopwatch.GetTimestamp();
            driver.Host.Loop.BeginFrame(GameDriver.FrameTime);
            driver.Display.Draw(target.Width, target.Height);
            driver.Host.Loop.EndFrame();
            var time = Stopwatch.GetElapsedTime(started);
            var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            times.Add(time.TotalMilliseconds);
            if (ReferenceEquals(clock.Text, shown)) allocated.Add(bytes);
            // Where the processor also paints, its painting must not run into the next frame's time.
            device.SetRenderTarget(null);
            target.GetData(0, new Rectangle(0, 0, 1, 1), pixel, 0, 4);
        }
        return new Cost(level.number, level.ShowCardCount, times.Order().ElementAt(Frames / 2), allocated.Average());
    }
}
