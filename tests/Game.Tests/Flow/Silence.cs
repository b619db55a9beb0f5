using System.Net;

namespace Tern.Tests;

/// <summary>A line on which nothing is heard, until it breaks.</summary>
internal sealed class Silence : HttpMessageHandler
{
    private readonly TaskCompletionSource<HttpResponseMessage> answer = new();

    public void Break() => answer.TrySetResult(new HttpResponseMessage(HttpStatusCode.ServiceUnavailable));

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) => answer.Task.WaitAsync(cancellationToken);
}
