using Google.Protobuf;
using SQLite;

namespace tern.Game;

/// <summary>
/// Keeps the game's own analytics events until the server has them, ten at a time. They lie in memory and in the database,
/// so that they outlive the run.
/// </summary>
public sealed class SLogService : SSingleton<SLogService>
{
    private const int PUSH_BATCH_MAX = 10;
    private const int PUSH_INTERVAL = 2;
    private const int LongestWait = 5;

    // Where nobody collects them, as at a server, they must not pile up.
    private const int WithoutHome = 200;

    private long accountId;
    private bool offlineMode = true;
    private bool isSyncing;
    private bool isRebuilt;
    private int sleepTime;
    private int retryTimes;

    public long InitTimestamp { get; private set; }

    public long LogIndex { get; private set; }

    public bool Initialized { get; private set; }

    /// <summary>What the server doesn't have yet, in the order in which it happened.</summary>
    public SPool<SLog> CacheLogs { get; } = [];

    private static SDatabase Database => SServer.Inst.DBGame;

    /// <summary>The server is chosen and its database open: events that earlier runs have left come back.</summary>
    public void Init()
    {
        SNetwork.OnNetworkStatusChange -= OnNetworkStatusChange;
        SNetwork.OnNetworkStatusChange += OnNetworkStatusChange;
        if (Initialized) return;
        Initialized = true;
        InitTimestamp = STime.ServerNowAt();
        LogIndex = 0;
        Try("Load", () =>
        {
            Database.CreateTable<SLog>();
            var known = CacheLogs.Select(static log => log.Uid).ToHashSet();
            CacheLogs.InsertRange(0, Database.Query<SLog>("select * from logs order by ActionAt, \"Index\"").Where(log => !known.Contains(log.Uid)));
        });
        logger.DebugFormat("Log Service Inited. CacheLogCount = {0}", CacheLogs.Count);
    }

    /// <summary>The login is over: events may go.</summary>
    public void Connect(long aAccountId) => (accountId, offlineMode) = (aAccountId, false);

    public void SetAccountId(long aAccountId) => accountId = aAccountId;

    public static SLog CreateLog(string aName)
    {
        var service = Inst;
        service.LogIndex++;
        return new SLog
        {
            Uid = SUtil.GUID(),
            Name = aName,
            ActionAt = STime.NowAt(),
            AccountId = service.accountId,
            IndexAt = service.InitTimestamp,
            Index = service.LogIndex,
        }.AddParameter("cuid", SDefine.CUID).AddParameter("adjustUid", SDevice.AdjustUid).AddParameter("version", SAppFacts.FullVersion)
            .AddParameter("indexAt", service.InitTimestamp).AddParameter("index", service.LogIndex);
    }

    /// <summary>Reports a failure that the game got over.</summary>
    public static void CatchError(Exception aError) => CreateLog("catchError").AddParameter("message", aError.Message)
        .AddParameter("source", aError.Source).AddParameter("stackTrace", aError.StackTrace).Commit();

    /// <summary>True when the event is stored; it is sent in this run in any case.</summary>
    public bool AddLog(SLog aLog)
    {
        CacheLogs.Add(aLog);
        if (Initialized) return Save(aLog) || (Rebuild() && Save(aLog));
        if (CacheLogs.Count > WithoutHome) CacheLogs.Dequeue();
        return false;
    }

    public bool AddLog(string aName, IEnumerable<KeyValuePair<string, string>> aParameters) => AddLog(CreateLog(aName).AddParameters(aParameters));

    /// <summary>Once a second: every other time a few events go, many at once.</summary>
    public async Task Tick()
    {
        if (!Initialized || offlineMode) return;
        sleepTime++;
        if (isSyncing || (CacheLogs.Count < PUSH_BATCH_MAX && sleepTime < PUSH_INTERVAL)) return;
        isSyncing = true;
        sleepTime = 0;
        try
        {
            await PushLogs();
        }
        finally
        {
            isSyncing = false;
        }
    }

    public List<SLog> GetLogs(int aLimit) => [.. CacheLogs.Take(aLimit)];

    public bool RemoveLog(SLog aLog) => RemoveLogs([aLog]);

    /// <summary>True when every one has left the database, too.</summary>
    public bool RemoveLogs(List<SLog> aLogs)
    {
        foreach (var log in aLogs) CacheLogs.Remove(log);
        var removed = 0;
        return Try("Delete", () => removed = aLogs.Sum(static log => Database.Delete<SLog>(log.Uid)))
            && removed == aLogs.Count;
    }

    public void Reset()
    {
        if (!Initialized) return;
        CacheLogs.Clear();
        Try("Reset", static () => Database.DeleteAll<SLog>());
        logger.Debug("Reset Logs");
    }

    protected override void onDispose() => SNetwork.OnNetworkStatusChange -= OnNetworkStatusChange;

    private async Task PushLogs()
    {
        if (!SNetwork.IsReachable || GetLogs(PUSH_BATCH_MAX) is not { Count: > 0 } batch) return;
        var request = new PbLogCommitRequest { Logs = { batch.Select(static log => log.ToPbData()) } };
        var reply = await HarborService.Inst.SendRequest(SSessionCommands.CommitLogs.Path, request.ToByteArray(), 0, SSessionCommands.CommitLogs.Timeout);
        if (reply.Code == HarborService.Succeeded)
        {
            retryTimes = 0;
            RemoveLogs(batch);
            logger.DebugFormat("Commits Log Success: Count={0}", batch.Count);
            return;
        }
        if (HarborService.IsAnswer(reply.Code))
        {
            // The server doesn't want them, but perhaps the next ones.
            CacheLogs.RemoveAll(batch.Contains);
            CacheLogs.AddRange(batch);
        }
        var delay = Math.Min(++retryTimes / 10, LongestWait);
        logger.ErrorFormat("Commits Log Error: Count={0}, Code = {1}, Msg = {2}, RetryTimes = {3}, DelaySeconds = {4}",
            batch.Count, reply.Code, reply.ErrMsg, retryTimes, delay);
        if (delay > 0) await Delay(delay * 1000);
    }

    private static bool Save(SLog log) => Try("Save", () => Database.Insert(log));

    /// <summary>Once in a run: against a full disk it would help no more the next time.</summary>
    private bool Rebuild()
    {
        if (isRebuilt) return false;
        isRebuilt = true;
        return Try("Rebuild", static () => Database.Rebuild<SLog>());
    }

    private void OnNetworkStatusChange(ENetworkStatus aPrevStatus, ENetworkStatus aNewStatus)
    {
        if (aPrevStatus != ENetworkStatus.NotRechable) return;
        retryTimes = 0;
        logger.Debug("Network Reachable, Reset retry times");
    }

    private static bool Try(string what, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (SQLiteException error)
        {
            logger.Error($"Log {what} Error: {error.Message}");
            return false;
        }
    }
}
