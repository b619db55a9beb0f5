/*
 * Translates what happens in the level into screens: pauses, guides, rewarded ads, the banner and
 * the results. Wins and losses go to SLevelEnd, and most of the rest to the screens passed in.
 * Close starts the way back to the hall without waiting for it.
 */
namespace tern.Game;

/// <summary>Lets the screens follow the running level: its pause, its guides and its end.</summary>
internal sealed class SLevelFlow(SViewCtl aScreens) : ILevelFlow
{
    private readonly SBanner banner = new(aScreens);

    public void PrepareBanner() => banner.Prepare();

    public void CheckBanner() => banner.Check();

    public void HideBanner() => SMax.Inst.HideBannerAd();

    public void OnPause()
    {
        var level = SGame.Inst.PlayLevel!;
        // A challenge has its own pause window, a tutorial shows none, and any other level gets
        // the pause screen.
        if (level.IsChallenge) SGamePauseWindow.Open().Forget();
        else if (!level.Tutorial) aScreens.uiGamePause.Show();
    }

    /// <summary>The player is back.</summary>
    public void OnResume()
    {
        if (SGame.Exist()) SGame.Inst.OnResume();
    }

    /// <summary>Leaves the level for the hall, as soon as that can be seen.</summary>
    public void Close() => GoHome().Forget();

    private async Task GoHome()
    {
        using var way = UiRoot.Current.Ways.Open();
        // The level and its bars stay until the hall has loaded, so the player does not look at an
        // empty screen meanwhile.
        await aScreens.While(aScreens.LoadHall());
        // Checked only after the wait, because the level may have gone by then.
        if (SGame.Exist()) SGame.Inst.Close();
        aScreens.uiGameSettle.Hide();
        aScreens.uiGameTop.Hide();
        aScreens.uiGameBottom.Hide();
        aScreens.ShowHall();
        aScreens.uiGameSeasonDailyTop.Hide();
        SBgmSound.Inst.Play(EBgmSoundId.Main);
    }

    public void OnWin(SLevelGains? aGains) => SLevelEnd.ShowWin(aGains);

    public void OnLoss() => SLevelEnd.ShowFailure(EGameFailType.Timeover);

    public void OnCardsLeftChanged() => SUICtl.Inst.GameSeasonDailyTopViewModel.UpdateCardCount();

    public void OnImpasse() => SLevelEnd.ShowFailure(EGameFailType.Impasse);

    public void CloseFirstHand() => aScreens.GuideView.CloseFristHand();

    public void GuideEventCard() => aScreens.GuideView.GuideEgg();

    public Task<bool> UnlockBox(string aLogicUid) => aScreens.GameUnlockBox(aLogicUid);

    /// <summary>
    /// Only a received reward counts; any other result code gives false.
    /// </summary>
    public async Task<bool> WatchAd(string aPlacement) => (await aScreens.ShowRewardedAd(aPlacement)).Code == EShowRewardedAdCode.ReceivedReward;
}
