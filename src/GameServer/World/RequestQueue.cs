using System.Threading.Channels;

namespace Tern.GameServer;

/// <param name="Path">Where it goes.</param>
/// <param name="Query">Holds the signature of the body.</param>
/// <param name="Body">The envelope.</param>
public readonly record struct ServerRequest(string Path, string Query, byte[] Body);

/// <summary>
/// Requests that wait for the world, in the order in which they came. To flush the disk takes longer than to answer, so all that
/// have come meanwhile are answered together and flushed once: a crowd is served as fast as a few are, and no thread stands in line.
/// </summary>
internal sealed class RequestQueue : IDisposable
{
    // The first of them waits for the last.
    private const int MostAtOnce = 32;

    private readonly Channel<(ServerRequest Request, TaskCompletionSource<ServerReply> Reply)> waiting =
        Channel.CreateUnbounded<(ServerRequest, TaskCompletionSource<ServerReply>)>(new UnboundedChannelOptions { SingleReader = true });
    private readonly Task work;

    /// <param name="answer">Has a reply for each request, and never fails.</param>
    public RequestQueue(Func<ServerRequest[], ServerReply[]> answer) => work = Task.Run(() => Work(answer));

    /// <summary>Ends without a reply when the world is closed.</summary>
    public Task<ServerReply> Add(ServerRequest request)
    {
        var reply = new TaskCompletionSource<ServerReply>(TaskCreationOptions.RunContinuationsAsynchronously);
        if (!waiting.Writer.TryWrite((request, reply))) reply.SetCanceled();
        return reply.Task;
    }

    /// <summary>Takes no more, and waits until all that have come are answered.</summary>
    public void Dispose()
    {
        waiting.Writer.TryComplete();
        work.GetAwaiter().GetResult();
    }

    private async Task Work(Func<ServerRequest[], ServerReply[]> answer)
    {
        var next = new List<(ServerRequest Request, TaskCompletionSource<ServerReply> Reply)>(MostAtOnce);
        while (await waiting.Reader.WaitToReadAsync())
        {
            for (next.Clear(); next.Count < MostAtOnce && waiting.Reader.TryRead(out var one);) next.Add(one);
            var replies = answer([.. next.Select(static one => one.Request)]);
            for (var i = 0; i < replies.Length; i++) next[i].Reply.SetResult(replies[i]);
        }
    }
}
