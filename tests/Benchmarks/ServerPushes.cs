using System.Diagnostics;
using Quill.Common;
using tern.Game;

namespace Tern.Benchmarks;

/// <summary>How fast a long queue reaches a server of its own process, pass after pass.</summary>
internal static class ServerPushes
{
    private const int Count = 1000;

    public static double PerSecond(string folder)
    {
        using var service = new OwnService(Path.Combine(folder, "world"));
        using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, Path.Combine(folder, "game")), Log = SHostLog.None });
        using var scope = host.Loop.Enter();
        return Push(host, service.Address);
    }

    private static double Push(SHost host, string address)
    {
        (SServer.Servers[SServer.Official].Root, SServer.Servers[SServer.Official].AppSecret) = (address, OwnService.Secret);
        Run(SServer.Inst.Init);
        var commands = SCommandService.Inst;
        commands.Start();
        Run(new SLoginResult().Login);
        commands.InOneStep(() =>
        {
            for (var i = 0; i < Count; i++) commands.CmdSaveAdRevenue("", "bench", "", 0.01, "");
        });
        var started = Stopwatch.GetTimestamp();
        while (commands.CommandCount() > 0) Run(commands.PushCommands);
        return Count / Stopwatch.GetElapsedTime(started).TotalSeconds;

        void Run(Func<Task> work)
        {
            for (var task = work(); !task.IsCompleted; host.Loop.Frame(0.001)) Thread.Yield();
        }
    }
}
