namespace Tern.GameServer;

/// <summary>Opens the pass to everybody and numbers the ones that players join.</summary>
internal sealed class PassFeature : IServerFeature
{
    private const int SecondsPerMinute = 60;

    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SPassEventCommands.Load, static (_, _) => new PbPassEventLoadResponse { Event = Event.PbData, Instance = Event.Instance?.PbData }),
        ServerAnswer.To(SPassEventCommands.Join, static (call, _) => new PbPassEventJoinResponse { Instance = Number(call) }),
        ServerAnswer.To(SPassEventCommands.Settle, static (_, _) => new PbPassEventSettleResponse { Event = Event.PbData }),
    ];

    private static SPassEvent Event => SPassEvent.Inst;

    public void Save(PbGameData data)
    {
        data.PassEvent = Event.PbData;
        if (Event.Instance is { } pass) data.PassEventInstance = pass.PbData;
    }

    public void Tell(ServerCall call, PbGameData data)
    {
        Event.Setup(new PbPassEvent { AccountId = call.AccountId, PrevEndAt = Event.PrevEndAt, Open = true, Config = SGameConfig.Inst.PassEventConfig.PbData });
        Save(data);
    }

    /// <summary>One account never joins two passes in a minute, so the minute is a number that it has not had before.</summary>
    private static PbPassEventInstance Number(ServerCall call)
    {
        var pass = Event.Instance!.PbData;
        if (pass.InstanceId > 0) return pass;
        (pass.AccountId, pass.InstanceId) = (call.AccountId, (int)(pass.BeginAt / SecondsPerMinute));
        pass.Uid = $"pass{call.AccountId}-{pass.InstanceId}";
        return pass;
    }
}
