namespace tern.Game;

// What the server has confirmed stays for a while: a world that comes back from a copy has lost it.
public sealed partial class SCommandService
{
    private const int SentKeptFor = 30 * STime.SEC_PER_DAY;

    /// <summary>
    /// Sends anew what the server had and lacks, as it was then, so that it all comes to the same there. Here it has changed the player
    /// already.
    /// </summary>
    /// <param name="aKnown">The last command that the server has of this device.</param>
    /// <param name="aIsOld">This game comes from a copy itself: what waits in it goes first, too, before the server tells of the player.</param>
    /// <returns>How many were sent; none when it could not be finished.</returns>
    internal async Task<int?> CatchUp(long aKnown, bool aIsOld = false)
    {
        List<SCommand> missing = [];
        Try(() => missing = Database.Query<SCommand>("select * from sent where Id > ? order by Id", aKnown));
        if (aIsOld) missing.AddRange(GetCommands(int.MaxValue));
        foreach (var command in missing)
        {
            var reply = await Send(command);
            if (!IsDelivered(reply.Code) && !IsDropped(reply.Code)) return null;
            logger.DebugFormat("Push Command Again: {0} => {1}, Code = {2}", command.Id, command.Cmd, reply.Code);
            Leave(command, reply.Code);
        }
        return missing.Count;
    }

    /// <summary>A full disk keeps nobody from playing.</summary>
    private static void OpenSent() => Try(static () =>
    {
        Database.Execute("create table if not exists sent (Id integer primary key, Cmd text, At integer, Args blob)");
        Database.Execute("delete from sent where At < ?", STime.NowAt() - SentKeptFor);
    });

    /// <summary>Takes a command out of the queue, and remembers it when the server has done it.</summary>
    private bool Leave(SCommand command, int code)
    {
        if (IsDelivered(code)) Try(() => Database.Execute("insert or replace into sent select Id, Cmd, At, Args from cmds where Id = ?", command.Id));
        return RemoveCommand(command);
    }
}
