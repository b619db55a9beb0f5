namespace Tern.GameServer;

/// <summary>Opens the present month of the calendar to everybody. Its days and chests are kept with the player.</summary>
internal sealed class DailyChallengeFeature : IServerFeature
{
    public void Tell(ServerCall call, PbGameData data)
    {
        var calendar = SDailyChallengeEvent.Inst;
        var month = calendar.CurrentMonth;
        calendar.IsOpen = month.Days.Count > 0;
        if (calendar.PbSave is not { } told) return;
        told.Month.ConfirmLevelVersion = month.ConfirmLevelVersion;
        data.DailyChallengeEvent = told;
    }
}
