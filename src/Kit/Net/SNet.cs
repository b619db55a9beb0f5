using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Quill.Common;

/// <summary>Listens to a developer's tool on this machine and logs what it says.</summary>
public sealed class SNet : IDisposable
{
    private const int Port = 12345;

    private readonly Socket clientSocket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly byte[] readBuff = new byte[1024];

    public SNet() => Listen(SHost.Current).Forget();

    /// <summary>Lost where no tool is connected.</summary>
    public void Send(string msg)
    {
        if (clientSocket.Connected) clientSocket.Send(Encoding.UTF8.GetBytes(msg));
    }

    public void Dispose() => clientSocket.Dispose();

    private async Task Listen(SHost host)
    {
        try
        {
            await clientSocket.ConnectAsync(IPAddress.Loopback, Port).ConfigureAwait(false);
            for (int read; (read = await clientSocket.ReceiveAsync(readBuff).ConfigureAwait(false)) > 0;)
                host.Log.Write(tern.Log.Level.INFO, "接受消息: " + Encoding.UTF8.GetString(readBuff, 0, read));
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // Nobody is there, or no longer.
        }
    }
}
