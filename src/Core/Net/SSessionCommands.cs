namespace tern.Game;

/// <summary>What belongs to the session: its login, and the events that the game collects.</summary>
public static class SSessionCommands
{
    /// <summary>Travels within the handshake.</summary>
    public static readonly SCommandRow<PbLoginRequest, PbLoginResponse> Login = new("/api/tern/root/login") { Way = ECommandWay.Direct, Timeout = 30 };

    public static readonly SCommandRow<PbLogCommitRequest, PbLogCommitResponse> CommitLogs = new("/api/tern/log/commit") { Way = ECommandWay.Direct };
}
