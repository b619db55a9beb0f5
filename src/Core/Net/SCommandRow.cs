using Google.Protobuf;

namespace tern.Game;

/// <summary>How a command reaches the server.</summary>
public enum ECommandWay
{
    /// <summary>Stored and sent in its order; nobody waits.</summary>
    Queued,

    /// <summary>Stored and sent in its order; the caller waits for the reply.</summary>
    Awaited,

    /// <summary>Sent at once, and lost when it doesn't arrive. It changes nothing.</summary>
    Direct,
}

/// <summary>
/// One kind of command: its path at the server and what it does to the player. The game and its server read the same row,
/// so that both sides change alike. A feature keeps its rows in its own folder and names them in <see cref="SCommandTable"/>.
/// </summary>
public abstract class SCommandRow(string aPath)
{
    /// <summary>Room for what a store or a platform vouches with.</summary>
    internal const int LongestProof = 10_000;

    public string Path { get; } = aPath;

    public ECommandWay Way { get; init; }

    /// <summary>Seconds that one attempt may take.</summary>
    public int Timeout { get; init; } = 5;

    /// <summary>The letters of its longest text. More than a game sends is refused.</summary>
    public int LongestText { get; init; } = 100;

    /// <summary>
    /// It tells of something that has happened in any case, as a win has: it counts even while its command cannot be
    /// stored. All others, purchases and claims, don't happen then.
    /// </summary>
    public bool HasHappened { get; init; }

    /// <summary>The player changes when the server agrees (a join, a paid order), not at once.</summary>
    public bool WithReply { get; init; }

    /// <summary>It holds what a game sends, and no more. This comes before anything else is asked of it.</summary>
    public abstract bool Fits(ByteString aBody);

    /// <summary>The same change without a command, for the server. What is refused changes nothing.</summary>
    public abstract ECode Apply(SPlayer aPlayer, ByteString aBody);

    /// <summary>An empty reply of its kind; none where the code says all.</summary>
    public virtual IMessage? NewReply() => null;

    /// <summary>The server has refused for good what was changed at once: makes it undone.</summary>
    internal virtual void TakeBack(SPlayer aPlayer, ByteString aBody)
    {
    }

    /// <summary>What a good reply changes: at the game when it arrives, at the server when it is given.</summary>
    public virtual void Take(SPlayer aPlayer, ByteString aBody, IMessage aReply)
    {
    }
}

/// <param name="aPath">At the server.</param>
/// <param name="aDoes">Changes the player, from the request alone. None for a mere report.</param>
/// <param name="aCheck">Whether the rules allow it now. None where nothing is refused.</param>
public class SCommandRow<TRequest>(string aPath, Action<SPlayer, TRequest>? aDoes = null, Func<SPlayer, TRequest, ECode>? aCheck = null)
    : SCommandRow(aPath) where TRequest : class, IMessage<TRequest>, new()
{
    public static readonly MessageParser<TRequest> Requests = new(static () => new TRequest());

    /// <summary>It holds the messages without which it tells nothing. Those that the game sends always do.</summary>
    public Func<TRequest, bool> IsWhole { get; init; } = static _ => true;

    /// <summary>Gives back what the change took, when the server refuses it for good. None where the next login is early enough.</summary>
    public Action<SPlayer, TRequest>? GivesBack { get; init; }

    public ECode Check(SPlayer aPlayer, TRequest aRequest) =>
        !Fits(aRequest) ? ECode.ConditionNotMet : aCheck?.Invoke(aPlayer, aRequest) ?? ECode.Succ;

    public void Change(SPlayer aPlayer, TRequest aRequest) => aDoes?.Invoke(aPlayer, aRequest);

    internal override void TakeBack(SPlayer aPlayer, ByteString aBody) => GivesBack?.Invoke(aPlayer, Requests.ParseFrom(aBody));

    public override bool Fits(ByteString aBody) => Fits(Requests.ParseFrom(aBody));

    public override ECode Apply(SPlayer aPlayer, ByteString aBody)
    {
        var request = Requests.ParseFrom(aBody);
        var code = Check(aPlayer, request);
        if (code == ECode.Succ) Change(aPlayer, request);
        return code;
    }

    private bool Fits(TRequest aRequest) => SRequestSize.Fits(aRequest, LongestText) && IsWhole(aRequest);
}

/// <param name="aPath">At the server.</param>
/// <param name="aDoes">Changes the player, from the request alone. None for a mere report.</param>
/// <param name="aCheck">Whether the rules allow it now. None where nothing is refused.</param>
/// <param name="aTakes">Changes the player by what a good reply brings, as a new instance of an event.</param>
public sealed class SCommandRow<TRequest, TReply>(string aPath, Action<SPlayer, TRequest>? aDoes = null,
    Func<SPlayer, TRequest, ECode>? aCheck = null, Action<SPlayer, TRequest, TReply>? aTakes = null)
    : SCommandRow<TRequest>(aPath, aDoes, aCheck)
    where TRequest : class, IMessage<TRequest>, new() where TReply : class, IMessage<TReply>, new()
{
    public override IMessage NewReply() => new TReply();

    public override void Take(SPlayer aPlayer, ByteString aBody, IMessage aReply) =>
        aTakes?.Invoke(aPlayer, Requests.ParseFrom(aBody), (TReply)aReply);
}
