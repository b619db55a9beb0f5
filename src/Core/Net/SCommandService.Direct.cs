namespace tern.Game;

// What is asked at once, without a place in the queue.
public sealed partial class SCommandService
{
    public Task<PbLauncherResponse?> CmdAccountLauncher() => Load(SAccountCommands.Launcher, new());
}
