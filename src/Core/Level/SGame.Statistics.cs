using System.Text;

namespace tern.Game;

/// <summary>A snapshot of the board in numbers.</summary>
public sealed class GameInfo
{
    public int Card3Sets, Card2Sets, Card1Sets;
    public int ShowCard3Sets, ShowCard2Sets, ShowCard1Sets;
    public int FrontCard3Sets, FrontCard2Sets, FrontCard1Sets;
    public int BackCard3Sets, BackCard2Sets, BackCard1Sets;
    public int FrontCardCount, BackCardCount, ShowCardCount;
    public int FrontBox1CardCount, FrontBox3CardCount;
    public int Box3Count, Box1Count;

    /// <summary>Front slots of three-column boxes that take a card now.</summary>
    public int FrontVacantCount;

    public readonly List<int> box1CardCounts = [];
    public readonly List<int> frontBox3CardCounts = [];
    public readonly List<int> frontUnlockBox3CardCounts = [];
    public readonly List<int> frontLockBox3CardCounts = [];
    public readonly List<int> backBox3CardCounts = [];
    public readonly List<int> backUnlockBox3CardCounts = [];
    public readonly List<int> backLockBox3CardCounts = [];
}

public sealed partial class SGame
{
    public GameInfo GetGameInfo()
    {
        var info = new GameInfo
        {
            FrontCardCount = FrontCards.Count,
            BackCardCount = BackCards.Count,
            ShowCardCount = FrontCards.Count + BackCards.Count,
        };
        foreach (var style in CardStyles)
        {
            CountSets(style.Count, ref info.Card3Sets, ref info.Card2Sets, ref info.Card1Sets);
            CountSets(style.ShowCount, ref info.ShowCard3Sets, ref info.ShowCard2Sets, ref info.ShowCard1Sets);
            CountSets(style.FrontCount, ref info.FrontCard3Sets, ref info.FrontCard2Sets, ref info.FrontCard1Sets);
            CountSets(style.BackCount, ref info.BackCard3Sets, ref info.BackCard2Sets, ref info.BackCard1Sets);
        }
        foreach (var box in Boxes)
        {
            var front = box.FrontCardCount;
            if (box.cols == 1)
            {
                info.Box1Count++;
                info.FrontBox1CardCount += front;
                for (var i = 0; i < front; i++) info.box1CardCounts.Add(1);
                continue;
            }
            info.FrontBox3CardCount += front;
            if (box.cols != 3) continue;
            info.Box3Count++;
            if (!box.IsLocked) info.FrontVacantCount += box.FrontSlots.Count(slot => slot.Setable);
            info.frontBox3CardCounts.Add(front);
            (box.IsLocked ? info.frontLockBox3CardCounts : info.frontUnlockBox3CardCounts).Add(front);
            if (!box.hasBack) continue;
            info.backBox3CardCounts.Add(box.BackCardCount);
            (box.IsLocked ? info.backLockBox3CardCounts : info.backUnlockBox3CardCounts).Add(box.BackCardCount);
        }
        return info;
    }

    /// <summary>What testers want to see of a level.</summary>
    public string DebugInfo
    {
        get
        {
            var info = GetGameInfo();
            var level = playLevel!;
            var config = LevelConfig;
            var log = LevelLog;
            var text = new StringBuilder();
            Line("Level: G={0},T={1},ID={2}/{3},V={4},Diff(A/S/D)={5}/{6}/{7},Num={8},Score(C/R)={9}/{10},V={11},UCS={12}/{13}",
                level.Group, (int)level.Type, level.Id, level.ShowId, config.CardPoolVersion, level.Difficulty, level.ShowDifficulty,
                level.DefaultDifficulty, level.LevelNumber, log.Score, level.LevelRecentScore, config.version,
                SGameConfig.Inst.Cards.Values.Count(card => WallConfig?.IsUsable(card.name) ?? true),
                SGameConfig.Inst.Cards.Count);
            Line("Status: S={0},L={1}-{2},T={3}/{4},LT={5}/{6},P={7},PT={8:F1},FV={9},MT={10},GS={11},PV={12},DV={13}",
                Status, IsLock, LockPlay, TimeLeft, Duration, LockTimeLeft, LockDuration, Power, PowerLockDuration, info.FrontVacantCount,
                MoveStep, GenAtRuntime, config.ConfigPoolVersionLong, config.ConfigDataVersionLong);
            Line("Card: S={0},F={1},B={2},P={3}/{4},A={5}-{6}-{7}/{8}-{9},M={10}", info.ShowCardCount, info.FrontCardCount, info.BackCardCount,
                PrepareCardPool.Count, 3 * CardSets, RefillablePoolCardCount, LockPoolCardCount, MatchedCardCount, PoolCardCount, MaxCardCount,
                MatchedCardCount / 3);
            if (EventCardStyle is { } style)
                Line("Collect: S={0},F={1},B={2},P={3}-{4}/{5}", style.ShowCount, style.FrontCount, style.BackCount, style.PoolCount,
                    EventCardPool.Count, 3 * EventCardSets);
            Line("Sets: S={0}-{1}-{2},F={3}-{4}-{5},B={6}-{7}-{8},A={9}-{10}-{11}", info.ShowCard3Sets, info.ShowCard2Sets, info.ShowCard1Sets,
                info.FrontCard3Sets, info.FrontCard2Sets, info.FrontCard1Sets, info.BackCard3Sets, info.BackCard2Sets, info.BackCard1Sets,
                info.Card3Sets, info.Card2Sets, info.Card1Sets);
            Line("Vacant: S={0},C={1}/{2}", VacantStep, WaitingVacantEvents.Count, VacantEvents.Count);
            Line("Unsoluble: LD={0},S={1}/{2},C={3}", level.LessDifficult, EventStep, config.unsolubleSteps, UnsolubleEvents.Count);
            Line("Items: ITA={0},ICC={1},GTL={2},GCC={3},GCR={4},GCS={5},RTA={6},RCS={7}", log.InitItems[EItemId.InitTimeAdd],
                log.InitItems[EItemId.InitCardChange], log.Items[EItemId.GameTimeLock], log.Items[EItemId.GameCardChange],
                log.Items[EItemId.GameCardRemove], log.Items[EItemId.GameCardShuffle], log.Items[EItemId.ReviveTimeAdd],
                log.Items[EItemId.ReviveCardShuffle]);
            if (SelectCard is { } card)
                Line("Select: ID={0},SID={1},ST={2},SL={3},V={4}", card.id, card.styleId, card.status, card.SlotId, card.IsVisible);
            return text.ToString().TrimEnd('\n');

            void Line(string aFormat, params object?[] aValues) =>
                text.AppendFormat(System.Globalization.CultureInfo.InvariantCulture, aFormat, aValues).Append('\n');
        }
    }

    private static void CountSets(int aCount, ref int aThrees, ref int aTwos, ref int aOnes)
    {
        aThrees += aCount / 3;
        if (aCount % 3 == 2) aTwos++;
        if (aCount % 3 == 1) aOnes++;
    }
}
