namespace tern.Game;

/// <summary>
/// Tells the player in one calm line when progress stays off the disk, here or at the server, and when it is well again; and when none
/// of it could be read.
/// </summary>
public sealed class SSaveWatch
{
    // Where a little room comes and goes, each second may end otherwise.
    private const int CalmSeconds = 10;

    private readonly HashSet<string> told = [];
    private int calm;

    public SSaveWatch()
    {
        if (SPlayerFile.IsLost) Tell("tip.savelost");
    }

    /// <summary>Once a second.</summary>
    public void Check()
    {
        var isServerFull = HarborService.Inst.IsServerFull;
        // The server that comes with the game writes to the same disk.
        if (SPlayer.Inst.IsUnsaved || (isServerFull && SServer.Inst.IsOfficial)) TellOnce("tip.notsaved");
        else if (isServerFull) TellOnce("tip.serverfull");
        else if (told.Count > 0 && ++calm == CalmSeconds)
        {
            told.Clear();
            Tell("tip.savedagain");
        }
    }

    private void TellOnce(string key)
    {
        calm = 0;
        if (told.Add(key)) Tell(key);
    }

    private static void Tell(string key) => SViewCtl.Inst.addTip(SLocalization.Inst.GetText(key));
}
