namespace tern.Game;

/// <summary>What the session needs to know of the chosen server and of this game.</summary>
public sealed class CfgHarbor
{
    /// <summary>Paths follow as they are.</summary>
    public string rootUrl = "";

    /// <summary>The path of the handshake.</summary>
    public string initApi = "";

    public long appUid;

    /// <summary>Signs the handshake while the device has no account. Never logged.</summary>
    public string appSecret = "";

    /// <summary>The version of the game configuration, by which the server knows whether to send a newer one.</summary>
    public string configVersion = "";

    public long configAt;
    public bool isTester;
    public int appBuild;
    public int contentVersion;
}
