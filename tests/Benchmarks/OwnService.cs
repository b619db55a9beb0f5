using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;
using System.Text.Json;
using Quill.Common;

namespace Tern.Benchmarks;

/// <summary>A new world with a server in a process of its own.</summary>
internal sealed class OwnService : IDisposable
{
    public const string Secret = "0123456789abcdef";

    private readonly Process process;

    public OwnService(string world)
    {
        SafeFile.Write(Path.Combine(world, "service.json"), JsonSerializer.SerializeToUtf8Bytes(new { Address, AppSecret = Secret }));
        var program = typeof(OwnService).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(static note => note.Key == "Service").Value!;
        process = Process.Start(new ProcessStartInfo("dotnet", [program, world]) { RedirectStandardOutput = true })!;
        // It says so once it listens.
        for (string? line; (line = process.StandardOutput.ReadLine()) != null && !line.Contains(Address);) { }
        process.StandardOutput.ReadToEndAsync().Forget();
    }

    public string Address { get; } = $"http://127.0.0.1:{FreePort()}";

    /// <summary>In MB.</summary>
    public long Memory
    {
        get
        {
            process.Refresh();
            return process.WorkingSet64 >> 20;
        }
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    private static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
