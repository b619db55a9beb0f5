/*
 * Builds a playable board from LevelConfig. Preparing runs the steps in a fixed order: Reset
 * empties all state, genStyles and genCards create styles and cards, genBoxes creates the boxes
 * with their locks, free places and event cards, genEvents loads the timed events, and genBegin
 * deals. Later steps read what earlier ones left in shared lists such as CardStyles, Cards,
 * FrontBox3s and BackBox3s, so they cannot be swapped freely. Ids are list positions, which is why
 * styles and cards are only appended. Where the configuration asks for more than can be had, the
 * code logs an error and goes on.
 */
namespace tern.Game;

// From a level's configuration to a board to play on.
public sealed partial class SGame
{
    private const int DefaultDuration = 330;
    private const int EventCardHp = 5;

    /// <summary>Builds the board anew and deals its first cards.</summary>
    private async Task Preparing()
    {
        Reset();
        LevelLog.GUID = GUID;
        // Has to follow Reset, which sets both values to zero. A configured duration below 1 means
        // the default.
        duration = TotalGameTime = LevelConfig.duration < 1 ? DefaultDuration : LevelConfig.duration;
        genStyles();
        genCards();
        await genBoxes();
        genEvents();
        await InPlay(genBegin());
        OnCardChange();
        // Only after the first deal, which draws from the separate pools for front and back rows;
        // merging earlier would erase that division.
        MergeCardPool();
    }

    private void Reset()
    {
        PlayNumber++;
        // Comes before the card lists are replaced, so that a hint on show is still switched off
        // on its own cards.
        ResetShowup();
        ShowupCards.Clear();
        LockPlay = true;
        IsLock = staysPaused = false;
        rewardPackage = null;
        PrevStatus = EPlayStatus.UnInited;
        // The clocks begin paused and not started. The pause methods then do nothing, and the
        // first resume turns the stored seconds into an end time.
        IsTimePause = IsLockTimePause = IsPowerLockTimePause = true;
        IsStarted = IsTimeLock = false;
        MoveStep = AdUnlockBoxTimes = GameTimer = TotalGameTime = 0;
        duration = lockDuration = 0;
        PowerTimes = TimeoutTimes = ImpasseTimes = 0;
        EndAt = LockEndAt = moved = 0;
        powerLockDuration = powerLockEndTime = 0;
        Power = 0;
        PlayingTimer = 0;
        DragCard = SelectCard = null;
        waitingTouch = null;
        Stage.ClearBoard();

        (Cards, MatchedCards, CollectCards, EventCardPool) = ([], [], [], []);
        (FrontCards, BackCards, CardStyles) = ([], [], []);
        EventCardStyle = null;
        EventCardSets = 0;
        EventCardShowProb = FirstEventCardProb;
        var version = LevelConfig.CardPoolVersion;
        // New pools for each play: PoolCardCount adds up all of them, so leftovers from the last
        // board would count as cards to deal.
        InitBox1CardPool = new SCardPool(version, false);
        InitFrontCardPool = new SCardPool(version, false);
        InitBackCardPool = new SCardPool(version, false);
        PrepareCardPool = new SCardPool(version, true);
        (Boxes, Box1s, MoveBoxs, SwapBoxs, FreezeBoxs, FrontBox3s, BackBox3s) = ([], [], [], [], [], [], []);
        EventStep = VacantStep = 0;
        (VacantEvents, WaitingVacantEvents, UnsolubleEvents) = ([], [], []);
    }

    private void genStyles()
    {
        var groups = new List<(string Group, List<SCardStyle> Styles)>();
        foreach (var config in LevelConfig.cardStyles)
        {
            // The id is the index at which the style is about to be added; other code looks styles
            // up as CardStyles[id].
            var style = new SCardStyle(CardStyles.Count, config.name, config.group);
            CardStyles.Add(style);
            // Find gives a default tuple for an unknown group, recognised by its null list. The
            // tuple is a copy, but its list is shared, so adding to it reaches the stored group.
            var known = groups.Find(group => group.Group == config.group);
            if (known.Styles == null) groups.Add(known = (config.group, []));
            known.Styles.Add(style);
        }
        GenAtRuntime = false;
        if (LevelConfig.genAtRuntime)
        {
            var tester = STester.Inst;
            // With the tester enabled its own switch decides, otherwise the server's.
            if (tester.EnableTester ? tester.EnableCardGroup : SServerConfig.Inst.EnableCardStyleGroup)
            {
                DrawStylesFromGlobalGroup();
            }
            else
            {
                logger.Debug("[GenAtRuntime] Rand Card Style From Normal Group");
                groups.ForEach(group => DrawStylesOfGroup(group.Group, group.Styles));
            }
        }
        // The lesson has no room for them.
        if (playLevel!.EventCard is not { } eventCard || playLevel.Tutorial) return;
        // One set means three event cards in genCards. The style is appended after the draws
        // above, so it is neither replaced nor counted in them.
        EventCardSets = 1;
        logger.DebugFormat("活动卡套数: {0}", EventCardSets);
        EventCardStyle = new SCardStyle(CardStyles.Count, eventCard.name, eventCard.group);
        CardStyles.Add(EventCardStyle);
    }

