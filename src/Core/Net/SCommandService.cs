using Google.Protobuf;
using SQLite;

namespace tern.Game;

/// <summary>
/// Mirrors the player's changes to the game server: each is numbered and kept in the database until the server has it,
/// so that play goes on without a connection.
/// </summary>
public sealed partial class SCommandService : SSingleton<SCommandService>
{
    private static SQLiteConnection Database => SServer.Inst.DBGame;

    /// <summary>Commands can be stored.</summary>
    public bool Initialized { get; private set; }

    public void Start()
    {
        Database.CreateTable<SCommand>();
        // A save that came back from its backup may be behind the rows: their numbers are taken.
        var last = Database.ExecuteScalar<long>("select ifnull(max(Id), 0) from cmds");
        if (SPlayer.Inst.CmdIndex < last)
            SPlayer.Inst.CmdIndex = last;
        Initialized = true;
        SConfigServer.Current.SetSettings = CmdSettingSet;
        logger.Debug("Start CommandService: offlineMode=True");
    }

    /// <summary>The next number. It is spent, whatever becomes of the command.</summary>
    public long GenCmdIndex()
    {
        var player = SPlayer.Inst;
        player.CmdIndex++;
        player.Save();
        return player.CmdIndex;
    }

    /// <summary>False when the command could not be kept: what it tells of must not happen then.</summary>
    public bool AddCommand(SCommand aCmd)
    {
        if (!Initialized)
            return false;
        try
        {
            Database.Insert(aCmd);
            return true;
        }
        catch (SQLiteException error)
        {
            logger.Error($"Command Save Error: {error.Message}");
            return false;
        }
    }

    public bool AddCommand(long aIndex, string aCmd, IMessage aArgs) =>
        Initialized && AddCommand(new SCommand(aIndex, aCmd, aArgs.ToByteArray()));

    /// <summary>Stores a command and makes its change; false when it is refused or cannot be stored, and then nothing has changed.</summary>
    public bool Do<TRequest>(SCommandRow<TRequest> aRow, TRequest aRequest) where TRequest : class, IMessage<TRequest>, new()
    {
        var player = SPlayer.Inst;
        if (aRow.Check(player, aRequest) != ECode.Succ) return false;
        if (!Queue(aRow.Path, aRequest) && !aRow.Tells) return false;
        if (!aRow.WithReply) aRow.Change(player, aRequest);
        player.Save();
        return true;
    }

    /// <summary>The waiting commands in their order.</summary>
    public SPool<SCommand> GetCommands(int aSkip, int aLimit) =>
        new(Database.Table<SCommand>().OrderBy(command => command.Id).Skip(aSkip).Take(aLimit));

    public SPool<SCommand> GetCommands(int aLimit) => GetCommands(0, aLimit);

    /// <summary>Forgets every waiting command.</summary>
    public void Reset()
    {
        Database.DropTable<SCommand>();
        Database.CreateTable<SCommand>();
        logger.Debug("Reset Commands");
    }

    /// <summary>Numbers a request, in the field that every queued one has, and stores it.</summary>
    private bool Queue(string path, IMessage request)
    {
        var index = GenCmdIndex();
        request.Descriptor.FindFieldByNumber(1).Accessor.SetValue(request, index);
        return AddCommand(index, path, request);
    }
}
