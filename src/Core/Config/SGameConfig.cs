/*
 * Holds the game's configuration in memory and fills it from one protobuf message. Load chooses
 * between the packaged message and the stored one, and Update takes a message pushed while the
 * game runs; both let IsComplete judge it and then pass it to Setup, which alone writes the tables
 * and numbers. Update also stores what it applied under the name that Load reads, so a later start
 * can choose it. Until the first Setup the tables are empty, the numbers are 0 and the Find
 * methods give null.
 */
using Google.Protobuf;

namespace tern.Game;

/// <summary>
/// What the game knows: its catalogues, level lists and the rules of every event. Ships as "game.dat"; a server may
/// push a newer one, which is kept beside the player's save.
/// </summary>
public sealed partial class SGameConfig : SSingleton<SGameConfig>, IHostContent
{
    public const string SaveName = "game.dat";

    /// <summary>The player group of a new player.</summary>
    public const string DEFAULT_PLAYER_GROUP = "g0";

    /// <summary>
    /// A key into CardGroups, which exists only if some card of the message names this group.
    /// </summary>
    public const string DEFAULT_CARD_GROUP = "default";

    /// <summary>Cards that only events bring.</summary>
    public const string COLLECT_CARD_GROUP = "collect";

    /// <summary>
    /// One object that Setup refills in place: copy its values first if they are needed after a
    /// Setup.
    /// </summary>
    public SVersion Version { get; } = new();

    /// <summary>
    /// The tables have no setter, so a reference to a table outlives a Setup, while its entries
    /// follow the latest message.
    /// </summary>
    public SDictionary<int, SItemConfig> Items { get; } = new();
    public SDictionary<int, SAvatarConfig> Avatars { get; } = new();
    public SDictionary<int, SFlagConfig> Flags { get; } = new();
    public SDictionary<string, SWallConfig> Walls { get; } = new();
    public SDictionary<string, SCardConfig> Cards { get; } = new();
    public SDictionary<string, SPurchaseConfig> Purchases { get; } = new();
    public SDictionary<string, SCardGroupConfig> CardGroups { get; } = new();

    public SGroupPackage GroupPackage { get; } = new();
    public SExtendPackage ExtendPackage { get; } = new();
    public SLoopLevelPackage LoopLevelPackage { get; } = new();
    public SDictionary<int, SDesignLevelConfig> DesignLevelConfigs { get; } = new();
    public List<SCardStyleGroupConfig> CardStyleGroupConfigs { get; } = [];

    // Events keep a reference to their configuration: these objects stay and are refilled.
    public SSignInEventConfig SignInEventConfig { get; } = new();
    public SPassMissionEventConfig PassMissionEventConfig { get; } = new();
    public SStarTreasureChestEventConfig StarTreasureChestEventConfig { get; } = new();
    public SItemCollectEventConfig ItemCollectEventConfig { get; } = new();
    public SPassEventConfig PassEventConfig { get; } = new();
    public SVipPassEventConfig VipPassEventConfig { get; } = new();
    public SNoAdEventConfig NoAdEventConfig { get; } = new();
    public SEventScheduleConfig EventScheduleConfig { get; } = new();
    public SLevelRaceEventConfig LevelRaceEventConfig { get; } = new();
    public SLevelTimeEventConfig LevelTimeEventConfig { get; } = new();
    public SStarRankingEventConfig StarRankingEventConfig { get; } = new();
    public SWinStreakRankingEventConfig WinStreakRankingEventConfig { get; } = new();
    public SDailyChallengeEventConfig DailyChallengeEventConfig { get; } = new();
    public SThemeCollectConfig ThemeCollectConfig { get; } = new();
    public SHomeDecorationConfig HomeDecorationConfig { get; } = new();

    /// <summary>For the server alone: the game is told of these rules by it.</summary>
    public PbAdBuffEventConfig AdBuffEventConfig { get; private set; } = new();

    /// <summary>
    /// Like the numbers below it, 0 until the first Setup.
    /// </summary>
    public int RenamePrice { get; private set; }
    public int RenameFreeTimes { get; private set; }

