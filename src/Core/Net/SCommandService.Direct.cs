using Google.Protobuf;

namespace tern.Game;

// What is asked at once, without a place in the queue.
public sealed partial class SCommandService
{
    /// <summary>The player is still there. Nobody waits for the answer.</summary>
    public void CmdHeartbeat() =>
        SendCommand(SCommand.CMD_ACCOUNT_HEARTBEAT, new PbHeartbeatRequest().ToByteArray(), SAccountCommands.Heartbeat.Timeout).Forget();

    public Task<PbLauncherResponse?> CmdAccountLauncher() => Load(SAccountCommands.Launcher, new());
}
