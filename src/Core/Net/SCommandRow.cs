using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// One kind of command: its path at the server and what it does to the player. The game and its server read the same row,
/// so that both sides change alike. A feature keeps its rows in its own folder and names them in <see cref="SCommandTable"/>.
/// </summary>
public abstract class SCommandRow(string aPath)
{
    public string Path { get; } = aPath;

    /// <summary>
    /// It tells of something that has happened in any case, as a win has: it counts even while its command cannot be
    /// stored. All others, purchases and claims, don't happen then.
    /// </summary>
    public bool Tells { get; init; }

    /// <summary>The player changes when the server agrees (a join, a paid order), not at once.</summary>
    public bool WithReply { get; init; }

    /// <summary>The same change without a command, for the server. What is refused changes nothing.</summary>
    public abstract ECode Apply(SPlayer aPlayer, ByteString aBody);
}

/// <param name="aPath">At the server.</param>
/// <param name="aDoes">Changes the player, from the request alone. None for a mere report.</param>
/// <param name="aCheck">Whether the rules allow it now. None where nothing is refused.</param>
public sealed class SCommandRow<TRequest>(string aPath, Action<SPlayer, TRequest>? aDoes = null, Func<SPlayer, TRequest, ECode>? aCheck = null)
    : SCommandRow(aPath) where TRequest : class, IMessage<TRequest>, new()
{
    private static readonly MessageParser<TRequest> parser = new(static () => new TRequest());

    public ECode Check(SPlayer aPlayer, TRequest aRequest) => aCheck?.Invoke(aPlayer, aRequest) ?? ECode.Succ;

    public void Change(SPlayer aPlayer, TRequest aRequest) => aDoes?.Invoke(aPlayer, aRequest);

    public override ECode Apply(SPlayer aPlayer, ByteString aBody)
    {
        var request = parser.ParseFrom(aBody);
        var code = Check(aPlayer, request);
        if (code == ECode.Succ) Change(aPlayer, request);
        return code;
    }
}
