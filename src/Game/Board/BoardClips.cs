namespace tern.Game;

/// <summary>The clip files of the board.</summary>
internal static class BoardClips
{
    private static readonly string[] All =
    [
        "card", "match", "swap", "effects", "box_lock", "box_counter", "box_sold_out", "robot", "shopping_cart", "cannon", "sliding_door",
    ];

    /// <summary>Reads all files ahead, so that no first match waits for its clips.</summary>
    public static Task Preload()
    {
        var assets = Assets.Current;
        return Task.Run(() => Array.ForEach(All, name => assets.Clips(name)));
    }
}
