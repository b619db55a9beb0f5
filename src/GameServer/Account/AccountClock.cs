namespace Tern.GameServer;

/// <summary>The device's clock at the moment at which the player acted.</summary>
internal sealed class AccountClock : TimeProvider
{
    private DateTimeOffset now;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    /// <summary>A device may tell any time at all.</summary>
    public void Set(long seconds) => now = DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(seconds, 0, int.MaxValue));

    public override DateTimeOffset GetUtcNow() => now;
}
