namespace tern.Game;

/// <summary>The pictures that any screen may show at any time: the start loads them, and they stay for the whole run.</summary>
public sealed class SCache : SBaseSingleton<SCache>
{
    private const int LoadsAtOnce = 10;
    private const string Icons = "ui/images/icons/icon_";

    private readonly Dictionary<string, object> assetCache = [];
    private Task? loading;

    /// <summary>The rewards whose icons are loaded with the start.</summary>
    public List<SReward> RewardList { get; } =
    [
        new SRewardCoin(), new SRewardLife(), new SRewardStar(),
        .. new[]
        {
            EItemId.InitCardChange, EItemId.InitTimeAdd, EItemId.GameCardRemove, EItemId.GameCardChange, EItemId.GameTimeLock,
            EItemId.GameCardShuffle, EItemId.InitCardRemove,
        }.Select(static id => new SRewardItem(id)),
        .. new[]
        {
            EBuffId.LifeLimitless, EBuffId.InitTimeAddLimitless, EBuffId.InitCardRemoveLimitless, EBuffId.InitCardChangeLimitless,
            EBuffId.SettleX2, EBuffId.AdSettleX2,
        }.Select(static id => new SRewardBuff(id)),
        new SRewardCollectEventItem(0), new SRewardCollectEventItem(1),
        .. new[]
        {
            EEventId.OnlinePassEvent, EEventId.OnlineLevelRace, EEventId.OnlineWinStreakRanking, EEventId.OnlineStarRanking,
            EEventId.OnlineLevelTime, EEventId.LocalPassMission,
        }.Select(static id => new SRewardEventScore(id)),
    ];

    /// <summary>The pictures that are loaded with them.</summary>
    public List<string> ImageList { get; } =
    [
        .. new[]
        {
            "coin3", "heart", "sand_glass", "hammer", "magic_stick2", "freeze", "convert", "clock", "checkin",
            "cup", "egg", "key1", "tires", "shelldash", "listar",
        }.Select(static name => Icons + name),
        .. Enumerable.Range(1000, 14).Select(static id => $"ui/images/avatars/avatar_{id}"),
        .. new[] { "crown1", "crown2", "crown3", "cannon" }.Select(static name => Icons + name),
    ];

    /// <summary>The key of the picture that shows a reward; empty when none does.</summary>
    public string GetRewardIconPath(SReward aReward) => SRewardIcon.GetRewardIconPath(aReward);

    /// <summary>Ends when the first screens find everything that they share.</summary>
    public async Task Preload()
    {
        await PreloadAssets();
        SClientCfg.Inst.InitCig();
    }

    /// <summary>May begin long before anybody waits for it.</summary>
    public Task PreloadAssets() => loading ??= Display.Exists ? LoadAll() : Task.CompletedTask;

    /// <summary>A picture that stays loaded from now on. What is not there is logged, and looked for again the next time.</summary>
    public async Task<T?> LoadAsset<T>(string aPath) where T : class
    {
        if (string.IsNullOrEmpty(aPath)) return null;
        var key = $"{typeof(T).Name}:{aPath}";
        if (assetCache.TryGetValue(key, out var known)) return (T)known;
        try
        {
            if (await Assets.Current.Keep(aPath) is T asset)
            {
                assetCache[key] = asset;
                return asset;
            }
            logger.ErrorFormat("Asset: {0} not find.", key);
        }
        catch (Exception e)
        {
            logger.ErrorFormat("Asset: {0} load error: {1}", key, e.Message);
        }
        return null;
    }

    /// <summary>Changes nothing: another screen may show the picture in the next moment.</summary>
    public void UnloadAsset(string aPath)
    {
    }

    private async Task LoadAll()
    {
        foreach (var paths in RewardList.Select(GetRewardIconPath).Concat(ImageList).Chunk(LoadsAtOnce))
            await Task.WhenAll(paths.Select(LoadAsset<Picture>));
    }
}
