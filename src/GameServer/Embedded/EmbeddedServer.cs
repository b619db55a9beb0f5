using System.Net;

namespace Tern.GameServer;

/// <summary>
/// The server that comes with the game: the game's requests reach it inside of the process, without a port. It opens in the
/// background, while the game does the rest of its start.
/// </summary>
public sealed class EmbeddedServer : HttpMessageHandler
{
    private const int FramesFirst = 3;

    private readonly Task<WorldServer> server;
    private readonly bool inline;
    private LocalPlayer? player;

    private EmbeddedServer(SHost game, bool inline)
    {
        this.inline = inline;
        server = inline ? Task.FromResult(OpenWorld(game)) : OpenLater(game);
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
        var embedded = new EmbeddedServer(game, inline);
        SHttp.Carrier = embedded;
        return embedded;
    }

    private WorldServer OpenWorld(SHost game)
    {
        using var scope = game.Enter();
        return new WorldServer(SettingsFor(game, () => player));
    }

    /// <summary>How the world of a game is set up.</summary>
    /// <param name="game">The game. Its host is the current one.</param>
    /// <param name="player">Tells of its player, from any thread.</param>
    public static WorldSettings SettingsFor(SHost game, Func<LocalPlayer?> player)
    {
        var itself = SServer.Servers[SServer.Official];
        return new WorldSettings
        {
            Folders = game.Folders with { Data = Path.Combine(game.Folders.Data, "world") },
            AppSecret = itself.AppSecret,
            Support = new SupportSettings(itself.FeedbackAppId, itself.FeedbackAppSecret, itself.FeedbackPrefix),
            Clock = game.Clock,
            Log = game.Log,
            Testers = SServer.Testers,
            LocalPlayer = player,
        };
    }

    /// <summary>The first picture comes first: everybody looks at it.</summary>
    private async Task<WorldServer> OpenLater(SHost game)
    {
        await game.Loop.DelayFrame(FramesFirst);
        return await Task.Run(() =>
        {
            var world = OpenWorld(game);
            world.Expect();
            return world;
        });
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var body = request.Content == null ? [] : await request.Content.ReadAsByteArrayAsync(cancellationToken);
        var uri = request.RequestUri!;
        if (uri.AbsolutePath == SSessionCommands.Login.Path) player = LocalPlayer.Take();
        var world = inline ? server.Result : await Opened(cancellationToken);
        var reply = inline ? world.Handle(uri.AbsolutePath, uri.Query, body)
            : await world.Answer(uri.AbsolutePath, uri.Query, body).WaitAsync(cancellationToken);
        return new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body), RequestMessage = request };
    }

    private async Task<WorldServer> Opened(CancellationToken cancel)
    {
        try
        {
            return await server.WaitAsync(cancel);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // To the game it is a server that nobody reaches: it plays on without.
            throw new HttpRequestException("The world could not be opened.", error);
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing && server.IsCompletedSuccessfully) server.Result.Dispose();
        base.Dispose(disposing);
    }
}
