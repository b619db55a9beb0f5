namespace tern.Game;

// All screens and their places: a later one lies above the earlier ones. A feature joins with its line.
public sealed partial class SViewCtl
{
    // The hall and its pages, and the place behind them while neither they nor a level are there.
    public SScreenRoot uiPlace { get; } = SScreenRoot.New(static () => new SPlaceView());
    public SScreenRoot uiHall { get; } = SScreenRoot.New(static () => new SHallView());
    public SScreenRoot uiUnion { get; } = SScreenRoot.New(static () => new SUnionView());
    public SScreenRoot uiRanking { get; } = SScreenRoot.New(static () => new SRankingView());
    public SScreenRoot uiTask { get; } = SScreenRoot.New(static () => new SLivesBankView());
    public SScreenRoot uiShop { get; } = SScreenRoot.New(static () => new SMallView());
    public SScreenRoot uiHallTop { get; } = SScreenRoot.New(static () => new SHallTopView());

    // The level.
    public SScreenRoot uiGameTop { get; } = SScreenRoot.New(static () => new SGameTopView());
    public SScreenRoot uiGameSeasonDailyTop { get; } = SScreenRoot.New(static () => new SGameSeasonDailyTopBarView());
    public SScreenRoot uiGameBottom { get; } = SScreenRoot.New(static () => new SGameBottomView());
    public SScreenRoot uiGameReady { get; } = SScreenRoot.New(static () => new SGameReadyView());
    public SScreenRoot uiGameStart { get; } = SScreenRoot.New(static () => new SGameStartView());
    public SScreenRoot uiGamePause { get; } = SScreenRoot.New(static () => new SGamePauseView());
    public SScreenRoot uiGameExitConfirm { get; } = SScreenRoot.New(static () => new SGameExitConfirmView());
    public SScreenRoot uiGameWin { get; } = SScreenRoot.New(static () => new SGameWinView());
    public SScreenRoot uiGameWinNew { get; } = SScreenRoot.New(static () => new SGameWinNewView());
    public SScreenRoot uiGameWinHelp { get; } = SScreenRoot.New(static () => new SGameWinHelpView());
    public SScreenRoot uiGameSettle { get; } = SScreenRoot.New(static () => new SGameSettleView());
    public SScreenRoot uiQuitDeclare { get; } = SScreenRoot.New(static () => new SQuitDeclareView());

    // Events and offers.
    public SScreenRoot uiStarChest { get; } = SScreenRoot.New(static () => new SChainView(SChainLook.Stars));
    public SScreenRoot uiPassChallenge { get; } = SScreenRoot.New(static () => new SChainView(SChainLook.Missions));
    public SScreenRoot uiSignIn { get; } = SScreenRoot.New(static () => new SSignInView());
    public SScreenRoot uiItemCollectEvent { get; } = SScreenRoot.New(static () => new SItemCollectEventView());
    public SScreenRoot uiRacingEvent { get; } = SScreenRoot.New(static () => new SContestJoinView(SContest.Race));
    public SScreenRoot uiRacingShow { get; } = SScreenRoot.New(static () => new SRacingEventShowView());
    public SScreenRoot uiStarRankingEvent { get; } = SScreenRoot.New(static () => new SContestJoinView(SContest.Stars));
    public SScreenRoot uiStarRankingEventShow { get; } = SScreenRoot.New(static () => new SCupView(SContest.Stars, static () => SStarRankingEvent.Inst, SCupLook.Stars));
    public SScreenRoot uiLevelTimeEvent { get; } = SScreenRoot.New(static () => new SLevelTimeEventView());
    public SScreenRoot uiWinStreakRankingEventJoin { get; } = SScreenRoot.New(static () => new SContestJoinView(SContest.Streak));
    public SScreenRoot uiWinStreakEvent { get; } = SScreenRoot.New(static () => new SCupView(SContest.Streak, static () => SWinStreakRankingEvent.Inst, SCupLook.Streak));
    public SScreenRoot uiPassEvent { get; } = SScreenRoot.New(static () => new SPassEventView());
    public SScreenRoot uiPassEventPurchase { get; } = SScreenRoot.New(static () => new SPassEventPurchaseView());
    public SScreenRoot uiAd { get; } = SScreenRoot.New(static () => new SADView());
    public SScreenRoot uiRacingEventHelp { get; } = SScreenRoot.New(static () => new SContestHelpView(SContest.Race));
    public SScreenRoot uiPassEventHelp { get; } = SScreenRoot.New(static () => new SPassEventHelpView());
    public SScreenRoot uiItemCollectEventHelp { get; } = SScreenRoot.New(static () => new SItemCollectEventHelpView());
    public SScreenRoot uiStarRankingEventHelp { get; } = SScreenRoot.New(static () => new SContestHelpView(SContest.Stars));
    public SScreenRoot uiWinStreakEventHelp { get; } = SScreenRoot.New(static () => new SContestHelpView(SContest.Streak));
    public SScreenRoot uiLevelTimeEventHelp { get; } = SScreenRoot.New(static () => new SContestHelpView(SContest.Tower));

    // Around them.
    public SScreenRoot uiUnionTeamInfo { get; } = SScreenRoot.New(static () => new SUnionTeamInfoView());
    public SScreenRoot uiUnionSelectBadge { get; } = SScreenRoot.New(static () => new SUnionSelectBadgeView());
    public SScreenRoot uiUnionLeaveConfirm { get; } = SScreenRoot.New(static () => new SUnionLeaveConfirmView());
    public SScreenRoot uiUnionShowCondition { get; } = SScreenRoot.New(static () => new SUnionShowConditionView());
    public SScreenRoot uiUserInfo { get; } = SScreenRoot.New(static () => new SUserInfoView());
    public SScreenRoot uiSetting { get; } = SScreenRoot.New(static () => new SSettingView());
    public SScreenRoot uiGameEvaluation { get; } = SScreenRoot.New(static () => new SGameEvaluationView());
    public SScreenRoot uiDeleting { get; } = SScreenRoot.New(static () => new SDeletingView());

    // Over all other screens.
    public SScreenRoot uiGuide { get; } = SScreenRoot.New(static () => new SGuideView());
    public SScreenRoot uiGuideItem { get; } = SScreenRoot.New(static () => new SGuideItemView());

    // Above the windows too.
    public SScreenRoot uiItemBuy { get; } = SScreenRoot.Above(static () => new SItemBuyView());
    public SScreenRoot uiLifeSupplement { get; } = SScreenRoot.Above(static () => new SLifeSupplementView());
    public SScreenRoot uiClaimFreeLife { get; } = SScreenRoot.Above(static () => new SClaimFreeLifeView());
    public SScreenRoot uiShopShow { get; } = SScreenRoot.Above(static () => new SMallView());
    public SScreenRoot uiStarChestReward { get; } = SScreenRoot.Above(static () => new SChainRewardView(SChainLook.Stars));
    public SScreenRoot uiPassChallengeReward { get; } = SScreenRoot.Above(static () => new SChainRewardView(SChainLook.Missions));
    public SScreenRoot uiClaimChest { get; } = SScreenRoot.Above(static () => new SClaimChestView());
    public SScreenRoot uiPurchaseClaim { get; } = SScreenRoot.Above(static () => new SPurchaseClaimView());
    public SScreenRoot uiConnectedTip { get; } = SScreenRoot.Above(static () => new SConnectedTipView());
    public SScreenRoot uiDebug { get; } = SScreenRoot.Above(static () => new SDebugView());
}
