namespace Quill.Common;

/// <summary>
/// A device clock that goes with the game time of its host, for tests and simulated plays. It can be set like any
/// clock; its monotonic timestamps don't care.
/// </summary>
public sealed class SDrivenClock(DateTimeOffset start) : TimeProvider
{
    private DateTimeOffset start = start;
    private TimeSpan passed;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    internal SMainLoop? Loop { get; set; }

    public override DateTimeOffset GetUtcNow() => start.AddTicks(GetTimestamp());

    public override long GetTimestamp() => (long)((Loop?.Time ?? 0) * TimeSpan.TicksPerSecond) + passed.Ticks;

    /// <summary>Sets the clock forward or back.</summary>
    public void Shift(TimeSpan by) => start += by;

    /// <summary>Lets time go by at once.</summary>
    public void Pass(TimeSpan by) => passed += by;
}
