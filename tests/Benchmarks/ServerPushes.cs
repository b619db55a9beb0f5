using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;
using System.Text.Json;
using Quill.Common;
using tern.Game;

namespace Tern.Benchmarks;

/// <summary>How fast a long queue reaches a server of its own process, pass after pass.</summary>
internal static class ServerPushes
{
    private const int Count = 1000;

    private static string Service => typeof(ServerPushes).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .First(static note => note.Key == "Service").Value!;

    public static double PerSecond(string folder)
    {
        var world = Path.Combine(folder, "world");
        var address = $"http://127.0.0.1:{FreePort()}";
        SafeFile.Write(Path.Combine(world, "service.json"), JsonSerializer.SerializeToUtf8Bytes(new { Address = address, AppSecret = "0123456789abcdef" }));
        using var service = Process.Start(new ProcessStartInfo("dotnet", [Service, world])
        {
            RedirectStandardOutput = true,
        })!;
        try
        {
            // It says so once it listens, or nearly so: the login asks until it does.
            for (string? line; (line = service.StandardOutput.ReadLine()) != null && !line.Contains(address);) { }
            service.StandardOutput.ReadToEndAsync().Forget();
            using var host = new SHost(new SHostSettings { Folders = new SFolders(PackedContent.Folder, Path.Combine(folder, "game")), Log = SHostLog.None });
            using var scope = host.Loop.Enter();
            return Push(host, address);
        }
        finally
        {
            service.Kill();
        }
    }

    private static double Push(SHost host, string address)
    {
        (SServer.Servers[SServer.Official].Root, SServer.Servers[SServer.Official].AppSecret) = (address, "0123456789abcdef");
        Run(SServer.Inst.Init);
        var commands = SCommandService.Inst;
        commands.Start();
        Run(new SLoginResult().Login);
        commands.Together(() =>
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

    private static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
