using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// Takes what the server knows of the player, and never undoes what the player did since: a feature's part counts only while
/// none of its own commands waits. What was left out comes anew once the queue is empty.
/// </summary>
public static class SServerState
{
    private const string AccountCommands = "/api/tern/account/";
    private const string LevelCommands = "/api/tern/level/";

    private static readonly ILog logger = LogManager.GetLogger(typeof(SServerState));
    private static readonly SPerHost<Standing> hosts = new(static _ => new());

    /// <summary>
    /// The player is as the server had them at the login: what it had delivered by then is among their goods.
    /// </summary>
    public static bool IsWhole => hosts.Current.IsWhole;

    /// <summary>Takes the whole state, at a login that finds no command waiting.</summary>
    public static void TakeAll(PbGameData aPbData)
    {
        SPlayer.Inst.Setup(aPbData, false);
        SPlayerFeatures.Setup(aPbData);
        hosts.Current.IsWhole = true;
    }

    /// <summary>Takes the account, at a login while commands wait.</summary>
    public static void Connect(PbGameData aPbData)
    {
        SPlayer.Inst.Connect(aPbData, !SCommandService.Inst.WaitingPaths().Any(static path => path.StartsWith(AccountCommands, StringComparison.Ordinal)
            && path is not (SCommand.CMD_ACCOUNT_PAUSE or SCommand.CMD_ACCOUNT_RESUME)));
        (hosts.Current.HasLeftOut, hosts.Current.IsWhole) = (true, false);
        SetupGameData(aPbData);
    }

    /// <summary>Takes what the server runs, from the reply to a command.</summary>
    public static void SetupGameData(PbGameData? aPbData)
    {
        if (aPbData == null) return;
        if (aPbData.Union is { } union) SPlayer.Inst.SetupUnion(union);
        var waiting = SCommandService.Inst.WaitingPaths();
        SPlayerFeatures.Setup(aPbData, feature => feature.IsOnline && IsCurrent(feature, waiting));
        SPlayer.Inst.Save();
    }

    /// <summary>Takes the lives that others have sent, from the reply to a command.</summary>
    public static void SyncPlayerData(PbSyncPlayer? aPbData)
    {
        if (aPbData == null) return;
        SPlayer.Inst.Sync(aPbData);
        SPlayer.Inst.Save();
    }

    /// <summary>Whether the reply to a load is as new as what the game holds of that feature.</summary>
    /// <param name="aPath">Of the load.</param>
    /// <param name="aAsked">The last command when it was sent: what the player has done since is newer than the answer.</param>
    internal static bool CanTake(string aPath, long? aAsked = null)
    {
        // At the server nothing ever waits.
        if (!SCommandService.Inst.Initialized) return true;
        var owner = SPlayerFeatures.All.FirstOrDefault(feature => feature.Commands.Length > 0 && aPath.StartsWith(feature.Commands, StringComparison.Ordinal));
        return owner == null || ((aAsked ?? SPlayer.Inst.CmdIndex) == SPlayer.Inst.CmdIndex && IsCurrent(owner, SCommandService.Inst.WaitingPaths()));
    }

    /// <summary>
    /// Whether the server's record of the union is as new as the game's: a union that was left, or a life that was given,
    /// is not undone by a reply to something older.
    /// </summary>
    internal static bool CanTakeUnion()
    {
        if (!SCommandService.Inst.Initialized) return true;
        var waiting = SCommandService.Inst.WaitingPaths().Where(static path =>
            path.StartsWith(SUnionCommands.Paths, StringComparison.Ordinal) && path != SCommand.CMD_UNION_LOAD).ToList();
        if (waiting.Count == 0) return true;
        hosts.Current.HasLeftOut = true;
        // At a start an old record is better than none.
        return SPlayer.Inst.Union == null && !waiting.Any(static path => path is SCommand.CMD_UNION_LEAVE or SCommand.CMD_UNION_DISMISS);
    }

    /// <summary>Takes the configurations that a reply carries. One that cannot be read changes nothing.</summary>
    public static void TakeConfigs(ByteString aCommon)
    {
        if (aCommon.IsEmpty) return;
        try
        {
            var common = PbCommonResponse.Parser.ParseFrom(aCommon);
            // The session tells the server which one the game holds, or each reply would bring it again.
            if (SGameConfig.Inst.Update(common.GameConfig))
            {
                HarborService.Inst.SetConfig(SServer.Inst.SelectServerConfig);
                SIapMgr.Inst.Offer(SPurchaseMgr.Inst.GetSkus());
            }
            SServerConfig.Inst.Update(common.ServerConfig);
        }
        catch (InvalidProtocolBufferException error)
        {
            logger.Error("A pushed configuration cannot be read.", error);
        }
    }

    /// <summary>The server has every command: one more brings all that was left out.</summary>
    internal static void OnQueueEmpty()
    {
        if (!hosts.Current.HasLeftOut) return;
        hosts.Current.HasLeftOut = false;
        SCommandService.Inst.CmdResume();
    }

    private static bool IsCurrent(IPlayerFeature feature, IReadOnlyCollection<string> waiting)
    {
        // What changes the player only with its reply makes nothing older.
        var isCurrent = !waiting.Any(path => IsOf(feature, path) && SCommandTable.All.GetValueOrDefault(path) is not { WithReply: true });
        hosts.Current.HasLeftOut |= !isCurrent;
        return isCurrent;
    }

    private static bool IsOf(IPlayerFeature feature, string path) =>
        (feature.Commands.Length > 0 && path.StartsWith(feature.Commands, StringComparison.Ordinal))
        || (feature is ILevelEvent && path.StartsWith(LevelCommands, StringComparison.Ordinal));

    private sealed class Standing
    {
        /// <summary>Something newer waited to be sent, and a part of what the server told was not taken.</summary>
        public bool HasLeftOut;
        public bool IsWhole;
    }
}
