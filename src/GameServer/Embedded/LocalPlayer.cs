namespace Tern.GameServer;

/// <summary>The player on this device at the moment of a login, as their game knows them.</summary>
/// <param name="Save">All of them.</param>
/// <param name="LastIndex">The last command that is among it.</param>
/// <param name="ServerKnowsMore">The world knows more of them: a save was lost, or a reply was of no use.</param>
/// <param name="IsWaiting">Commands are still to come: from them the world learns by itself what it lacks.</param>
public sealed record LocalPlayer(PbSave Save, long LastIndex, bool ServerKnowsMore, bool IsWaiting)
{
    public long AccountId => Save.Player.AccountId;

    /// <summary>Looks at the current host, on its own thread: there the player stands still. None before there is one.</summary>
    public static LocalPlayer? Take()
    {
        if (!SPlayer.Exist()) return null;
        var (player, commands) = (SPlayer.Inst, SCommandService.Inst);
        // The login drops a lonely pause: it changes nothing.
        var isPaused = commands.Initialized && commands.IsOnlyPauseCommand();
        return new LocalPlayer(player.TakeSave(), player.CmdIndex - (isPaused ? 1 : 0), player.ServerKnowsMore, commands.Initialized && !isPaused && commands.CommandCount() != 0);
    }

    /// <summary>The game has done everything that the world knows of, and has missed no reply: its figures are the player's.</summary>
    /// <param name="known">The last command that the world has.</param>
    internal bool IsAhead(long known) => !IsWaiting && (LastIndex > known || (LastIndex == known && !ServerKnowsMore));
}
