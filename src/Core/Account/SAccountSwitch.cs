using Google.Protobuf;

namespace tern.Game;

public enum EAccountSwitch
{
    /// <summary>The other account is here. The game must start anew.</summary>
    Done,

    /// <summary>Some of the player's commands have not reached the server yet.</summary>
    Waiting,
    Failed,
}

/// <summary>
/// Changes this device to the account that a platform's sign-in leads to. Nothing of the present one is touched before
/// everything of it is at the server and the other one has arrived. The session is what decides: whoever is killed before the
/// new one is written gets the old account at the next start, after it the other one.
/// </summary>
public static class SAccountSwitch
{
    private const double Patience = 10;
    private static readonly ILog logger = LogManager.GetLogger(typeof(SAccountSwitch));

    private static SCommandService Commands => SCommandService.Inst;

    public static async Task<EAccountSwitch> To(EAccountPlatform aPlatform, string aExdata)
    {
        logger.DebugFormat("Login Platform Begin: {0}", aPlatform);
        var end = SHost.Current.Loop.Time + Patience;
        await STask.WaitUntil(() => Commands.CommandCount() == 0 || SHost.Current.Loop.Time >= end);
        if (Commands.CommandCount() != 0) return EAccountSwitch.Waiting;

        var request = new PbLoginRequest
        {
            Platform = (int)aPlatform,
            Exdata = aExdata,
            LocalRegAt = STime.ServerNowAt(),
            GameConfigVersion = SGameConfig.Inst.Version.Num,
            DefaultLevelVersion = SDefaultLevelVersionPackage.Inst.Version.Num,
        };
        var (reply, session) = await HarborService.Inst.Open(request.ToByteArray());
        if (session == null || SLoginResult.Read(reply) is not { } content)
        {
            logger.ErrorFormat("LoginPlatform Failed: {0} -> {1}", reply.Code, reply.ErrMsg);
            return EAccountSwitch.Failed;
        }
        // The player may have gone on in the meantime.
        if (Commands.CommandCount() != 0) return EAccountSwitch.Waiting;

        logger.DebugFormat("LoginPlatform Success: {0}", content.GameData.Player.Uid);
        SPlayer.Inst.OnSessionDeactive();
        // Its copy keeps the old session, with which alone some accounts can be reached.
        if (!SPlayer.Leave()) return EAccountSwitch.Failed;
        HarborService.Inst.Adopt(session, reply.ServerRid);
        SLoginResult.UpdateConfigs(content);
        SServerState.TakeAll(content.GameData);
        SCommandService.TakeUpSent();
        SPlayer.Inst.Save();
        return EAccountSwitch.Done;
    }
}
