namespace tern.Game;

/// <summary>Which screen stands at which root of <see cref="SViewCtl"/>. A feature joins with its line.</summary>
public static class SScreens
{
    public static readonly IReadOnlyDictionary<string, Func<SScreen>> All = new Dictionary<string, Func<SScreen>>
    {
        [nameof(SViewCtl.uiPlace)] = static () => new SPlaceView(),
        [nameof(SViewCtl.uiHall)] = static () => new SHallView(),
        [nameof(SViewCtl.uiGameWinNew)] = static () => new SGameWinNewView(),
        [nameof(SViewCtl.uiGameSettle)] = static () => new SGameSettleView(),
        [nameof(SViewCtl.uiQuitDeclare)] = static () => new SQuitDeclareView(),
        [nameof(SViewCtl.uiLifeSupplement)] = static () => new SLifeSupplementView(),
        [nameof(SViewCtl.uiHallTop)] = static () => new SHallTopView(),
        [nameof(SViewCtl.uiTask)] = static () => new SLivesBankView(),
        [nameof(SViewCtl.uiClaimFreeLife)] = static () => new SClaimFreeLifeView(),
        [nameof(SViewCtl.uiGameEvaluation)] = static () => new SGameEvaluationView(),
        [nameof(SViewCtl.uiClaimChest)] = static () => new SClaimChestView(),
        [nameof(SViewCtl.uiRacingEvent)] = static () => new SContestJoinView(SContest.Race),
        [nameof(SViewCtl.uiRacingShow)] = static () => new SRacingEventShowView(),
        [nameof(SViewCtl.uiRacingEventHelp)] = static () => new SContestHelpView(SContest.Race),
        [nameof(SViewCtl.uiStarRankingEvent)] = static () => new SContestJoinView(SContest.Stars),
        [nameof(SViewCtl.uiStarRankingEventShow)] = static () => new SCupView(SContest.Stars, static () => SStarRankingEvent.Inst, SCupLook.Stars),
        [nameof(SViewCtl.uiStarRankingEventHelp)] = static () => new SContestHelpView(SContest.Stars),
        [nameof(SViewCtl.uiWinStreakRankingEventJoin)] = static () => new SContestJoinView(SContest.Streak),
        [nameof(SViewCtl.uiWinStreakEvent)] = static () => new SCupView(SContest.Streak, static () => SWinStreakRankingEvent.Inst, SCupLook.Streak),
        [nameof(SViewCtl.uiWinStreakEventHelp)] = static () => new SContestHelpView(SContest.Streak),
        [nameof(SViewCtl.uiLevelTimeEvent)] = static () => new SLevelTimeEventView(),
        [nameof(SViewCtl.uiLevelTimeEventHelp)] = static () => new SContestHelpView(SContest.Tower),
        [nameof(SViewCtl.uiSetting)] = static () => new SSettingView(),
        [nameof(SViewCtl.uiUserInfo)] = static () => new SUserInfoView(),
        [nameof(SViewCtl.uiConnectedTip)] = static () => new SConnectedTipView(),
        [nameof(SViewCtl.uiPassChallenge)] = static () => new SChainView(SChainLook.Missions),
        [nameof(SViewCtl.uiPassChallengeReward)] = static () => new SChainRewardView(SChainLook.Missions),
        [nameof(SViewCtl.uiStarChest)] = static () => new SChainView(SChainLook.Stars),
        [nameof(SViewCtl.uiStarChestReward)] = static () => new SChainRewardView(SChainLook.Stars),
        [nameof(SViewCtl.uiGuide)] = static () => new SGuideView(),
        [nameof(SViewCtl.uiGuideItem)] = static () => new SGuideItemView(),
        [nameof(SViewCtl.uiGameTop)] = static () => new SGameTopView(),
        [nameof(SViewCtl.uiGameSeasonDailyTop)] = static () => new SGameSeasonDailyTopBarView(),
        [nameof(SViewCtl.uiGameBottom)] = static () => new SGameBottomView(),
        [nameof(SViewCtl.uiGameReady)] = static () => new SGameReadyView(),
        [nameof(SViewCtl.uiGamePause)] = static () => new SGamePauseView(),
        [nameof(SViewCtl.uiItemBuy)] = static () => new SItemBuyView(),
        [nameof(SViewCtl.uiShop)] = static () => new SMallView(),
        [nameof(SViewCtl.uiShopShow)] = static () => new SMallView(),
        [nameof(SViewCtl.uiPurchaseClaim)] = static () => new SPurchaseClaimView(),
    };
}
