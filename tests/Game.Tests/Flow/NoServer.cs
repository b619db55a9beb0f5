namespace Tern.Tests;

/// <summary>A line on which nobody answers.</summary>
internal sealed class NoServer : HttpMessageHandler
{
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        throw new HttpRequestException("nobody there");
}
