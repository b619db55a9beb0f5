using System.Diagnostics;
using System.Globalization;
using Quill.Common;
using tern.Log;

namespace Tern.Tests;

/// <summary>
/// A game of its own for one test: entered on the test's thread, with a temporary folder, a clock that goes with the
/// frames it is given, and a fixed seed.
/// </summary>
public sealed class TestHost : IDisposable
{
    public const double FrameTime = 1 / 60.0;
    public static readonly DateTimeOffset Start = new(2026, 3, 4, 12, 0, 0, TimeSpan.Zero);

    private readonly SMainLoop.LoopScope scope;

    static TestHost()
    {
        // Tests drive their frames on pool threads and never give them back: the work behind them needs threads of its own.
        ThreadPool.SetMinThreads(Environment.ProcessorCount * 4, Environment.ProcessorCount);
        // Each player begins in English, whatever this machine speaks. It still writes numbers and dates in its own way.
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.GetCultureInfo("en");
    }

    public TestHost(int seed = 1, string? packaged = null, string? data = null, bool readsAtOnce = false)
    {
        Folder = data ?? Directory.CreateTempSubdirectory("tern-test-").FullName;
        Host = new SHost(new SHostSettings
        {
            Clock = Clock,
            Random = new Random(seed),
            EffectRandom = new Random(seed),
            Folders = new SFolders(packaged ?? AppContext.BaseDirectory, Folder),
            Log = Log,
            LogLevel = Level.ALL,
            ReadsAtOnce = readsAtOnce,
        });
        scope = Host.Loop.Enter();
    }

    public SHost Host { get; }

    public SDrivenClock Clock { get; } = new(Start);

    public string Folder { get; }

    public TestLog Log { get; } = new();

    public void Frames(int count, double seconds = FrameTime)
    {
        for (var i = 0; i < count; i++) Frame(seconds);
    }

    /// <summary>Drives whole frames for that much game time.</summary>
    public void Pass(double seconds)
    {
        for (var end = Host.Loop.Time + seconds; Host.Loop.Time < end - 1e-9;)
            Frame(Math.Min(FrameTime, end - Host.Loop.Time));
    }

    /// <summary>
    /// Starts the work and drives frames until it has ended; fails as it fails. With <paramref name="leap"/> each frame
    /// reaches to what is due next, so that minutes pass at once.
    /// </summary>
    public void Run(Func<Task> work, double limit = 600, bool leap = false)
    {
        TakeContext();
        Drive(work(), limit, leap);
    }

    public T Run<T>(Func<Task<T>> work, double limit = 600, bool leap = false)
    {
        TakeContext();
        var task = work();
        Drive(task, limit, leap);
        return task.Result;
    }

    /// <summary>Waits for the disk. However slow it is, no game time passes.</summary>
    public void Read(Task work)
    {
        for (; !work.IsCompleted; Thread.Yield()) Frame(0);
        work.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        SSingletonManager.DisposeAll();
        scope.Dispose();
        Host.Dispose();
        try
        {
            Directory.Delete(Folder, true);
        }
        catch (DirectoryNotFoundException)
        {
        }
    }

    /// <summary>
    /// The test runner puts a context of its own around the loop, and waits at a test's end for all that was posted through it:
    /// for ever, since nobody drives frames by then. What the test begins from here on goes to the loop itself.
    /// </summary>
    private void TakeContext() => SynchronizationContext.SetSynchronizationContext(Host.Loop);

    private void Frame(double seconds)
    {
        TakeContext();
        Host.Loop.Frame(seconds);
    }

    private void Drive(Task task, double limit, bool leap)
    {
        // Frames pass faster than a disk answers: work that reads files also gets some real time.
        var patience = Stopwatch.StartNew();
        for (var end = Host.Loop.Time + limit; !task.IsCompleted;)
        {
            if (Host.Loop.Time > end && patience.Elapsed.TotalSeconds > 20)
                throw new TimeoutException($"The work has not ended after {limit} seconds of game time.");
            if (leap) Host.Loop.FrameToNextDue();
            else Frame(FrameTime);
        }
        task.GetAwaiter().GetResult();
    }
}

/// <summary>Keeps the lines of a test's host.</summary>
public sealed class TestLog : SHostLog
{
    private readonly List<(Level Level, string Line)> lines = [];

    public IReadOnlyList<(Level Level, string Line)> Lines
    {
        get
        {
            lock (lines) return lines.ToArray();
        }
    }

    public IEnumerable<string> Errors => Lines.Where(line => line.Level >= Level.ERROR).Select(line => line.Line);

    public override void Write(Level level, string line)
    {
        lock (lines) lines.Add((level, line));
    }
}