    private void DrawStylesFromGlobalGroup()
    {
        logger.DebugFormat("[GenAtRuntime] Rand Card Style From Global Group, Card Count: {0}", CardStyles.Count);
        var drawn = SGameConfig.Inst.RandCardsFromStyleGroup(CardStyles.Count);
        // All or nothing: if the number drawn differs, every style keeps its configured name and
        // group.
        if (drawn.Count == CardStyles.Count) TakeStyles(CardStyles, drawn);
        else logger.ErrorFormat("Rand Card Style From Global Group Error: StyleCount={0}, FindCardStyleCount={1}", CardStyles.Count, drawn.Count);
    }

    private void DrawStylesOfGroup(string aGroup, List<SCardStyle> aStyles)
    {
        logger.DebugFormat("[GenAtRuntime] Rand Card Style: {0} -> {1}", aGroup, aStyles.Count);
        var drawn = SGameConfig.Inst.RandGroupCards(WallConfig?.uid ?? "", aGroup, aStyles.Count);
        // Decided for each group by itself, so one group can keep its configured styles while
        // another is replaced.
        if (drawn.Count == aStyles.Count) TakeStyles(aStyles, drawn);
        else logger.ErrorFormat("Rand Card Style From Normal Group Error: Group={0}, GroupStyleCount={1}, FindCardStyleCount={2}",
            aGroup, aStyles.Count, drawn.Count);
    }

    private void TakeStyles(List<SCardStyle> aStyles, List<SCardConfig> aDrawn)
    {
        // Only name and group change. The ids stay, so level cards that refer to a style by id
        // remain valid.
        for (var i = 0; i < aStyles.Count; i++) aStyles[i].SetCardStyle(aDrawn[i].name, aDrawn[i].group);
        GenAtRuntime = true;
    }

    private void genCards()
    {
        var config = LevelConfig;
        // Whole sets only: 60 pool cards give 20, and a remainder is dropped.
        CardSets = config.poolCards.Count / 3;
        logger.DebugFormat("Gen Cards With DataVersion: {0}", config.dataVersion);
        var (front, back) = (config.FrontCardCount, config.BackCardCount);
        // Older data lists all cards in poolCards. Newer data has the dealt cards first and the
        // waiting ones after them, and that order also sets the card ids.
        if (config.dataVersion < 1)
        {
            config.poolCards.ForEach(AddCard);
        }
        else
        {
            // A mismatch is only logged; the configured front and back counts are still passed on
            // to genCardPool.
            if (front + back != config.initCards.Count)
                logger.ErrorFormat("Level={0} FontCardCount={1} BackCardCount={2} InitCardCount={3}/{4}", config.number, front, back,
                    front + back, config.initCards.Count);
            config.initCards.ForEach(AddCard);
            config.prepareCards.ForEach(AddCard);
        }
        // Event cards come last, so the ids of the level's own cards do not depend on whether
        // there is an event.
        for (var i = 0; EventCardStyle != null && i < 3 * EventCardSets; i++)
        {
            var card = new SCard(Cards.Count, EventCardStyle.id);
            card.InitHp(EventCardHp);
            Cards.Add(card);
        }
        genCardPool([.. Cards], front, back);
    }

    /// <summary>
    /// The count before adding is the new card's index, which lets Cards[id] find it.
    /// </summary>
    private void AddCard(SLevelCard aCard) => Cards.Add(new SCard(Cards.Count, aCard.styleId));

    private async Task genBoxes()
    {
        var configs = LevelConfig.boxes;
        for (var i = 0; i < configs.Count; i++)
        {
            var creating = SBoxCtl.Create(this, i, configs[i]);
            await InPlay(creating);
            var box = creating.Result;
            Boxes.Add(box);
            if (box.cols == 1) Box1s.Add(box);
            // Boxes with neither one nor three columns are in Boxes alone, so the locks, free
            // places and event cards below pass them by.
            if (box.cols != 3) continue;
            FrontBox3s.Add(box);
            if (box.hasBack) BackBox3s.Add(box);
            if (!box.IsStill) MoveBoxs.Add(box);
            if (box.IsSwapable) SwapBoxs.Add(box);
            if (box.IsFreezable) FreezeBoxs.Add(box);
        }
        var locks = LevelConfig.boxLocks;
        var locked = SRand.ChoiceMany(locks.Count, FrontBox3s);
        // Runs over the boxes actually drawn, which keeps the index valid if there are fewer than
        // locks.
        for (var i = 0; i < locked.Length; i++) locked[i].Lock(locks[i]);
        genBoxesVacant();
        // Last, so that the boxes are shown with their locks and free places already set.
        foreach (var box in Boxes) box.ShowUi();
    }

