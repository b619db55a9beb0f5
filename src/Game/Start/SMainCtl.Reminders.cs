namespace tern.Game;

// What calls players back who look elsewhere. Whoever is back hears nothing more of it.
public sealed partial class SMainCtl
{
    private const string Later = "notification.local.offline_24h";

    /// <summary>Days from today and hours of the day, by the player's own clock.</summary>
    private static readonly (int Day, int Hour)[] moments =
        [(0, 9), (0, 19), (1, 9), (1, 19), (2, 9), (2, 19), (3, 9), (3, 19), (4, 19), (5, 19), (6, 19)];

    /// <summary>What the player can look forward to, with the seconds until then; 0 for nothing.</summary>
    private static readonly (string Name, Func<int> Delay)[] notices =
    [
        ("life_full", static () => SPlayer.Inst.LifeRecoverDuration),
        ("freelife_cd", static () => SPlayer.Inst.NextHelpDuration),
        ("freecoin_cd", static () => SPlayer.Inst.NextFreeCoinDuration),
    ];

    public static void SendLocalNotifications()
    {
        var now = STime.NowAt();
        var (today, zone) = (STime.NowDate(false).Date, SHost.Current.Clock.LocalTimeZone);
        foreach (var (day, hour) in moments)
        {
            var at = today.AddDays(day).AddHours(hour);
            // An hour that the change to summer time leaves out is the next one.
            if (zone.IsInvalidTime(at)) at = at.AddHours(1);
            var delay = new DateTimeOffset(at, zone.GetUtcOffset(at)).ToUnixTimeSeconds() - now;
            if (delay > 0) Send((int)delay, Later, null);
        }
        foreach (var (name, left) in notices)
        {
            var delay = left();
            if (delay <= 0) continue;
            Send(delay, "notification.local." + name, "notification.local." + name);
            logger.DebugFormat("Send Notification: {0} -> {1}", name, delay);
        }
    }

    /// <summary>Sends reminders on their way while the player looks elsewhere.</summary>
    private static void Remind(bool focus)
    {
        logger.DebugFormat("OnApplicationFocus: {0}", focus);
        var reminders = SNotification.Inst;
        if (!reminders.Initialized) return;
        if (!focus && Inst.Prepared) SendLocalNotifications();
        reminders.OnApplicationFocus(focus);
    }

    private static void Send(int delay, string key, string? data) =>
        SNotification.Inst.Send(delay, SLocalization.Inst.GetText(key + ".title"), SLocalization.Inst.GetText(key + ".body"), data);
}
