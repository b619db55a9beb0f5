using System.Numerics;

namespace tern.Game;

// What the player has won: how it flies into the hall, and what several levels in a row have brought.
public sealed partial class SViewCtl
{
    private readonly SGainBook gains = new();
    private readonly STips tips = new();

    public static SGainRewardManagerView gainItemManage => SGainRewardManagerView.Inst;

    /// <summary>Won, and still to be shown by the hall.</summary>
    public SLevelGains HallGains => gains.Hall;

    /// <summary>What flies into the hall when the player is back there.</summary>
    public IReadOnlyList<SReward> gainRewards => gains.Flying;

    public void addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector2 aBegin) => gainItemManage.addHallGainRewards(aRewards, aBegin).Forget();

    public void addGainItem(SReward aReward, Vector2 aBegin, bool aIsScale) => gainItemManage.addItemEffect(aReward, aBegin, aIsScale).Forget();

    /// <summary>Hands over a package that was paid: card packs are opened first, in their own window, then all else flies.</summary>
    /// <param name="aPackage">What was paid.</param>
    /// <param name="aPlaces">Where its rewards stand; what has no place of its own comes from the last.</param>
    /// <param name="aTimes">How often it was paid.</param>
    public async Task GainPackage(SRewardPackage aPackage, IReadOnlyList<Vector2> aPlaces, int aTimes = 1)
    {
        if (aPackage.HaveCardPackage) await SClientCfg.Inst.GainThemeCollectPacakge(aPackage, false);
        for (var i = 0; i < aPackage.Rewards.Count; i++)
            if (aPackage.Rewards[i] is { IsForAlbum: false } reward)
                addGainItem(CopySReward(reward, aTimes), aPlaces[Math.Min(i, aPlaces.Count - 1)], true);
    }

    public void addGainItemByPath(string aImagePath, int aCount, Vector2 aBegin) =>
        gainItemManage.addGainItemByPath(aImagePath, aCount, aBegin).Forget();

    /// <summary>Flies a gift to a place of its own, in a level too.</summary>
    public void addGainGuideItem(SReward aReward, Vector2 aBegin, bool aIsScale, Vector2 aEnd) => gainItemManage.addItemEffect(aReward, aBegin, aIsScale, aEnd).Forget();

    /// <summary>The counters follow what the player has got already, without a flight.</summary>
    public void PlayGainEffect(IReadOnlyList<SReward> aRewards)
    {
        foreach (var reward in aRewards) gainItemManage.PlayChangeCountEffect(reward, false);
    }

    /// <summary>A short message over everything.</summary>
    public void addTip(string aTipStr) => tips.Show(aTipStr);

    /// <summary>The player goes straight on to the next level: what the last one brought waits with the rest.</summary>
    public void ChangeWinRewardCount() => gains.ChangeWinRewardCount();

    /// <summary>What the levels have brought that were played since the last look into the hall: stars of the chest, missions, race, hunt,
    /// pass, star cup, tower, streak cup, coins and furniture points.</summary>
    public List<int> GetWinRewardList()
    {
        var run = gains.Run;
        return
        [
            run.GainRewardStar, run.GainLvCount, run.GainRacingCount, run.GainItemCollectCount, run.GainPassCount,
            run.GainStarRankingCount, run.GainLevelTimeCount, run.GainWinStreakRankingCount, run.GainCoinCount, run.GainFurniturePoint,
        ];
    }

    /// <summary>Forgets them.</summary>
    public void ClearWinReward() => gains.ClearWinReward();

    public void ClearHallWinReward() => gains.Hall = new SLevelGains();

    /// <summary>The player returns to the hall: it shows all gains at once.</summary>
    public void AddGainReward() => gains.AddGainReward();

    /// <summary>After a gain: the next round of collecting begins when the last one is over and paid.</summary>
    public void CheckItemCollect() => SPlayerFeatures.CheckRound(EEventId.LocalItemCollect);

    /// <summary>Hands out what shall fly into the hall, once.</summary>
    public IReadOnlyList<SReward> TakeGainRewards() => gains.Take();

    /// <summary>Something of it goes into the album.</summary>
    public static bool GetIsHaveThemeCollectReward(IReadOnlyList<SReward> aRewards) => aRewards.Any(static reward => reward.IsForAlbum);

    /// <summary>The same reward so many times.</summary>
    public static SReward CopySReward(SReward aReward, int aMultiple) => aReward.WithAmount(aReward.Amount * aMultiple);
}
