namespace Quill.Common;

/// <summary>
/// One running game: its main loop, clock, random sources, folders and every instance reached through
/// <c>Inst</c>. The desktop has one for its whole life; each test, simulated play and server account has its own,
/// so that many games run side by side in one process.
/// </summary>
public sealed class SHost : IDisposable
{
    [ThreadStatic] private static SHost? entered;
    private static volatile SHost? fallback;
    private static int slotCount;

    private readonly Level? fixedLogLevel;
    private readonly Lock growing = new();
    private object?[] slots = new object?[64];

    public SHost(SHostSettings? settings = null)
    {
        settings ??= new SHostSettings();
        Clock = settings.Clock;
        Random = settings.Random;
        EffectRandom = settings.EffectRandom;
        Folders = settings.Folders;
        Log = settings.Log;
        Content = settings.Content;
        ReadsAtOnce = settings.ReadsAtOnce;
        LogLevel = fixedLogLevel = settings.LogLevel;
        Loop = new SMainLoop(this);
        if (Clock is SDrivenClock driven) driven.Loop ??= Loop;
    }

    /// <summary>The host entered on this thread, else the one that <see cref="MakeDefault"/> named.</summary>
    public static SHost Current =>
        entered ?? fallback ?? throw new InvalidOperationException("No host is entered on this thread.");

    public static SHost? CurrentOrNone => entered ?? fallback;

    public SMainLoop Loop { get; }

    /// <summary>The device's wall clock and monotonic timestamps.</summary>
    public TimeProvider Clock { get; }

    /// <summary>The generator behind every draw that changes the game.</summary>
    public Random Random { get; }

    /// <summary>The generator of sparks and curves: drawing from it never shifts the game's own draws.</summary>
    public Random EffectRandom { get; }

    public SFolders Folders { get; }

    internal bool ReadsAtOnce { get; }

    public DiskQueue Disk { get; } = new();

    public SHostLog Log { get; }

    /// <summary>From which level on a message is worth building; none leaves it to the loggers' own threshold.</summary>
    public Level? LogLevel { get; set => field = fixedLogLevel ?? value; }

    /// <summary>Another host whose <see cref="IHostContent"/> serves this one too.</summary>
    internal SHost? Content { get; }

    /// <summary>Makes this the host of threads that have entered none, as callbacks of outside services do.</summary>
    public void MakeDefault() => fallback = this;

    /// <summary>Makes this the current host of the calling thread until the result is disposed.</summary>
    public Scope Enter()
    {
        var scope = new Scope(entered);
        entered = this;
        return scope;
    }

    public void Dispose()
    {
        if (fallback == this) fallback = null;
        Loop.Dispose();
        Disk.Finish();
    }

    internal static int NewSlot() => Interlocked.Increment(ref slotCount) - 1;

    internal object? GetSlot(int index)
    {
        var held = slots;
        return index < held.Length ? Volatile.Read(ref held[index]) : null;
    }

    internal void SetSlot(int index, object? value)
    {
        lock (growing)
        {
            if (index >= slots.Length) Array.Resize(ref slots, Math.Max(index + 1, slots.Length * 2));
            Volatile.Write(ref slots[index], value);
        }
    }

    public readonly struct Scope : IDisposable
    {
        private readonly SHost? before;

        internal Scope(SHost? before) => this.before = before;

        public void Dispose() => entered = before;
    }
}

/// <summary>What a host is made of; every part has a working default.</summary>
public sealed class SHostSettings
{
    public TimeProvider Clock { get; init; } = TimeProvider.System;

#pragma warning disable RS0030 // The source that everybody else draws from.
    public Random Random { get; init; } = new();

    public Random EffectRandom { get; init; } = new();
#pragma warning restore RS0030

    public SFolders Folders { get; init; } = new(AppContext.BaseDirectory, Path.Combine(Path.GetTempPath(), "tern"));

    public SHostLog Log { get; init; } = SHostLog.Console;

    /// <summary>A threshold that stays, for tests and developers; without one the game chooses.</summary>
    public Level? LogLevel { get; init; }

    /// <summary>A host that has loaded the content already: this one uses the same, as the accounts of a server do.</summary>
    public SHost? Content { get; init; }

    /// <summary>
    /// No frame passes while a packaged file is read. A simulated game that runs faster than any clock is only then the same for
    /// the same seed.
    /// </summary>
    public bool ReadsAtOnce { get; init; }
}

/// <summary>What is the same for every player, as a configuration: hosts can share it.</summary>
public interface IHostContent;

/// <summary>Where files live: the read-only ones that ship with the game and the player's own.</summary>
public sealed record SFolders(string Packaged, string Data)
{
    /// <summary>False where the player's state is kept elsewhere, as a server does: then no file is written.</summary>
    public bool KeepsFiles { get; init; } = true;
}
