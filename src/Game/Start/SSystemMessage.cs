namespace tern.Game;

/// <summary>What the game says in a message of the system, when it has no screen of its own to say it on.</summary>
public static class SSystemMessage
{
    private const string BrokenText = "Some of Tern’s files are missing. Please install the game again. Your progress is safe.";

    public static string Broken => Find("launcher.broken");

    /// <summary>Another copy of the game runs already.</summary>
    public static string RunsAlready => Find("launcher.twice");

    public static string Crashed => Find("launcher.crashed");

    public static string NoScreen => Find("launcher.noscreen");

    /// <summary>There is a screen, but nothing to draw on it with.</summary>
    public static string NoGraphics => Find("launcher.nographics");

    private static string Find(string key)
    {
        try
        {
            // It may come to this before the texts are there, and on a main loop that turns no more.
            if (SLocalization.Inst.FindText(key) == null) Task.Run(SLocalization.Inst.Init).Wait();
        }
        catch (AggregateException)
        {
            // Then the texts are what is broken.
        }
        return SLocalization.Inst.FindText(key) ?? BrokenText;
    }
}
