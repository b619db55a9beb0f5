namespace tern.Game;

/// <summary>Shows messages of the game outside of its window.</summary>
public interface INotifier
{
    bool HasPermission { get; }

    /// <summary>The custom data of the message that brought the player here, if one did.</summary>
    string? OpenedWith { get; }

    void Init();

    /// <summary>An empty answer grants it; anything else says why not.</summary>
    Task<string> RequestPermission();

    /// <param name="aDelay">Seconds from now.</param>
    /// <param name="aRepeat">Seconds between two showings, 0 for one alone.</param>
    /// <param name="aTitle">Its headline.</param>
    /// <param name="aBody">Its text.</param>
    /// <param name="aData">Comes back when the player opens it.</param>
    void Schedule(int aDelay, int aRepeat, string aTitle, string aBody, string? aData);

    void CancelAll();
}
