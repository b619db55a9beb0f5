using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using StbImageWriteSharp;
using Tern.Engine;

namespace Tern.Driver;

/// <summary>Tells where a named part of a screen can be pressed.</summary>
public interface IPartFinder
{
    /// <summary>The middle of a visible part in units of the screen; none when it is not there.</summary>
    Vector2? Find(string name);
}

/// <summary>
/// Plays the real game without a window: frame by frame, with a hand that presses and drags, and takes pictures.
/// Use it inside <see cref="Play"/>.
/// </summary>
public sealed class GameDriver : IDisposable
{
    public const double FrameTime = 1 / 60.0;
    private readonly SMainLoop.LoopScope scope;
    private readonly GraphicsDevice device;

    /// <summary>A corner of the picture, for frames that nobody looks at: painting them would take most of a play's time.</summary>
    private readonly RenderTarget2D unseen;
    private RenderTarget2D target;

    private GameDriver(GraphicsDevice device, SHost host, int height)
    {
        this.device = device;
        Host = host;
        scope = host.Loop.Enter();
        unseen = new RenderTarget2D(device, 1, 2);
        target = new RenderTarget2D(device, height / 2, height);
        Display = new Display(host, device);
        Display.Screen.Resize(target.Width, target.Height);
        Gestures.Current.Source = Hand;
    }

    public SHost Host { get; }

    public Display Display { get; }

    public ScriptedInput Hand { get; } = new();

    /// <summary>Finds parts by name: what a press on the screen can reach, unless a test says otherwise.</summary>
    public IPartFinder Parts { get; set; } = new ScreenParts();

    /// <summary>Runs a play on the thread of the offscreen device.</summary>
    /// <param name="host">The game that is played; disposed by its maker.</param>
    /// <param name="play">Drives the game.</param>
    /// <param name="height">Pixels of the picture from top to bottom.</param>
    public static void Play(SHost host, Action<GameDriver> play, int height = 1080) => OffscreenDevice.Run(device =>
    {
        using var driver = new GameDriver(device, host, height);
        play(driver);
    });

    /// <summary>Draws something once and saves it.</summary>
    public static void Paint(SHost host, string path, Action<Painter> paint, int height = 1080) => Play(host, driver =>
    {
        driver.Display.Add(new PaintLayer(paint), 0);
        driver.Save(path);
    }, height);

    /// <summary>One frame with its picture.</summary>
    public void Frame(double seconds = FrameTime)
    {
        WaitForPictures();
        Host.Loop.BeginFrame(seconds);
        Draw(unseen);
        Host.Loop.EndFrame();
    }

    /// <summary>Lets game time pass in whole frames; only the last one is drawn.</summary>
    public void Pass(double seconds)
    {
        for (var end = Host.Loop.Time + seconds; Host.Loop.Time < end - 1e-9;) Step(Math.Min(FrameTime, end - Host.Loop.Time));
        Draw(unseen);
    }

    /// <summary>Drives frames until the condition holds; fails when it does not within the game time given.</summary>
    public void WaitFor(Func<bool> condition, string what, double limit = 30)
    {
        // Frames pass faster than a disk answers: files are read on other threads, in real time, and a busy machine is slow.
        var patience = System.Diagnostics.Stopwatch.StartNew();
        for (var end = Host.Loop.Time + limit; !condition(); Step(FrameTime))
        {
            if (Host.Loop.Time > end)
            {
                if (patience.Elapsed.TotalSeconds > 60) throw new TimeoutException($"Waited {limit} seconds of game time for {what}.");
                Thread.Sleep(1);
            }
            else if (Host.Loop.FrameCount % 10 == 0)
            {
                Thread.Yield();
            }
        }
        Draw(unseen);
    }

    /// <summary>Drives frames until the work has ended; fails as it fails.</summary>
    public void Run(Func<Task> work, double limit = 60)
    {
        var task = work();
        var started = System.Diagnostics.Stopwatch.StartNew();
        for (var end = Host.Loop.Time + limit; !task.IsCompleted; Step(FrameTime))
        {
            if (Host.Loop.Time > end && started.Elapsed.TotalSeconds > limit) throw new TimeoutException("The work has not ended.");
            Thread.Yield();
        }
        task.GetAwaiter().GetResult();
    }

    public void Tap(Vector2 point)
    {
        Hand.Down(point);
        Frame();
        Hand.Up(point);
        Frame();
    }

    /// <summary>Presses a named part, once it is there.</summary>
    public void Tap(string part)
    {
        WaitFor(() => Parts.Find(part) != null, $"the part \"{part}\"");
        Tap(Parts.Find(part)!.Value);
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 12)
    {
        Hand.Down(from);
        Frame();
        for (var i = 1; i <= frames; i++)
        {
            Hand.Move(Vector2.Lerp(from, to, (float)i / frames));
            Frame();
        }
        Hand.Up(to);
        Frame();
    }

    public void Resize(int width, int height)
    {
        target.Dispose();
        target = new RenderTarget2D(device, width, height);
        Display.Screen.Resize(width, height);
    }

    /// <summary>Draws the present state and saves it as a PNG file.</summary>
    public void Save(string path) => SavePng(path, Shoot(), target.Width, target.Height);

    /// <summary>Draws the present state; gives its pixels, four bytes each, from the upper left.</summary>
    public byte[] Shoot()
    {
        // What is drawn asks for its pictures; the second time they are there.
        for (var tries = 0; tries < 200; tries++)
        {
            Draw(target);
            if (!Assets.Current.IsLoading) break;
            Thread.Sleep(10);
            Host.Loop.Frame(0);
        }
        return Glimpse();
    }

    /// <summary>The same, but what has not been loaded yet is missing as it is for a player.</summary>
    public byte[] Glimpse()
    {
        Draw(target);
        var pixels = new byte[target.Width * target.Height * 4];
        target.GetData(pixels);
        return pixels;
    }

    public static void SavePng(string path, byte[] pixels, int width, int height)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        new ImageWriter().WritePng(pixels, width, height, ColorComponents.RedGreenBlueAlpha, file);
    }

    public void Dispose()
    {
        Display.Dispose();
        unseen.Dispose();
        target.Dispose();
        scope.Dispose();
    }

    private void Step(double seconds)
    {
        WaitForPictures();
        Host.Loop.Frame(seconds);
    }

    /// <summary>Frames pass faster than a disk answers: a screen that waits for its pictures comes up as soon as in a window.</summary>
    private static void WaitForPictures()
    {
        while (!Assets.Current.Settle()) Thread.Sleep(1);
    }

    private void Draw(RenderTarget2D onto)
    {
        device.SetRenderTarget(onto);
        Display.Draw(target.Width, target.Height);
        device.SetRenderTarget(null);
        // Only then does the device let go of the textures that were given back.
        device.Present();
    }

    private sealed class PaintLayer(Action<Painter> paint) : ILayer
    {
        public void Draw(Painter painter) => paint(painter);
    }

    private sealed class ScreenParts : IPartFinder
    {
        public Vector2? Find(string name) => Tern.Engine.Ui.UiRoot.Current.PressPoint(name);
    }
}
