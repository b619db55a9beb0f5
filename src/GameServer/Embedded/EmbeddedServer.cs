using System.Net;

namespace Tern.GameServer;

/// <summary>
/// The server that comes with the game: the game's requests reach it inside of the process, without a port. It opens in the
/// background, while the game does the rest of its start.
/// </summary>
public sealed class EmbeddedServer : HttpMessageHandler
{
    private readonly Task<WorldServer> server;
    private readonly bool inline;
    private PbSave? player;

    private EmbeddedServer(SHost game, string secret, bool inline)
    {
        this.inline = inline;
        var settings = new WorldSettings
        {
            Folders = game.Folders with { Data = Path.Combine(game.Folders.Data, "world") },
            AppSecret = secret,
            Clock = game.Clock,
            Log = game.Log,
            LocalPlayer = () => player,
        };
        server = inline ? Task.FromResult(new WorldServer(settings)) : Task.Run(() => new WorldServer(settings));
    }

    /// <summary>Opens a world in the game's own folder and connects the game to it.</summary>
    /// <param name="game">The game.</param>
    /// <param name="inline">
    /// Opens and answers before each call returns, so that the time of a test, which runs faster than any clock, doesn't run away
    /// meanwhile.
    /// </param>
    public static EmbeddedServer Open(SHost game, bool inline = false)
    {
        using var scope = game.Enter();
        var embedded = new EmbeddedServer(game, SServer.Servers[SServer.Official].AppSecret, inline);
        SHttp.Carrier = embedded;
        return embedded;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var body = request.Content == null ? [] : await request.Content.ReadAsByteArrayAsync(cancellationToken);
        var uri = request.RequestUri!;
        // Here, on the game's own thread, its player stands still.
        if (uri.AbsolutePath == SSessionCommands.Login.Path && SPlayer.Exist()) player = SPlayer.Inst.TakeSave();
        var reply = inline ? server.Result.Handle(uri.AbsolutePath, uri.Query, body)
            : await Task.Run(async () => (await server).Handle(uri.AbsolutePath, uri.Query, body), cancellationToken);
        return new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body), RequestMessage = request };
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing && server.IsCompletedSuccessfully) server.Result.Dispose();
        base.Dispose(disposing);
    }
}
