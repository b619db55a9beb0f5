using System.Net;

namespace Tern.GameServer;

/// <summary>Carries a game's requests to a server in the same process, without a port.</summary>
/// <param name="server">The server.</param>
/// <param name="inline">Answers before the call returns, so that a test's time doesn't run away meanwhile.</param>
public sealed class EmbeddedHandler(WorldServer server, bool inline = false) : HttpMessageHandler
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var uri = request.RequestUri!;
        var body = request.Content == null ? [] : await request.Content.ReadAsByteArrayAsync(cancellationToken);
        var reply = inline
            ? server.Handle(uri.AbsolutePath, uri.Query, body)
            : await Task.Run(() => server.Handle(uri.AbsolutePath, uri.Query, body), cancellationToken);
        return new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(reply.Body), RequestMessage = request };
    }
}
