using Google.Protobuf.Reflection;

namespace tern.Game;

/// <summary>
/// A feature whose state travels with the player: in the save file, in what a login brings and in the reset that makes
/// room for another account.
/// </summary>
public interface IPlayerFeature
{
    void Save(PbSave aSave)
    {
    }

    void Load(PbSave aSave)
    {
    }

    /// <summary>Forgets the player; a model that is made anew on its next use just ends.</summary>
    void Reset();

    /// <summary>Takes the server's state; a part that is absent changes nothing.</summary>
    void Setup(PbGameData aPbData)
    {
    }

    /// <summary>
    /// The server runs it, and tells of it with many replies, too. All others take the server's state only at a login that
    /// finds no command waiting.
    /// </summary>
    bool IsOnline => false;

    /// <summary>
    /// How the paths of its own commands begin, as "/api/tern/levelRaceEvent/". While one of them waits, the server's state
    /// is older than the game's and is not taken. Commands of levels count as well where levels feed it.
    /// </summary>
    string Commands => "";

    /// <summary>The event that it is, for the snapshot of a level; none when it is no event.</summary>
    EEventId EventId => EEventId.Undefined;

    /// <summary>How that event stands for the player.</summary>
    PbLevelEvent? LevelEvent => null;

    /// <summary>The card that it hides among the goods of levels.</summary>
    string CollectedCard => "";

    /// <summary>Begins its next round, unless one runs or the last one still has something to claim.</summary>
    void CheckRound()
    {
    }

    /// <summary>
    /// The clock had been ahead. What it has dated later than now counts as of now, and still lasts as long as it should; or
    /// nothing would come before that day. True when there was any such thing.
    /// </summary>
    bool CorrectDates() => false;

    bool ExemptsAds => false;

    /// <summary>Takes a card of the album; false when it keeps none.</summary>
    bool AddCard(SRewardThemeCard aCard) => false;
}

/// <summary>
/// All features of the player, in the order in which they load, and in which a win shows what it counted for them. A new one
/// joins by its line in <see cref="All"/>.
/// </summary>
public static class SPlayerFeatures
{
    private static readonly ILog logger = LogManager.GetLogger(typeof(SPlayerFeatures));

    // Features that could not be loaded: their part of the old save stays as it is.
    private static readonly SPerHost<HashSet<Type>> unloaded = new(static _ => []);
    private const int NotOpen = -1;
    private const int NotActive = 1;

    /// <summary>The events of a level's snapshot, with what holds while none of the features is that event.</summary>
    private static readonly (EEventId Id, int Status)[] events =
    [
        (EEventId.LocalSignIn, NotActive),
        (EEventId.LocalPassMission, NotActive),
        (EEventId.LocalStarTreasureChest, NotActive),
        (EEventId.LocalItemCollect, NotActive),
        (EEventId.OnlineLevelRace, NotOpen),
        (EEventId.OnlineLevelTime, NotOpen),
        (EEventId.OnlineStarRanking, NotOpen),
        (EEventId.OnlineWinStreakRanking, NotOpen),
        (EEventId.OnlineDailyChallenge, NotOpen),
    ];

    public static IEnumerable<IPlayerFeature> All =>
    [
        SStarTreasureChestEvent.Inst,
        SPassMissionEvent.Inst,
        SLevelRaceEvent.Inst,
        SPassEvent.Inst,
        SWinStreakRankingEvent.Inst,
        SLevelTimeEvent.Inst,
        SStarRankingEvent.Inst,
        SItemCollectEvent.Inst,
        SSignInEvent.Inst,
        SDailyChallengeEvent.Inst,
        SHomeDecorationSystem.Inst,
        SThemeCollectSystem.Inst,
        SSoundSetting.Inst,
        SRemoteSetting.Inst,
        SPurchaseMgr.Inst,
        SAdBuffEvent.Inst,
        SVipPassEvent.Inst,
        SNoAdEvent.Inst,
        SPaidOrders.Inst,
        SStarRankings.Inst,
    ];

    /// <summary>
    /// Writes what every feature holds. One that fails stops no other and keeps its part of the last save.
    /// </summary>
    internal static void Save(PbSave aSave, PbSave? aLast)
    {
        var whole = true;
        foreach (var feature in All)
        {
            var part = new PbSave();
            whole &= !unloaded.Current.Contains(feature.GetType()) && Try(feature, "saved", () => feature.Save(part));
            aSave.MergeFrom(part);
        }
        if (whole || aLast == null) return;
        foreach (var field in PbSave.Descriptor.Fields.InFieldNumberOrder())
            if (field.FieldType == FieldType.Message && !field.Accessor.HasValue(aSave) && field.Accessor.HasValue(aLast))
                field.Accessor.SetValue(aSave, field.Accessor.GetValue(aLast));
    }

    internal static void Load(PbSave aSave)
    {
        unloaded.Current.Clear();
        foreach (var feature in All)
            if (!Try(feature, "loaded", () => feature.Load(aSave))) unloaded.Current.Add(feature.GetType());
    }

    internal static void Reset()
    {
        foreach (var feature in All) Try(feature, "reset", feature.Reset);
        unloaded.Current.Clear();
    }

    /// <summary>Hands the server's state to every feature, or only to some, after the player has taken it.</summary>
    public static void Setup(PbGameData aPbData, Func<IPlayerFeature, bool>? aTakes = null)
    {
        foreach (var feature in All.Where(aTakes ?? (static _ => true)))
            if (Try(feature, "set up", () => feature.Setup(aPbData))) unloaded.Current.Remove(feature.GetType());
    }

    public static string CollectedCard => All.Select(feature => feature.CollectedCard).FirstOrDefault(card => card.Length > 0, "");

    /// <summary>What the treasure hunt looks for now: the trophy (0) or the egg (1).</summary>
    public static int CollectedKind => CollectedCard == "trophy" ? 0 : 1;

    public static bool ExemptsAds => All.Any(feature => feature.ExemptsAds);

    public static void CheckRound(EEventId aEventId) => All.FirstOrDefault(feature => feature.EventId == aEventId)?.CheckRound();

    internal static bool CorrectDates()
    {
        var any = false;
        foreach (var feature in All) Try(feature, "corrected", () => any |= feature.CorrectDates());
        return any;
    }

    public static void AddCard(SRewardThemeCard aCard)
    {
        if (!All.Any(feature => feature.AddCard(aCard))) logger.ErrorFormat("Nobody keeps the card {0}: it is lost.", aCard.Uid);
    }

    private static bool Try(IPlayerFeature feature, string what, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            logger.Error($"{feature.GetType().Name} could not be {what}.", error);
            return false;
        }
    }

    internal static void Tell(IDictionary<int, PbLevelEvent> snapshot)
    {
        foreach (var (id, status) in events)
            snapshot[(int)id] = All.FirstOrDefault(feature => feature.EventId == id)?.LevelEvent ?? new PbLevelEvent { Status = status };
    }
}
