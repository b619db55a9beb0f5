using System.Net;
using Google.Protobuf;
using Harbor.Pbs;
using Quill.Common;
using tern.Game;
using Tern.GameServer;

namespace Tern.Tests;

/// <summary>The way between a game and its server, on which a test lets things go wrong.</summary>
public sealed class TestLine(Func<WorldServer> server) : HttpMessageHandler
{
    private readonly Queue<(string Path, Fault Fault)> faults = [];
    private readonly List<(string Path, string Query, byte[] Body)> sent = [];

    /// <summary>Who has logged in last.</summary>
    public LocalPlayer? Player { get; private set; }

    /// <summary>Looks at both sides before the login settles what they know.</summary>
    public Action<LocalPlayer>? OnLogin { get; set; }

    /// <summary>What happens to one request.</summary>
    public delegate Task<ServerReply> Fault(Func<ServerReply> ask);

    /// <summary>The paths that were asked, in their order.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Nobody is there.</summary>
    public static Fault NoServer => static _ => throw new HttpRequestException("There is no server.");

    /// <summary>The server does it, but its answer gets lost.</summary>
    public static Fault LostReply => static ask =>
    {
        ask();
        throw new HttpRequestException("The connection broke.");
    };

    public static Fault Status(int status) => _ => Task.FromResult(new ServerReply(status, []));

    /// <summary>The server answers with this code alone.</summary>
    public static Fault Code(int code) => _ => Task.FromResult(new ServerReply(200, new PbResponse { Code = code }.ToByteArray()));

    /// <summary>The answer takes this many seconds of the game.</summary>
    public static Fault Late(double seconds) => async ask =>
    {
        var reply = ask();
        await SHost.Current.Loop.Delay(seconds);
        return reply;
    };

    /// <summary>The answer is changed on its way.</summary>
    public static Fault Changed(Action<PbResponse> change) => ask =>
    {
        var reply = PbResponse.Parser.ParseFrom(ask().Body);
        change(reply);
        return Task.FromResult(new ServerReply(200, reply.ToByteArray()));
    };

    /// <summary>The answer to a login is changed on its way.</summary>
    public static Fault ChangedLogin(Action<PbInitResponse> change) => ask =>
    {
        var reply = PbInitResponse.Parser.ParseFrom(ask().Body);
        change(reply);
        return Task.FromResult(new ServerReply(200, reply.ToByteArray()));
    };

    /// <summary>Lets the next request to a path go wrong, several times if asked; an empty path means any.</summary>
    public void Next(Fault fault, string path = "", int times = 1)
    {
        for (; times > 0; times--) faults.Enqueue((path, fault));
    }

    public void Clear() => faults.Clear();

    /// <summary>A copy of an earlier request arrives again, as networks have it.</summary>
    public void RepeatOne()
    {
        if (sent.Count == 0) return;
        var (path, query, body) = sent[SRand.Int(0, sent.Count)];
        server().Handle(path, query, body);
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var uri = request.RequestUri!;
        var body = await request.Content!.ReadAsByteArrayAsync(cancellationToken);
        Asked.Add(uri.AbsolutePath);
        if (uri.AbsolutePath != SSessionCommands.Login.Path) sent.Add((uri.AbsolutePath, uri.Query, body));
        else if ((Player = LocalPlayer.Take()) is { } player) OnLogin?.Invoke(player);
        ServerReply Ask() => server().Handle(uri.AbsolutePath, uri.Query, body);
        var reply = faults.TryPeek(out var next) && uri.AbsolutePath.Contains(next.Path, StringComparison.Ordinal)
            ? await faults.Dequeue().Fault(Ask) : Ask();
        return new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body) };
    }
}
