namespace tern.Game;

/// <summary>Where one game server is, and what it wants to be asked with.</summary>
public sealed class SServerParams
{
    public string Root { get; set; } = SHttp.Inside;
    public string AppSecret { get; set; } = "";
    public string InitApi { get; set; } = SSessionCommands.Login.Path;

    // The support chat.
    public string FeedbackAppId { get; set; } = "tern00";
    public string FeedbackAppSecret { get; set; } = "";

    /// <summary>Begins every text that is signed for it.</summary>
    public string FeedbackPrefix { get; set; } = "tern-helpdesk";
    public string FeedbackRoot { get; set; } = SHttp.Inside;
    public string FeedbackLoginApi { get; set; } = "/user/login";
    public string FeedbackSendApi { get; set; } = "/user/commit";
    public string FeedbackGetApi { get; set; } = "/user/feedbacksasc";

    /// <summary>The server that comes with the game and runs inside of it.</summary>
    public bool IsInside => Root == SHttp.Inside;

    /// <summary>On this machine, so that it needs no network.</summary>
    public bool IsLoopback => Uri.TryCreate(Root, UriKind.Absolute, out var uri) && uri.IsLoopback;
}
