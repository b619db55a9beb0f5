using Harbor.Pbs;
using SQLite;

namespace tern.Game;

// Brings the waiting commands to the server, once a second and in their order.
public sealed partial class SCommandService
{
    private const int PassLimit = 30;
    private const int LongestWait = 5;
    private const int RemovalsThatMayFail = 9;

    private bool isSyncing;

    // Known to be: most seconds need no look into the database.
    private bool isEmpty;
    private bool offlineMode = true;
    private long retryIndex;
    private int removeErrorTimes;

    /// <summary>Milliseconds before the next pass, after replies that kept a command.</summary>
    public int PushDelay => (int)Math.Min(retryIndex, LongestWait) * 1000;

    /// <summary>Opens a new session after the server has forgotten this one; false when it didn't come to one.</summary>
    public Func<Task<bool>> Renew { get; set; } = static () => Task.FromResult(false);

    /// <summary>The login is over: the commands may go.</summary>
    public void Connect(long aAccountId) => offlineMode = false;

    /// <summary>Once a second. A pass that runs is left alone.</summary>
    public async Task Tick()
    {
        if (!Initialized || offlineMode || isSyncing) return;
        isSyncing = true;
        try
        {
            await PushCommands();
        }
        finally
        {
            isSyncing = false;
        }
    }

    /// <summary>One pass: the oldest commands, each after the reply to the one before.</summary>
    public async Task PushCommands()
    {
        if (isEmpty || !SNetwork.IsReachable) return;
        if (PushDelay > 0) await Delay(PushDelay);
        foreach (var command in GetCommands(PassLimit))
            if (!finished.ContainsKey(command.Id) && !await Push(command)) return;
        if (CommandCount() != 0) return;
        isEmpty = true;
        SServerState.OnQueueEmpty();
    }

    public int CommandCount()
    {
        try
        {
            return Database.ExecuteScalar<int>("select count(*) from cmds");
        }
        catch (SQLiteException)
        {
            return -1;
        }
    }

    /// <summary>Which kinds of commands wait.</summary>
    public IReadOnlyCollection<string> WaitingPaths() =>
        [.. Database.QueryScalars<string>("select distinct Cmd from cmds"), .. unwritten.Select(static command => command.Cmd)];

    public bool IsWaiting(string aPath) => Initialized && WaitingPaths().Contains(aPath);

    /// <summary>Logs the first waiting commands.</summary>
    public void ShowCommand()
    {
        var position = 0;
        foreach (var command in GetCommands(PassLimit)) logger.DebugFormat("{0}: {1} -> {2}", ++position, command.Id, command.Cmd);
    }

    public bool IsOnlyPauseCommand() => CommandCount() == 1 && GetCommands(1)[0].Cmd == SCommand.CMD_ACCOUNT_PAUSE;

    public bool RemoveCommand(SCommand? aCmd)
    {
        if (aCmd == null) return false;
        try
        {
            // A removal that is lost only repeats a command that the server knows.
            if (Database.Delete<SCommand>(aCmd.Id) != 1) return false;
            if (step != null) finished[aCmd.Id] = null;
            return true;
        }
        catch (SQLiteException error)
        {
            logger.Error($"Command Delete Error: {error.Message}");
            return false;
        }
    }

    /// <summary>True when every one has left the queue; one that stays keeps none of the others there.</summary>
    public bool RemoveCommands(List<SCommand> aCmds) => aCmds.Count(RemoveCommand) == aCmds.Count;

    /// <summary>Writes the table anew, after it has refused to let go of rows.</summary>
    public void RebuildCommands()
    {
        try
        {
            Database.Rebuild<SCommand>();
        }
        catch (SQLiteException error)
        {
            logger.Error($"Command Rebuild Error: {error.Message}");
        }
    }

    /// <summary>Sends one command and does what its reply asks for; false ends the pass.</summary>
    private async Task<bool> Push(SCommand command)
    {
        var reply = await Send(command);
        OnResponse(reply);
        // An order that was shipped before is what a purchase hears that was cut off after it.
        if (IsDelivered(reply.Code))
        {
            retryIndex = 0;
            OnCmdPush(command, reply);
            logger.DebugFormat("Push Command Success: {0} => {1}", command.Id, command.Cmd);
            return true;
        }
        if (IsDropped(reply.Code))
        {
            retryIndex = 0;
            if (!OnCmdPush(command, reply)) return ++removeErrorTimes <= RemovalsThatMayFail || Rebuild();
            removeErrorTimes = 0;
            Log("Failed", command, reply);
            return true;
        }
        retryIndex++;
        Log("Error", command, reply);
        if (offlineMode) EndWaits(reply);
        else if ((ERCode)reply.Code is ERCode.ErrSign or ERCode.ErrSession) await Renew();
        return false;
    }

    private static Task<PbResponse> Send(SCommand command) =>
        HarborService.Inst.SendRequest(command.Cmd, command.Args, command.At, RowOf(command)?.Timeout ?? 5, (command as SSentCommand)?.Voucher);

    private bool Rebuild()
    {
        removeErrorTimes = 0;
        RebuildCommands();
        return false;
    }

    private static void Log(string outcome, SCommand command, PbResponse reply) =>
        logger.ErrorFormat("Push Command {0}: {1} => {2}, Code = {3}, Msg = {4}", outcome, command.Id, command.Cmd, reply.Code, reply.ErrMsg);

    /// <summary>The server has decided against the command, and would again.</summary>
    private static bool IsDropped(int code) =>
        code > 1000 || (ERCode)code is ERCode.ErrParams or ERCode.CommandCommited or ERCode.WaitDev;

    private static SCommandRow? RowOf(SCommand command) => SCommandTable.All.GetValueOrDefault(command.Cmd);
}
