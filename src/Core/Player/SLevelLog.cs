namespace tern.Game;

/// <summary>What happened in one play of a level, and how hard the player found it.</summary>
public sealed class SLevelLog
{
    private static readonly SSettingFields<SLevelLog> fields = new(PbLevelLog.Descriptor);

    public SPlayLevel? PlayLevel { get; private set; }
    public string GUID { get; set; } = "";

    // Boosters before the start and items during the play, from the stock or earned with an ad.
    public SDictionary<EItemId, int> InitItems { get; private set; } = new();
    public SDictionary<EItemId, int> InitAdItems { get; private set; } = new();
    public SDictionary<EItemId, int> Items { get; private set; } = new();
    public SDictionary<EItemId, int> AdItems { get; private set; } = new();

    /// <summary>Offers bought during the play.</summary>
    public SDictionary<string, int> Purchases { get; private set; } = new();
    public int FreeCoins { get; set; }
    public int AdCoins { get; set; }

    /// <summary>The player revived.</summary>
    public bool IsContinue { get; set; }

    // Seconds.
    public int TimeLeft { get; set; }
    public int LockTimeLeft { get; set; }
    public int TotalTime { get; set; }
    public int TotalGameTime { get; set; }

    public int Stars { get; set; }
    public int Coins { get; set; }
    public int FurniturePoints { get; set; }
    public int CollectItems { get; set; }
    public int PowerTimes { get; set; }
    public int TimeoutTimes { get; set; }
    public int ImpasseTimes { get; set; }

    /// <summary>Losses since the last won design level, when this play opened.</summary>
    public int Times { get; private set; }
    public bool AdModel { get; private set; }

    // Server time.
    public long OpenAt { get; private set; }
    public long CompleteAt { get; private set; }

    /// <summary>1 won, 2 given up, 3 out of time, 4 no move left; 0 before the end.</summary>
    public int Result { get; private set; }
    public int MoveStep { get; set; }
    public int AdUnlockBoxTimes { get; set; }
    public int MatchCardSets { get; set; }
    public int EventCardSets { get; set; }
    public int TotalCardSets { get; set; }
    public bool IsWinStreakUnlocked { get; set; }

    // What the play brought to the running events.
    public int StarTreasureChestEventScore { get; set; }
    public int PassMissionEventScore { get; set; }
    public int ItemCollectEventScore { get; set; }
    public int PassEventScore { get; set; }
    public int LevelRaceEventScore { get; set; }
    public int LevelTimeEventScore { get; set; }
    public int WinStreakRankingEventScore { get; set; }
    public int WinStreakRankingEventMultiple { get; set; }
    public int StarRankingEventScore { get; set; }

    /// <summary>How much the player struggled: retries, boosters, items and a revive all add to it.</summary>
    public int Score
    {
        get
        {
            var settings = SServerConfig.Inst;
            var boosters = InitItems.Count(item => item.Value > 0 && PlayLevel?.IsItemLimitless(item.Key) != true)
                + InitAdItems.Values.Count(count => count > 0);
            var items = Items.Values.Concat(AdItems.Values).Where(count => count > 0).Sum();
            return Times * settings.LevelRetryScore
                + boosters * settings.LevelInitItemScore
                + items * settings.LevelItemScore
                + (IsContinue ? settings.LevelReviveScore : 0);
        }
    }

    /// <summary>The coins that the boosters and items from the stock are worth.</summary>
    public float Cost => InitItems.Concat(Items)
        .Where(item => item.Value > 0)
        .Sum(item => item.Value * (SGameConfig.Inst.FindItem(item.Key)?.unitPrice ?? 0));

    public PbLevelLog PbData
    {
        get
        {
            var log = new PbLevelLog { Guid = GUID, Purchases = { Purchases } };
            fields.Write(this, log);
            Count(InitItems, log.InitItems);
            Count(InitAdItems, log.InitAdItems);
            Count(Items, log.Items);
            Count(AdItems, log.AdItems);
            return log;
        }
    }

    public void Clear()
    {
        (InitItems, InitAdItems, Items, AdItems, Purchases) = (new(), new(), new(), new(), new());
        TimeLeft = LockTimeLeft = TotalTime = TotalGameTime = 0;
        Stars = Coins = FurniturePoints = CollectItems = 0;
        PowerTimes = TimeoutTimes = ImpasseTimes = 0;
        IsContinue = false;
    }

    public void OnOpen(SPlayLevel aPlayLevel, bool aAdModel)
    {
        Clear();
        PlayLevel = aPlayLevel;
        AdModel = aAdModel;
        OpenAt = STime.ServerNowAt();
        Times = SPlayer.Inst.LevelPlayTimes;
    }

    /// <summary>Stamps the result.</summary>
    /// <param name="aStatus">How the play ended.</param>
    /// <param name="aWaiver">A loss with time left: the player gave up.</param>
    public void OnComplete(EPlayStatus aStatus, bool aWaiver)
    {
        CompleteAt = STime.ServerNowAt();
        Result = aStatus switch
        {
            EPlayStatus.Win => 1,
            EPlayStatus.Loss => aWaiver ? 2 : 3,
            EPlayStatus.Impasse => 4,
            _ => 0,
        };
    }

    private static void Count(SDictionary<EItemId, int> items, IDictionary<int, int> into)
    {
        foreach (var (item, count) in items)
            into[(int)item] = count;
    }
}