    /// <summary>Seconds until one life is back.</summary>
    public int LifeRecoverDuration { get; private set; }

    public int LifeMax { get; private set; }

    /// <summary>Seconds between two requests for help of one union member.</summary>
    public int UnionHelpInterval { get; private set; }

    /// <summary>
    /// Not stored: each read asks Level again, and the selector names the required level that
    /// counts.
    /// </summary>
    public List<SCondition> WinStreakUnlockConditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.WinStreakLvRequired);
    public List<SCondition> UnionUnlockConditions => SFeatureUnlockConditionConfig.Level(unlock => unlock.UnionLvRequired);

    /// <summary>
    /// Null for an id that the current configuration lacks, as with the finders below; callers must
    /// expect that, since ids can come from older data.
    /// </summary>
    public SItemConfig? FindItem(int aId) => Items.GetValueOrDefault(aId);
    public SItemConfig? FindItem(EItemId aId) => FindItem((int)aId);
    public SAvatarConfig? FindAvatar(int aId) => Avatars.GetValueOrDefault(aId);
    public SFlagConfig? FindFlag(int aId) => Flags.GetValueOrDefault(aId);
    public SCardConfig? FindCard(string aName) => Cards.GetValueOrDefault(aName);
    public SCardGroupConfig? FindGroup(string aGroup) => CardGroups.GetValueOrDefault(aGroup);
    /// <summary>
    /// Purchases has another key than the Sku, so this walks the offers and gives the first match,
    /// or null.
    /// </summary>
    public SPurchaseConfig? FindPurchaseWithSku(string aSku) => Purchases.Values.FirstOrDefault(offer => offer.Sku == aSku);

    /// <summary>The number in an avatar's key, -1 when there is none.</summary>
    public static int AvatarUid2Id(string aAvatarUid) => SKeyText.Number(aAvatarUid);

    /// <summary>
    /// The inverse of AvatarUid2Id for ids from 0 up: 1003 gives "a1003", which reads back as 1003.
    /// A minus sign would be lost, as only digits are read.
    /// </summary>
    public static string AvatarId2Uid(int aAvatarId) => $"a{aAvatarId}";

    /// <summary>Takes the packaged configuration, or the one a server pushed when its number is higher.</summary>
    public async Task Load()
    {
        var packaged = await SStoredMessage.LoadPackaged(PbGameConfig.Parser, SaveName, logger, IsComplete);
        if (packaged is not null)
            Log("Load Game Config From Package: {0}({1}) At: {2}", packaged.Version);
        var cached = SStoredMessage.Load(PbGameConfig.Parser, SaveName, IsComplete);
        if (cached is not null)
            Log("Load Game Config From Cache: {0}({1}) At: {2}", cached.Version);

        // On equal numbers the package wins: package 12 and cache 12 use the package, cache 13
        // uses the cache.
        if (cached is not null && (packaged is null || packaged.Version.Num < cached.Version.Num))
        {
            logger.Debug("Use Cache Game Config. ");
            Setup(cached);
        }
        else
        {
            logger.Debug("Use Pacakge Game Config.");
            // A null package here means that the cache is null too, so there is nothing to run on
            // and loading stops.
            Setup(packaged ?? throw new InvalidDataException($"\"{SaveName}\" is missing or damaged."));
        }
    }

    /// <summary>Applies a pushed configuration when its version text differs from the one in use.</summary>
    public bool Update(PbGameConfig? aPbData)
    {
        // Any other version text passes, even with a lower number, whereas Load goes by the
        // number. The "?." keeps a message without a version from throwing here; IsComplete then
        // refuses it.
        if (aPbData is null || aPbData.Version?.V == Version.V)
            return false;
        if (!IsComplete(aPbData))
        {
            logger.Warn("A pushed game configuration lacks its version, schedule or offers and is left out.");
            return false;
        }
        // The old version is the live object that Setup overwrites, so the log line must come
        // before Setup. IsComplete has proved the new one not null.
        var (now, old) = (aPbData.Version!, Version);
        logger.DebugFormat(
            "Update Game Config: {0}({1}) At: {2} -> {3}({4}) At: {5}",
            old.Num, old.V, STime.ToLocalString(old.At), now.Num, now.V, STime.ToLocalString(now.At));
        Setup(aPbData);
        // Comes after Setup, so a message that makes Setup throw is not stored for the next start.
        SStorage.Inst.TrySaveFile(SaveName, aPbData.ToByteArray());
        return true;
    }

    /// <summary>Rebuilds every table from the message. A part that the message lacks keeps what it held.</summary>
    public void Setup(PbGameConfig aPbData)
    {
        Version.Setup(aPbData.Version);
        SRecords.Refill(Items, aPbData.Items);
        SRecords.Refill(Avatars, aPbData.Avatars);
        SRecords.Refill(Flags, aPbData.Flags);
        SRecords.Refill(Walls, aPbData.Walls);
        // Clears Cards and CardGroups before filling them, so an empty card list empties both.
        SetupCards(aPbData.Cards);

        SignInEventConfig.Setup(aPbData.SignInEvent);
        PassMissionEventConfig.Setup(aPbData.PassMissionEvent);
        StarTreasureChestEventConfig.Setup(aPbData.StarTreasureChestEvent);
        ItemCollectEventConfig.Setup(aPbData.ItemCollectEvent);
        PassEventConfig.Setup(aPbData.PassEventConfig);
        VipPassEventConfig.Setup(aPbData.VipPassEventConfig);
        NoAdEventConfig.Setup(aPbData.NoAdEventConfig);
        EventScheduleConfig.Setup(aPbData.EventScheduleConfig);
        LevelRaceEventConfig.Setup(aPbData.LevelRaceEventConfig);
        LevelTimeEventConfig.Setup(aPbData.LevelTimeEventConfig);
        StarRankingEventConfig.Setup(aPbData.StarRankingEventConfig);
        WinStreakRankingEventConfig.Setup(aPbData.WinStreakRankingEventConfig);
        DailyChallengeEventConfig.Setup(aPbData.DailyChallengeEventConfig);
        ThemeCollectConfig.Setup(aPbData.ThemeCollectConfig);
        HomeDecorationConfig.Setup(aPbData.HomeDecorationConfig);
        // The offers lie one level deeper, so a missing part must be caught here before its list
        // is read.
        if (aPbData.PurchasesConfig is { } offers)
            SRecords.Refill(Purchases, offers.Purchases);

        // Replaced, not refilled: whoever kept the former object goes on seeing the former rules.
        AdBuffEventConfig = aPbData.AdBuffEventConfig ?? AdBuffEventConfig;
        // Plain numbers are copied as they come: one that the message leaves out arrives as its
        // protobuf default and replaces the held value.
        RenamePrice = aPbData.RenamePrice;
        RenameFreeTimes = aPbData.RenameFreeTimes;
        LifeRecoverDuration = aPbData.LifeRecoverDuration;
        LifeMax = aPbData.LifeMax;
        UnionHelpInterval = aPbData.UnionHelpInterval;

        GroupPackage.Setup(aPbData.GroupPacakge);
        ExtendPackage.Setup(aPbData.ExtendPackage);
        LoopLevelPackage.Setup(aPbData.LoopLevelPackage);
        SRecords.Refill(DesignLevelConfigs, aPbData.DesignLevelConfigs);
        // Holds card names only, which RandCardsFromStyleGroup looks up when it draws; a name
        // without a card is dropped there.
        SRecords.Refill(CardStyleGroupConfigs, aPbData.CardStyleGroupConfigs);
    }

    /// <summary>
    /// Asks only that these three parts are present, not what they hold: an empty list of offers
    /// passes.
    /// </summary>
    private static bool IsComplete(PbGameConfig aPbData) =>
        aPbData is { Version: not null, EventScheduleConfig: not null, PurchasesConfig: not null };

    private static void Log(string format, PbVersion version) =>
        logger.DebugFormat(format, version.Num, version.V, STime.ToLocalString(version.At));
}