    private void genBoxesVacant()
    {
        foreach (var box in Boxes) box.InitVacants();
        genBoxesFrontCols();
        genBoxesBackCols();
        genBoxesEventCards();
    }

    private void genBoxesFrontCols()
    {
        var vacant = LevelConfig.frontVacantCount;
        if (vacant <= 0 || Boxes.Count == 0) return;
        if (playLevel!.Tutorial)
        {
            // The lesson spreads free places in fixed order: 4 over 3 boxes take 2, 1 and 1.
            for (var i = 0; i < vacant; i++) Boxes[i % Boxes.Count].frontCols--;
            return;
        }
        var places = new List<SBoxCtl>();
        foreach (var box in FrontBox3s)
            for (var i = 1; i < box.cols && box.HaveInitFontVacant; i++) places.Add(box);
        var chosen = SRand.ChoiceMany(vacant, places);
        foreach (var box in chosen)
            if (--box.frontCols <= 0)
                logger.ErrorFormat("genBoxesFrontCols: Box {0}({1}) front Col = {2}", box.uid, box.logicUid, box.frontCols);
        if (chosen.Length < vacant) logger.ErrorFormat("Font Vecant Count: {0}, Gen Vecant Count: {1}", vacant, chosen.Length);
    }

    private void genBoxesBackCols()
    {
        var (two, one) = (LevelConfig.backVacant2BoxCount, LevelConfig.backVacant1BoxCount);
        if (two + one < 1) return;
        var usable = BackBox3s.FindAll(box => box.HaveInitBackVacant);
        // With too few usable boxes no back row is narrowed at all, not even a part of them.
        if (usable.Count < two + one)
        {
            logger.ErrorFormat("genBoxesBackCols: BackVacantBoxCount[{0}(2:{1} 1:{2})] > UsableBoxCount[{3}]", two + one, two, one, usable.Count);
            return;
        }
        var chosen = SRand.ChoiceMany(two + one, usable);
        // The first boxes drawn lose two slots, the rest one. With two = 1, one = 2 and three
        // columns, the rows get 1, 2 and 2 slots.
        for (var i = 0; i < chosen.Length; i++) chosen[i].UpdateSlots(chosen[i].cols - (i < two ? 2 : 1), true);
    }

    private void genBoxesEventCards()
    {
        if (EventCardStyle == null) return;
        var count = SRand.ChoiceOne([0, 1, 2, 3]);
        SBoxCtl[] fronts = [], backs = [];
        if (count >= 1)
        {
            // The front share is itself random: of 3 event cards, a draw of 1 sends one to a front
            // row and leaves 2 for back rows. Boxes missing in front raise the number asked of the
            // back.
            fronts = SRand.ChoiceMany(SRand.ChoiceOne(Enumerable.Range(0, count + 1).ToArray()), FrontBox3s);
            foreach (var box in fronts) box.FrontEventCardCount = 1;
            backs = SRand.ChoiceMany(count - fronts.Length, BackBox3s);
            foreach (var box in backs) box.BackEventCardCount = 1;
        }
        logger.DebugFormat("初始活动卡数量: {0}(F={1},B={2})", count, fronts.Length, backs.Length);
    }

    private async Task genBegin()
    {
        var tutorial = playLevel!.Tutorial;
        var deals = new List<Task>(Boxes.Count);
        foreach (var box in SRand.DisorderItems(Box1s)) deals.Add(box.BeginShow2Fronts(false));
        // The lesson keeps the configured order of its shelves, so that its deal is not shuffled
        // here.
        foreach (var box in tutorial ? FrontBox3s : SRand.DisorderItems(FrontBox3s)) deals.Add(box.BeginShow2Fronts(false));
        await Task.WhenAll(deals);
        // Needs the front rows finished, as it counts their free places and the cards left over.
        // It deals only when no shelf has a back row, so it takes nothing from the deals below.
        await DealUnclaimed();
        deals.Clear();
        foreach (var box in SRand.DisorderItems(BackBox3s)) deals.Add(box.BeginShow2Backs(false));
        await Task.WhenAll(deals);
    }
}
