using Harbor.Pbs;

namespace tern.Game;

/// <summary>What the player changes about themselves, with the word that belongs to each outcome.</summary>
internal static class SAccountActions
{
    private const int Instruction = 1;

    private static SCommandService Commands => SCommandService.Inst;

    /// <summary>Shows what the server asks of the game, and when an answer keeps the player waiting.</summary>
    public static void Listen()
    {
        Commands.UpdateAsked += static code => (code == ERCode.HardUpdated ? SHardUpdateWindow.Open() : SSoftUpdateWindow.Open()).Forget();
        Commands.WaitedLong += static () => Tell("tip.pending");
    }

    /// <summary>
    /// Renames the player; false when nothing has changed. A plain name counts at once, and comes back when the server refuses it.
    /// </summary>
    public static async Task<bool> SetName(string aName)
    {
        var price = SPlayer.Inst.RenamePrice;
        var request = RequestSetName(aName);
        // What cannot be stored, or is refused here already, ends at once.
        if (request is { IsCompletedSuccessfully: true, Result: false }) return false;
        if (SPlayer.Inst.Name != aName)
        {
            await request;
            return true;
        }
        request.Forget();
        if (price > 0) SViewCtl.Inst.HallTopView.PlayCoinsEffect(-price);
        return true;
    }

    /// <summary>Changes the portrait at once. A refused one stays until the next login.</summary>
    public static async Task<bool> SetAvatar(string aAvatar)
    {
        var reply = await Commands.CmdAccountSetAvatar(aAvatar);
        if (reply is { Success: false, IsPending: false }) LogRefusal("Set Avatar Error", reply.PbResponse);
        return reply?.Success == true;
    }

    /// <summary>Asks a name of the player's own typing for what everybody else would see.</summary>
    /// <returns>The name to take, or none when there is nothing to change. A refused one is told.</returns>
    public static string? Read(string aTyped)
    {
        var name = aTyped.Trim();
        if (name.Length == 0 || name == SPlayer.Inst.Name) return null;
        if (SPlayerName.IsAllowed(name)) return name;
        Tell(SViewCtl.InputStrIsOK(name) ? "rename.nametip" : "tip.uncomfortable");
        return null;
    }

    /// <summary>
    /// Asks the server for something about the account. While there is no answer the player reads that it will come; it is asked
    /// once, and a late success still counts.
    /// </summary>
    private static async Task<bool> Ask<TReply>(SCommandRow row, Func<Task<CmdResponseMessage<TReply>?>> ask, string failure)
        where TReply : class, Google.Protobuf.IMessage<TReply>, new()
    {
        if (Commands.IsWaiting(row.Path))
        {
            Tell("setting.deleteuser.pending");
            return false;
        }
        var reply = await ask();
        if (reply == null) SViewCtl.Inst.addTip(failure + ".");
        else if (reply.IsPending) Tell("setting.deleteuser.pending");
        else if (!reply.Success) SViewCtl.Inst.addTip($"{failure}, Code={reply.PbResponse.Code}");
        return reply?.Success == true;
    }

    /// <summary>Keeps the account after all.</summary>
    public static Task<bool> Undelete() => Ask(SAccountCommands.Undelete, Commands.CmdAccountUnDelete, "Undelete Failed");

    /// <summary>Lets the account go, after some days in which it can come back.</summary>
    public static Task<bool> Delete() => Ask(SAccountCommands.Delete, Commands.CmdAccountDelete, "Delete Failed");

    /// <summary>
    /// The device forgets its player, of whom a copy stays: without room for it nothing happens. Whom the next start finds, the server
    /// decides.
    /// </summary>
    public static Task BeginAnew()
    {
        if (SLoginResult.TryBeginAnew()) return SLauncherCtl.Inst!.RestartGame();
        Tell("tip.notsaved");
        return Task.CompletedTask;
    }

    public static void Tell(string aKey) => SViewCtl.Inst.addTip(SLocalization.Inst.GetText(aKey));

    /// <summary>Brings a name to the server and does as it answers; false when there is nothing to ask.</summary>
    private static async Task<bool> RequestSetName(string aName)
    {
        if (await Commands.CmdAccountSetName(aName) is not { } reply) return false;
        if (reply.IsPending) return true;
        if (!reply.Success)
        {
            LogRefusal("Set Name Error", reply.PbResponse);
            Tell("rename.refused");
        }
        else if (reply.PbCmdResponse is { CmdCase: Instruction, IsTester: true })
        {
            STester.Inst.IsTester = STester.Inst.EnableTester = true;
            SLauncherCtl.Inst!.RestartGame().Forget();
        }
        return true;
    }

    private static void LogRefusal(string what, PbResponse reply) =>
        LogManager.GetLogger(typeof(SViewCtl)).DebugFormat(what + ": Code={0}, ErrMsg={1}", reply.Code, reply.ErrMsg);
}
