namespace Tern.GameServer;

/// <summary>The device's clock at the moment at which the player acted.</summary>
internal sealed class AccountClock : TimeProvider
{
    private DateTimeOffset now;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public void Set(long seconds) => now = DateTimeOffset.FromUnixTimeSeconds(seconds);

    public override DateTimeOffset GetUtcNow() => now;
}
