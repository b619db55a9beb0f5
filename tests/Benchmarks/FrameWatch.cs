using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Tern.Driver;
using Tern.Engine;
using Tern.Engine.Ui;

namespace Tern.Benchmarks;

/// <summary>What a change of screens costs.</summary>
/// <param name="Longest">Processor time of its longest frame, in milliseconds.</param>
/// <param name="Holes">Frames in which the pixels of a visible picture were missing.</param>
internal sealed record WatchedChange(double Longest, int Holes);

/// <summary>Goes from screen to screen, and looks at every frame on the way.</summary>
internal sealed class FrameWatch(GameDriver driver, RenderTarget2D target)
{
    private const int MostSeconds = 60;
    private const int FramesAfter = 30;

    /// <summary>By its name. The first time counts, too: everything is made then.</summary>
    public Dictionary<string, WatchedChange> All { get; } = [];

    public static Vector2? Find(string part) => UiRoot.Current.PressPoint(part);

    /// <summary>Takes a way, and looks on for a moment at its end.</summary>
    public void Change(string name, Action begin, Func<bool> done)
    {
        // What is still being drawn belongs to what was before.
        RestingHall.Frame(driver, target);
        var (longest, holes) = All.TryGetValue(name, out var before) ? before : new WatchedChange(0, 0);
        var end = driver.Host.Loop.Time + MostSeconds;
        Step(begin);
        for (var after = 0; after < FramesAfter; after = done() ? after + 1 : 0)
        {
            Step(static () => { });
            if (driver.Host.Loop.Time > end) throw new TimeoutException($"The way \"{name}\" has no end.");
        }
        All[name] = new WatchedChange(longest, holes);

        void Step(Action act)
        {
            var started = ProcessorClock.Milliseconds;
            act();
            longest = Math.Max(longest, ProcessorClock.Milliseconds - started + RestingHall.Frame(driver, target).Milliseconds);
            if (Assets.Current.Missed.Any()) holes++;
        }
    }

    /// <summary>Puts a finger on a part; the change begins when it is lifted.</summary>
    public Action Press(string part)
    {
        var point = Find(part)!.Value;
        driver.Hand.Down(point);
        RestingHall.Frame(driver, target);
        return () => driver.Hand.Up(point);
    }
}
