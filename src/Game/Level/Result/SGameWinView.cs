namespace tern.Game;

/// <summary>
/// The classic win: the coins are among the rewards, and an ad doubles all of them. The win itself was settled before, as with
/// the common one.
/// </summary>
public sealed class SGameWinView : SGameWinNewView
{
    private const int Doubled = 2;
    private const float StepsBesideRace = 196;
    private const float StepsAlone = 470;
    private bool isDoubled;

    protected override IReadOnlyList<SReward> Rewards
    {
        get
        {
            var times = isDoubled ? Doubled : 1;
            IEnumerable<SReward> all = [new SRewardCoin(Result.Coins), .. Result.Rewards.Where(static reward => !reward.IsFurniturePoint)];
            return [.. all.Where(static reward => reward.Amount > 0).Select(reward => reward.WithAmount(reward.Amount * times))];
        }
    }

    protected override bool HidesSteps => false;

    protected override bool LeadsHome => false;

    protected internal override void OnShow()
    {
        isDoubled = false;
        UI.m_kind.SelectedPage = SUILevelWin.kind_classic;
        base.OnShow();
        // Below the rewards, which stand lower when there is no race.
        UI.m_goWinStreakRankingLv.Y = UI.m_race.SelectedPage == SUILevelWin.race_race ? StepsBesideRace : StepsAlone;
    }

    protected override Task OfferNoAds() => Task.CompletedTask;

    protected override void ResetGauge()
    {
        UI.m_more.Set(Result.Level.CanDoubleSettle);
        UI.m_textAd.Text = $"x{Doubled}";
    }

    protected override async Task OnAd()
    {
        var ad = await SViewCtl.Inst.ShowRewardedAd("adDoubleSettle");
        if (ad.Code == EShowRewardedAdCode.AdNotReady) return;
        Result.Level.AdSettleClicked = true;
        UI.m_more.Set(false);
        if (ad.Code != EShowRewardedAdCode.ReceivedReward || SViewCtl.Inst.LevelDoubleSettle(ad.Revenue) == null) return;
        isDoubled = true;
        PlayAdRewardEffect();
    }
}
