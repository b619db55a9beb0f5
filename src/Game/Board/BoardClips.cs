namespace tern.Game;

/// <summary>The clip files of the board. A missing one gives a piece without parts, whose clips end at once.</summary>
internal static class BoardClips
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(BoardClips));

    private static readonly string[] All =
    [
        "card", "match", "swap", "effects", "box_lock", "box_counter", "box_sold_out", "robot", "shopping_cart", "cannon", "sliding_door",
    ];

    /// <summary>Reads all files ahead, so that no first match waits for its clips.</summary>
    public static Task Preload()
    {
        var assets = Assets.Current;
        return Task.Run(() => Array.ForEach(All, name => Open(assets, name)));
    }

    public static ClipFile Open(string name) => Open(Assets.Current, name);

    private static ClipFile Open(Assets assets, string name)
    {
        var path = assets.PathOf($"motion/{name}.json");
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
