using Google.Protobuf;

namespace Tern.GameServer;

/// <summary>What the server does for one path beyond its row in <see cref="SCommandTable"/>.</summary>
public abstract class ServerAnswer(string path)
{
    public string Path { get; } = path;

    /// <summary>Before the row's own check: what only the server knows, as a window that is closed or a union that is full.</summary>
    internal abstract ECode Check(ServerCall call);

    /// <summary>After the change: what is sent back. None for the row's empty reply.</summary>
    internal abstract IMessage? Reply(ServerCall call);

    /// <param name="row">The path.</param>
    /// <param name="reply">
    /// Changes what the world shares and makes the reply; none for an empty one. What the row takes from the reply changes the
    /// account, too.
    /// </param>
    /// <param name="check">Refuses before anything has changed.</param>
    public static ServerAnswer To<TRequest, TReply>(SCommandRow<TRequest, TReply> row, Func<ServerCall, TRequest, TReply?> reply,
        Func<ServerCall, TRequest, ECode>? check = null)
        where TRequest : class, IMessage<TRequest>, new() where TReply : class, IMessage<TReply>, new() =>
        new Typed<TRequest>(row.Path, reply, check);

    /// <param name="row">The path.</param>
    /// <param name="done">Changes what the world shares.</param>
    /// <param name="check">Refuses before anything has changed.</param>
    public static ServerAnswer To<TRequest>(SCommandRow<TRequest> row, Action<ServerCall, TRequest>? done = null,
        Func<ServerCall, TRequest, ECode>? check = null) where TRequest : class, IMessage<TRequest>, new() =>
        new Typed<TRequest>(row.Path, (call, request) =>
        {
            done?.Invoke(call, request);
            return null;
        }, check);

    private sealed class Typed<TRequest>(string path, Func<ServerCall, TRequest, IMessage?> reply, Func<ServerCall, TRequest, ECode>? check)
        : ServerAnswer(path) where TRequest : class, IMessage<TRequest>, new()
    {
        internal override ECode Check(ServerCall call) => check?.Invoke(call, Read(call)) ?? ECode.Succ;

        internal override IMessage? Reply(ServerCall call) => reply(call, Read(call));

        private static TRequest Read(ServerCall call) => SCommandRow<TRequest>.Requests.ParseFrom(call.Body);
    }
}
