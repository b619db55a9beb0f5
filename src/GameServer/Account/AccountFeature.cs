namespace Tern.GameServer;

/// <summary>What players do with their account itself, and the settings that the server keeps for them.</summary>
internal sealed class AccountFeature : IServerFeature
{
    private const int Instruction = 1;

    public IEnumerable<ServerAnswer> Answers =>
    [
        ServerAnswer.To(SAccountCommands.SetName, static (call, request) =>
            request.Name == call.World.Settings.TesterWord && call.World.Settings.Testers.Contains(call.AccountId)
                ? new PbSetNameResponse { CmdCase = Instruction, IsTester = true } : null),
        ServerAnswer.To(SAccountCommands.BindPlatform,
            static (call, request) => new PbBindPlatformResponse { PlatformUid = call.World.Platforms.Bind(call.AccountId, request.Platform, request.Exdata) },
            static (call, request) => call.World.Platforms.Check(call.AccountId, request.Platform, request.Exdata)),
        ServerAnswer.To(SAccountCommands.DeleteNow, static (call, _) =>
        {
            call.World.Accounts.Delete(call);
            return null;
        }),
    ];

    public void Save(PbGameData data) => data.Setting = SRemoteSetting.Inst.PbData;
}
