namespace Tern.GameServer;

/// <summary>Opens the present month of the calendar to everybody. Its days and chests are kept with the player.</summary>
internal sealed class DailyChallengeFeature : IServerFeature
{
    public void Tell(ServerCall call, PbGameData data)
    {
        var calendar = SDailyChallengeEvent.Inst;
        calendar.IsOpen = calendar.CurrentMonth.Days.Count > 0;
        data.DailyChallengeEvent = calendar.PbSave;
    }
}
