namespace tern.Game;

/// <summary>The clip files of the board. A missing one gives a piece without parts, whose clips end at once.</summary>
internal static class BoardClips
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(BoardClips));

    public static ClipFile Open(string name)
    {
        var path = Assets.Current.PathOf($"motion/{name}.json");
        try
        {
            return ClipFile.Open(path);
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            logger.Error($"The clips {name} cannot be read.", e);
            return ClipFile.Empty;
        }
    }
}
