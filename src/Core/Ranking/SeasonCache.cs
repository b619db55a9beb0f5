using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// What the server told last of a ranking. It is at hand at once, also without a connection, and is fetched anew behind that.
/// What lies in its file is the server's message.
/// </summary>
/// <param name="aFile">In the player's folder.</param>
/// <param name="aFetch">Asks the server; none when it doesn't answer.</param>
/// <param name="aRows">What a message lists, in its order.</param>
public abstract class SeasonCache<TMessage, TRow>(string aFile, Func<Task<TMessage?>> aFetch, Func<TMessage, IEnumerable<TRow>> aRows) : ISeasonCache
    where TMessage : class, IMessage<TMessage>, new()
{
    private const int FreshFor = 61;

    private static readonly ILog logger = LogManager.GetLogger(typeof(SeasonCache<TMessage, TRow>));
    private static readonly MessageParser<TMessage> parser = new(static () => new TMessage());

    private Task refresh = Task.CompletedTask;
    private long fetchedAt;
    private bool isRead;

    // Counts the players: an answer for the one before is none for the next.
    private int owner;

    public event Action? Updated;

    /// <summary>The server has told of it, now or earlier.</summary>
    public bool IsKnown { get; private set; }

    protected TMessage Data { get; private set; } = new();

    protected IReadOnlyList<TRow> Rows { get; private set; } = [];

    public Task Open()
    {
        if (!isRead) Read();
        if (refresh.IsCompleted) refresh = Refresh();
        return IsKnown ? Task.CompletedTask : refresh;
    }

    public void Forget()
    {
        owner++;
        (fetchedAt, isRead, IsKnown) = (0, false, false);
        (Data, Rows, refresh) = (new TMessage(), [], Task.CompletedTask);
        SStorage.Inst.DeleteFile(aFile);
    }

    /// <summary>Puts together what is known and what has come; none when that brings nothing new.</summary>
    protected virtual TMessage? Merge(TMessage aFetched) => aFetched;

    private void Read()
    {
        isRead = true;
        if (SStorage.Inst.LoadFile(aFile, parser.ParseFrom) is { } stored) Take(stored);
    }

    private void Take(TMessage data) => (Data, Rows, IsKnown) = (data, [.. aRows(data)], true);

    private async Task Refresh()
    {
        var (now, asker) = (STime.ServerNowAt(), owner);
        if (now - fetchedAt is >= 0 and < FreshFor || !SPlayer.Inst.Connected) return;
        try
        {
            if (await aFetch() is not { } fetched || asker != owner) return;
            (fetchedAt, IsKnown) = (now, true);
            if (Merge(fetched) is not { } merged) return;
            Take(merged);
            Updated?.Invoke();
            SStorage.Inst.SaveFile(aFile, merged.ToByteArray());
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // What is known stays, and the next use asks again.
            logger.Error($"{aFile} could not be refreshed.", error);
        }
    }
}

/// <summary>A ranking that the game keeps at hand, of whatever kind.</summary>
public interface ISeasonCache
{
    /// <summary>The server has told something new.</summary>
    event Action? Updated;

    /// <summary>Refreshes it. Only who has nothing yet waits for the server.</summary>
    Task Open();

    /// <summary>The player goes, and with them what was seen as their rank.</summary>
    void Forget();
}
