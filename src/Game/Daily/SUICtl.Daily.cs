namespace tern.Game;

// The view models of the daily challenge.
public sealed partial class SUICtl
{
    public SSeasonDailyChallengeFrameViewModel SeasonDailyChallengeFrameViewModel => Shared<SSeasonDailyChallengeFrameViewModel>();

    public SGameSeasonDailyTopViewModel GameSeasonDailyTopViewModel => Shared<SGameSeasonDailyTopViewModel>();

    public SSeasonDailyChallengeLevelCompleteViewModel SeasonDailyChallengeLevelCompleteViewModel => Shared<SSeasonDailyChallengeLevelCompleteViewModel>();

    public SSeasonDailyChallengeLevelLossViewModel SeasonDailyChallengeLevelLossViewModel => Shared<SSeasonDailyChallengeLevelLossViewModel>();
}
