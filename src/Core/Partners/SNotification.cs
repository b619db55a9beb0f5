namespace tern.Game;

/// <summary>Reminders for a player who looks elsewhere.</summary>
public sealed class SNotification : SBaseSingleton<SNotification>
{
    private const string NotReady = "Please init service first";

    private INotifier? service;

    public bool Initialized => service != null;

    public bool HasPermission => service?.HasPermission == true;

    public string? AppWasOpenFromNotification => service?.OpenedWith;

    public void Init()
    {
        if (Initialized || SPartners.Current.Notifier is not { } found) return;
        found.Init();
        service = found;
    }

    public async Task RequestPermission()
    {
        if (service == null) return;
        var refusal = await service.RequestPermission();
        if (refusal.Length == 0) logger.Debug("Permission Granted");
        else logger.ErrorFormat("PermissionGranted: {0}", refusal);
    }

    public void Send(int aDelay, string aTitle, string aBody, string? aData = null) => SendRepeat(aDelay, 0, aTitle, aBody, aData);

    public void SendRepeat(int aDelay, int aInterval, string aTitle, string aBody, string? aData = null)
    {
        if (service == null)
        {
            logger.Error(NotReady);
            return;
        }
        service.Schedule(aDelay, aInterval, aTitle, aBody, aData);
        logger.DebugFormat("Send Notification: delay={0}, title={1}, body={2}", aDelay, aTitle, aBody);
    }

    public void CancelAll()
    {
        if (service == null)
        {
            logger.Error(NotReady);
            return;
        }
        service.CancelAll();
        logger.Debug("Cancel All Notification");
    }

    /// <summary>Whoever is back needs no reminder.</summary>
    public void OnApplicationFocus(bool aFocus)
    {
        if (!aFocus) return;
        logger.DebugFormat("AppWasOpenFromNotification: {0}", AppWasOpenFromNotification);
        CancelAll();
    }
}
