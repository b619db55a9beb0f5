namespace tern.Game;

// The places of all screens: a later one lies above the earlier ones.
public sealed partial class SViewCtl
{
    // The hall and its pages, and the place behind them while neither they nor a level are there.
    public SScreenRoot uiPlace { get; } = SScreenRoot.New();
    public SScreenRoot uiHall { get; } = SScreenRoot.New();
    public SScreenRoot uiUnion { get; } = SScreenRoot.New();
    public SScreenRoot uiRanking { get; } = SScreenRoot.New();
    public SScreenRoot uiTask { get; } = SScreenRoot.New();
    public SScreenRoot uiShop { get; } = SScreenRoot.New();
    public SScreenRoot uiHallTop { get; } = SScreenRoot.New();

    // The level.
    public SScreenRoot uiGameTop { get; } = SScreenRoot.New();
    public SScreenRoot uiGameSeasonDailyTop { get; } = SScreenRoot.New();
    public SScreenRoot uiGameBottom { get; } = SScreenRoot.New();
    public SScreenRoot uiGameReady { get; } = SScreenRoot.New();
    public SScreenRoot uiSlidingDoor { get; } = SScreenRoot.New();
    public SScreenRoot uiGameStart { get; } = SScreenRoot.New();
    public SScreenRoot uiGamePause { get; } = SScreenRoot.New();
    public SScreenRoot uiGameExitConfirm { get; } = SScreenRoot.New();
    public SScreenRoot uiGameWin { get; } = SScreenRoot.New();
    public SScreenRoot uiGameWinNew { get; } = SScreenRoot.New();
    public SScreenRoot uiGameWinHelp { get; } = SScreenRoot.New();
    public SScreenRoot uiGameSettle { get; } = SScreenRoot.New();
    public SScreenRoot uiQuitDeclare { get; } = SScreenRoot.New();

    // Events and offers.
    public SScreenRoot uiStarChest { get; } = SScreenRoot.New();
    public SScreenRoot uiPassChallenge { get; } = SScreenRoot.New();
    public SScreenRoot uiSignIn { get; } = SScreenRoot.New();
    public SScreenRoot uiItemCollectEvent { get; } = SScreenRoot.New();
    public SScreenRoot uiRacingEvent { get; } = SScreenRoot.New();
    public SScreenRoot uiRacingShow { get; } = SScreenRoot.New();
    public SScreenRoot uiStarRankingEvent { get; } = SScreenRoot.New();
    public SScreenRoot uiStarRankingEventShow { get; } = SScreenRoot.New();
    public SScreenRoot uiStartRankingEventJoin { get; } = SScreenRoot.New();
    public SScreenRoot uiLevelTimeEvent { get; } = SScreenRoot.New();
    public SScreenRoot uiWinStreakRankingEventJoin { get; } = SScreenRoot.New();
    public SScreenRoot uiWinStreakEvent { get; } = SScreenRoot.New();
    public SScreenRoot uiPassEvent { get; } = SScreenRoot.New();
    public SScreenRoot uiPassEventPurchase { get; } = SScreenRoot.New();
    public SScreenRoot uiAd { get; } = SScreenRoot.New();
    public SScreenRoot uiRacingEventHelp { get; } = SScreenRoot.New();
    public SScreenRoot uiPassEventHelp { get; } = SScreenRoot.New();
    public SScreenRoot uiItemCollectEventHelp { get; } = SScreenRoot.New();
    public SScreenRoot uiStarRankingEventHelp { get; } = SScreenRoot.New();
    public SScreenRoot uiWinStreakEventHelp { get; } = SScreenRoot.New();
    public SScreenRoot uiLevelTimeEventHelp { get; } = SScreenRoot.New();

    // Around them.
    public SScreenRoot uiUnionTeamInfo { get; } = SScreenRoot.New();
    public SScreenRoot uiUnionSelectBadge { get; } = SScreenRoot.New();
    public SScreenRoot uiUnionLeaveConfirm { get; } = SScreenRoot.New();
    public SScreenRoot uiUnionShowCondition { get; } = SScreenRoot.New();
    public SScreenRoot uiUserInfo { get; } = SScreenRoot.New();
    public SScreenRoot uiSetting { get; } = SScreenRoot.New();
    public SScreenRoot uiGameEvaluation { get; } = SScreenRoot.New();
    public SScreenRoot uiLoadingInfo { get; } = SScreenRoot.New();
    public SScreenRoot uiDeleting { get; } = SScreenRoot.New();

    // Over all other screens.
    public SScreenRoot uiGuide { get; } = SScreenRoot.New();
    public SScreenRoot uiGuideItem { get; } = SScreenRoot.New();

    // Above the windows too.
    public SScreenRoot uiItemBuy { get; } = SScreenRoot.Above();
    public SScreenRoot uiLifeSupplement { get; } = SScreenRoot.Above();
    public SScreenRoot uiClaimFreeLife { get; } = SScreenRoot.Above();
    public SScreenRoot uiShopShow { get; } = SScreenRoot.Above();
    public SScreenRoot uiStarChestReward { get; } = SScreenRoot.Above();
    public SScreenRoot uiPassChallengeReward { get; } = SScreenRoot.Above();
    public SScreenRoot uiClaimChest { get; } = SScreenRoot.Above();
    public SScreenRoot uiPurchaseClaim { get; } = SScreenRoot.Above();
    public SScreenRoot uiConnectedTip { get; } = SScreenRoot.Above();
    public SScreenRoot uiLoading { get; } = SScreenRoot.Above();
    public SScreenRoot uiDebug { get; } = SScreenRoot.Above();
}
