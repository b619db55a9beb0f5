namespace tern.Game;

/// <summary>Tells the player in one calm line when progress stays off the disk, and when none of it could be read.</summary>
public sealed class SSaveWatch
{
    private bool wasUnsaved;

    public SSaveWatch()
    {
        if (SPlayerFile.IsLost) Tell("tip.savelost");
    }

    /// <summary>Once a second.</summary>
    public void Check()
    {
        var isUnsaved = SPlayer.Inst.IsUnsaved;
        if (isUnsaved && !wasUnsaved) Tell("tip.notsaved");
        wasUnsaved = isUnsaved;
    }

    private static void Tell(string key) => SViewCtl.Inst.addTip(SLocalization.Inst.GetText(key));
}
