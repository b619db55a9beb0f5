using Google.Protobuf;
using Harbor.Pbs;

namespace tern.Game;

/// <summary>What became of a command whose caller waits.</summary>
/// <param name="aCmd">The command as it was stored.</param>
/// <param name="aPbResponse">The reply that decided about it.</param>
public sealed class CmdResponseMessage<T>(SCommand aCmd, PbResponse aPbResponse) where T : class, IMessage<T>, new()
{
    public static readonly MessageParser<T> Parser = new(static () => new T());

    public SCommand Cmd { get; } = aCmd;
    public PbResponse PbResponse { get; } = aPbResponse;

    public bool Success => PbResponse.Code == HarborService.Succeeded;

    /// <summary>The order is paid and delivered, now or by an earlier attempt.</summary>
    public bool VerifySuccess => SCommandService.IsDelivered(PbResponse.Code);

    /// <summary>
    /// Nothing is decided yet, only the wait is over: the command stays, and what its reply brings still comes. No failure
    /// may be told.
    /// </summary>
    public bool IsPending { get; init; }

    /// <summary>An empty message where the reply brings none.</summary>
    public T PbCmdResponse => Parser.ParseFrom(PbResponse.Content);
}

/// <summary>The reply to a request that is not stored.</summary>
public sealed class ResponseMessage<T>(PbResponse aPbResponse) where T : class, IMessage<T>, new()
{
    public static readonly MessageParser<T> Parser = new(static () => new T());

    public PbResponse PbResponse { get; } = aPbResponse;

    public bool Success => PbResponse.Code == HarborService.Succeeded;

    public T? PbCmdResponse => PbResponse.Content.IsEmpty ? null : Parser.ParseFrom(PbResponse.Content);
}
