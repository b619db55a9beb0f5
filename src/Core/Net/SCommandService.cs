using Google.Protobuf;
using SQLite;

namespace tern.Game;

/// <summary>
/// Mirrors the player's changes to the game server: each is numbered and kept in the database until the server has it,
/// so that play goes on without a connection. A change and its command are one step on the disk.
/// </summary>
public sealed partial class SCommandService : SSingleton<SCommandService>
{
    // Commands of changes that have happened but could not be written. The next step takes them along.
    private readonly List<SCommand> unwritten = [];

    // Commands of the step that is being made; none between two steps.
    private List<SCommand>? step;

    // Commands that could not be taken out of the database, with the vouchers of those that are done. Sent again, their replies would count twice.
    private readonly Dictionary<long, byte[]?> finished = [];

    private static SDatabase Database => SServer.Inst.DBGame;

    /// <summary>Commands can be stored.</summary>
    public bool Initialized { get; private set; }

    public void Start()
    {
        Database.CreateTable<SCommand>();
        Database.CreateTable<SSaveCopy>();
        OpenSent();
        // A save that came back from its backup may be behind the rows: their numbers are taken.
        var last = Database.ExecuteScalar<long>("select ifnull(max(Id), 0) from cmds");
        if (SPlayer.Inst.CmdIndex < last)
            (SPlayer.Inst.CmdIndex, SPlayer.Inst.ServerKnowsMore) = (last, true);
        Initialized = true;
        SConfigServer.Current.SetSettings = CmdSettingSet;
        SConfigServer.Current.SyncConfig = SyncConfig;
        logger.Debug("Start CommandService: offlineMode=True");
    }

    /// <summary>
    /// Stores a command and makes its change. False when the rules refuse it or it cannot be stored: then nothing has
    /// changed. Callers use the named operations that each feature has for its rows: one that nobody waits for tells whether it
    /// was done, the others bring the reply.
    /// </summary>
    private bool Do<TRequest>(SCommandRow<TRequest> aRow, TRequest aRequest) where TRequest : class, IMessage<TRequest>, new()
    {
        SPlayer.Inst.OnActive();
        if (aRow.Check(SPlayer.Inst, aRequest) != ECode.Succ) return false;
        var done = false;
        InOneStep(() =>
        {
            done = Store(aRow.Path, aRequest, aRow.HasHappened);
            if (done && !aRow.WithReply) aRow.Change(SPlayer.Inst, aRequest);
        });
        return done;
    }

    /// <summary>
    /// Makes several changes and their commands one step on the disk, with the player as they are after it. What has
    /// happened stays also when the disk refuses it.
    /// </summary>
    public void InOneStep(Action aChanges)
    {
        if (step != null || !Initialized)
        {
            aChanges();
            return;
        }
        var (player, before, leaving) = (SPlayer.Inst, unwritten.ToArray(), finished.ToArray());
        var (begun, made, kept) = (false, false, false);
        isEmpty &= before.Length == 0;
        step = [.. before];
        unwritten.Clear();
        try
        {
            kept = Try(() => Database.InOneStep(() =>
            {
                foreach (var command in before) Database.InsertOrReplace(command);
                foreach (var (id, voucher) in leaving)
                {
                    Remember(id, voucher);
                    Database.Delete<SCommand>(id);
                }
                Make();
                // A part of the step, or it would be kept alone where a failure has ended that.
                Database.InOneStep(() => Database.InsertOrReplace(new SSaveCopy { Data = player.TakeSave().ToByteArray() }));
            }), isOurs: () => made || !begun);
            // The disk refused even the beginning.
            if (!begun) Make();
        }
        catch
        {
            unwritten.InsertRange(0, before);
            step = null;
            throw;
        }
        if (kept)
        {
            finished.Clear();
            SServer.Inst.FlushToDisk();
        }
        else unwritten.InsertRange(0, step);
        step = null;
        player.OnKept(kept && unwritten.Count == 0);

        void Make()
        {
            begun = player.IsChanging = true;
            try
            {
                aChanges();
                made = true;
            }
            finally
            {
                player.IsChanging = false;
            }
        }
    }

    /// <summary>Writes the player into the database, and what could not be written before.</summary>
    public void SavePlayer() => InOneStep(static () => { });

    /// <summary>The next number. It is spent, whatever becomes of the command.</summary>
    public long GenCmdIndex() => ++SPlayer.Inst.CmdIndex;

    /// <summary>False when the command could not be kept: what it tells of must not happen then.</summary>
    public bool AddCommand(SCommand aCmd)
    {
        if (!Initialized || !Try(() => Database.InOneStep(() => Database.Insert(aCmd)))) return false;
        isEmpty = false;
        if (step == null) SServer.Inst.FlushToDisk();
        step?.Add(aCmd);
        return true;
    }

    public bool AddCommand(long aIndex, string aCmd, IMessage aArgs) =>
        Initialized && AddCommand(new SCommand(aIndex, aCmd, aArgs.ToByteArray()));

    /// <summary>The waiting commands in their order.</summary>
    public SPool<SCommand> GetCommands(int aSkip, int aLimit) =>
        new(Database.Query<SCommand>("select * from cmds order by Id limit ? offset ?", aLimit, aSkip));

    public SPool<SCommand> GetCommands(int aLimit) => GetCommands(0, aLimit);

    /// <summary>Forgets every waiting command.</summary>
    public void Reset()
    {
        unwritten.Clear();
        finished.Clear();
        Try(static () => Database.Execute("insert or replace into sent (Id, Cmd, At) select Id, Cmd, At from cmds"));
        Database.Clear<SCommand>();
        logger.Debug("Reset Commands");
    }

    /// <summary>Forgets the player with their commands, in one step: neither may come back alone.</summary>
    public void Wipe() => Database.InOneStep(() =>
    {
        Reset();
        Database.Clear<SSaveCopy>();
        LeaveSent();
        OpenSent();
    });

    /// <summary>Salts travel with the same bits as a signed number.</summary>
    private static int ToSigned(uint salt) => unchecked((int)salt);

    /// <summary>Numbers a request, in the field that every queued one has, and stores it.</summary>
    /// <param name="path">At the server.</param>
    /// <param name="request">Gets the number.</param>
    /// <param name="hasHappened">It tells of something that counts in any case: it waits in memory while the disk refuses it.</param>
    private bool Store(string path, IMessage request, bool hasHappened = false)
    {
        var index = GenCmdIndex();
        request.Descriptor.FindFieldByNumber(1).Accessor.SetValue(request, index);
        if (AddCommand(index, path, request)) return true;
        if (hasHappened) unwritten.Add(new SCommand(index, path, request.ToByteArray()));
        return hasHappened;
    }

    /// <param name="work">May be refused by the disk.</param>
    /// <param name="isOurs">False where the failure is that of a change, which its caller must hear of.</param>
    private static bool Try(Action work, Func<bool>? isOurs = null)
    {
        try
        {
            work();
            return true;
        }
        catch (SQLiteException error) when (isOurs?.Invoke() ?? true)
        {
            // It is tried again each second.
            if (!SPlayer.Inst.IsUnsaved) logger.Error($"Command Save Error: {error.Message}");
            return false;
        }
    }
}
