namespace tern.Game;

/// <summary>
/// The one level that is being played: its board, clock and counters. <see cref="Close"/> ends it; the next access
/// makes a new, empty one.
/// </summary>
public sealed partial class SGame : SSingletonModel<SGame>
{
    public const float PowerMax = 100;
    private const int FirstEventCardProb = 20;

    private readonly SBoardStage screens = SBoardStage.Current;
    private bool isLock;
    private int playingTimer;
    private float power;
    private string guid = "";
    private SLevelLog? levelLog;
    private SRewardPackage? rewardPackage;

    public IBoardStage Stage => screens.Stage;
    public ILevelFlow Flow => screens.Flow;

    /// <summary>Grows with every new deal of the board.</summary>
    public int PlayNumber { get; private set; }

    public SPlayLevel? playLevel { get; private set; }
    public SPlayLevel? PlayLevel => playLevel;
    public SWallConfig? WallConfig { get; private set; }
    public EPlayStatus Status { get; private set; }
    public EPlayStatus PrevStatus { get; private set; }
    public bool Closed { get; private set; }

    /// <summary>Every card of the level; a card's id is its index.</summary>
    public SPool<SCard> Cards { get; private set; } = [];

    public SPool<int> FrontCards { get; private set; } = [];
    public SPool<int> BackCards { get; private set; } = [];
    public SPool<SCard> MatchedCards { get; private set; } = [];
    public SPool<SCard> CollectCards { get; private set; } = [];
    public SPool<SCardStyle> CardStyles { get; private set; } = [];
    public int CardSets { get; private set; }
    public int EventCardSets { get; private set; }
    public SCardStyle? EventCardStyle { get; private set; }
    public int EventCardShowProb { get; private set; } = FirstEventCardProb;

    public SCardPool InitBox1CardPool { get; private set; } = new();
    public SCardPool InitFrontCardPool { get; private set; } = new();
    public SCardPool InitBackCardPool { get; private set; } = new();
    public SCardPool PrepareCardPool { get; private set; } = new();
    public SPool<SCard> EventCardPool { get; private set; } = [];

    public SPool<SBoxCtl> Boxes { get; private set; } = [];
    public SPool<SBoxCtl> Box1s { get; private set; } = [];
    public SPool<SBoxCtl> MoveBoxs { get; private set; } = [];
    public SPool<SBoxCtl> SwapBoxs { get; private set; } = [];
    public SPool<SBoxCtl> FreezeBoxs { get; private set; } = [];
    public SPool<SBoxCtl> FrontBox3s { get; private set; } = [];
    public SPool<SBoxCtl> BackBox3s { get; private set; } = [];

    /// <summary>The card styles were drawn when the level began.</summary>
    public bool GenAtRuntime { get; private set; }

    public int MoveStep { get; private set; }
    public int AdUnlockBoxTimes { get; private set; }
    public int PowerTimes { get; private set; }
    public int TimeoutTimes { get; private set; }
    public int ImpasseTimes { get; private set; }

    /// <summary>Board input is blocked.</summary>
    public bool LockPlay { get; set; } = true;

    /// <summary>An item is at work.</summary>
    public bool IsLock
    {
        get => isLock;
        set => Set(ref isLock, value);
    }

    /// <summary>Seconds since the board was dealt, pauses included.</summary>
    public int PlayingTimer
    {
        get => playingTimer;
        set => Set(ref playingTimer, value);
    }

    public float Power
    {
        get => power;
        set => Set(ref power, value);
    }

    /// <summary>The player has left this play: nothing brings it back.</summary>
    public bool IsGivenUp { get; private set; }

    public bool IsPrepared => Status > EPlayStatus.Preparing;
    public bool IsGameing => Status is EPlayStatus.Ready or EPlayStatus.Playing;
    public bool IsPlaying => Status == EPlayStatus.Playing;
    public bool IsEnding => Status == EPlayStatus.Ending;
    public bool IsOver => Status is EPlayStatus.Ending or EPlayStatus.Win or EPlayStatus.Loss;
    public int MaxCardCount => Cards.Count;
    public int MatchedCardCount => MatchedCards.Count;
    public int CollectCount => CollectCards.Count;
    public int CollectItemCount => CollectCards.Count;
    public SLevelConfig LevelConfig => playLevel!.LevelConfig!;
    public int Lv => playLevel!.ShowId;

    public int Stars => TimeLeft >= LevelConfig.star3Time ? 3 : TimeLeft < LevelConfig.star2Time ? 1 : 2;

    public int Coins => SServerConfig.Inst.CoinsForStars(Stars);

    /// <summary>The identity of this play.</summary>
    public string GUID => guid.Length > 0 ? guid : guid = SUtil.GUID();

    public SLevelLog LevelLog => levelLog ??= new SLevelLog();

    /// <summary>The card pack that a win of this level brings; none for most.</summary>
    public SRewardPackage? RewardPackage
    {
        get
        {
            if (rewardPackage == null && playLevel is { EnableLevelThemeCollectPackage: true } level)
                rewardPackage = SRewardPackage.Create([new SRewardThemeCardPackage(level.LevelThemeCollectPackage, 1)]);
            return rewardPackage;
        }
    }

    public SBoxCtl? FindBox(string aLogicUid) => Boxes.Find(box => box.logicUid == aLogicUid);
}
