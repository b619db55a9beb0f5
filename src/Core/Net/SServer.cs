using SQLite;

namespace tern.Game;

/// <summary>The chosen game server. Everything that the game writes lies in a folder of its own for each server.</summary>
public sealed class SServer : SSingleton<SServer>
{
    public const string Official = "s1";
    private const string DatabaseName = "game.db";

    private static readonly SPerHost<SServerList> servers = new(static host => SServerList.Load(host.Folders.Data));

    private readonly CfgHarbor cfg = new();
    private SQLiteConnection? database;

    /// <summary>Chosen once for a run, before <see cref="Init"/>.</summary>
    public string SelectServerUid { get => field.Length > 0 ? field : servers.Current.Use; set; } = "";

    public bool IsOfficial => SelectServerUid == Official;

    public static bool HasDatabase => SStorage.Inst.FileExists(DatabaseName);

    /// <summary>Every known server by its uid.</summary>
    public static Dictionary<string, SServerParams> Servers => servers.Current.Servers;

    public SServerParams SelectServer => Servers[SelectServerUid];

    /// <summary>What the session needs of the chosen server, with the configuration that the game holds now.</summary>
    public CfgHarbor SelectServerConfig
    {
        get
        {
            var (server, version) = (SelectServer, SGameConfig.Inst.Version);
            (cfg.rootUrl, cfg.initApi, cfg.appSecret, cfg.appUid) = (server.Root, server.InitApi, server.AppSecret, SAppFacts.AppId);
            (cfg.configVersion, cfg.configAt) = (version.V, version.At);
            cfg.isTester = STester.Inst.IsTester;
            return cfg;
        }
    }

    /// <summary>The one connection to the server's database: waiting commands, level records, analytics.</summary>
    public SQLiteConnection DBGame => database ??= SDatabase.Open(SStorage.Inst.GetPath(DatabaseName));

    /// <summary>
    /// Writes without waiting for the disk, for what may be lost with the current: it is only done again then.
    /// </summary>
    public T Lightly<T, TState>(Func<SQLiteConnection, TState, T> aWrite, TState aState)
    {
        var connection = DBGame;
        if (connection.IsInTransaction) return aWrite(connection, aState);
        connection.Execute("PRAGMA synchronous=NORMAL");
        try
        {
            return aWrite(connection, aState);
        }
        finally
        {
            connection.Execute("PRAGMA synchronous=FULL");
        }
    }

    /// <summary>Opens the server's folder and loads what the game knows of it.</summary>
    public async Task Init()
    {
        SStorage.Inst.SetFolder(SelectServerUid);
        // By it the server that comes with the game knows this device again.
        SDevice.AttributionId = static () => SDefine.CUID;
        database?.Dispose();
        database = SDatabase.Open(SStorage.Inst.GetPath(DatabaseName));
        SCommon.Inst.IsEnableFacebookEvent = SCommon.Inst.IsEnableAdjustEvent = SCommon.Inst.IsEnableFirebaseEvent = IsOfficial;
        STester.Inst.Init();
        await While(SServerConfig.Inst.Load());
        await While(SDefaultLevelVersionPackage.Inst.Load());
        await While(SLevelVersionPackage.Inst.Load());
        await While(SGameConfig.Inst.Load());
    }

    protected override void onDispose()
    {
        database?.Dispose();
        database = null;
    }
}
