using System.Numerics;

namespace tern.Game;

// What the player has won: how it flies into the hall, and what several levels in a row have brought.
public sealed partial class SViewCtl
{
    private const float TipTop = 760;
    private STipView? tip;

    public static IGainItemManage gainItemManage => SGainRewardManagerView.Inst;

    /// <summary>Won, and still to be shown by the hall.</summary>
    public SLevelGains HallGains { get; private set; } = new();

    /// <summary>Won in levels that were played one after the other without a look into the hall.</summary>
    public SLevelGains WinGains { get; private set; } = new();

    /// <summary>What flies into the hall when the player is back there.</summary>
    public IReadOnlyList<SReward> gainRewards { get; private set; } = [];

    public void addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector2 aBegin) => gainItemManage.addHallGainRewards(aRewards, aBegin).Forget();

    public void addGainItem(SReward aReward, Vector2 aBegin, bool aIsScale) => gainItemManage.addItemEffect(aReward, aBegin, aIsScale).Forget();

    public void addGainItemByPath(string aImagePath, int aCount, Vector2 aBegin) =>
        gainItemManage.addGainItemByPath(aImagePath, aCount, aBegin).Forget();

    /// <summary>Flies a gift to a place of its own, in a level too.</summary>
    public void addGainGuideItem(SReward aReward, Vector2 aBegin, bool aIsScale, Vector2 aEnd) => gainItemManage.addItemEffect(aReward, aBegin, aIsScale, aEnd).Forget();

    public void PlayGainEffect(IReadOnlyList<SReward> aRewards)
    {
        foreach (var reward in aRewards) gainItemManage.PlayChangeCountEffect(reward, false);
    }

    /// <summary>A short message over everything.</summary>
    public void addTip(string aTipStr)
    {
        tip ??= new STipView(SUITip.CreateInstance()!);
        tip.Tip.SetPosition((Canvas.Width - tip.Tip.Width) / 2, TipTop);
        tip.Tip.Touchable = false;
        UiRoot.Current.AddOnTop(tip.Tip);
        tip.SetTip(aTipStr);
    }

    /// <summary>The player goes straight on to the next level: what the last one brought waits with the rest.</summary>
    public void ChangeWinRewardCount()
    {
        WinGains.Add(HallGains);
        ClearHallWinReward();
    }

    public void ClearWinReward() => WinGains = new SLevelGains();

    public void ClearHallWinReward() => HallGains = new SLevelGains();

    /// <summary>The player returns to the hall: it shows all gains at once.</summary>
    public void AddGainReward()
    {
        HallGains = WinGains;
        ClearWinReward();
        var rewards = new List<SReward>();
        if (HallGains.Events.GetValueOrDefault(EEventId.LocalItemCollect) is > 0 and var found) rewards.Add(new SRewardCollectEventItem(SPlayerFeatures.CollectedKind, found));
        if (HallGains.FurniturePoints > 0) rewards.Add(new SRewardFurniturePoint(HallGains.FurniturePoints));
        // Coins that were spent before the player was back cannot fly any more.
        if (Math.Min(HallGains.Coins, SPlayer.Inst.Coins) is > 0 and var coins) rewards.Add(new SRewardCoin(coins));
        gainRewards = rewards;
    }

    /// <summary>After a gain: the next round of collecting begins when the last one is over and paid.</summary>
    public void CheckItemCollect() => SPlayerFeatures.CheckRound(EEventId.LocalItemCollect);

    /// <summary>Hands out what shall fly into the hall, once.</summary>
    public IReadOnlyList<SReward> TakeGainRewards()
    {
        var rewards = gainRewards;
        gainRewards = [];
        return rewards;
    }

    /// <summary>The same reward so many times.</summary>
    public static SReward CopySReward(SReward aReward, int aMultiple) => WithAmount(aReward, aReward.Amount * aMultiple);

    /// <summary>A part of a reward.</summary>
    public static SReward WithAmount(SReward aReward, int aAmount) => aReward switch
    {
        SRewardItem item => new SRewardItem(item.ItemId, aAmount),
        SRewardBuff buff => new SRewardBuff(buff.BuffId, aAmount),
        SRewardCollectEventItem found => new SRewardCollectEventItem(found.Id, aAmount),
        SRewardEventScore score => new SRewardEventScore(score.EventId, aAmount),
        SRewardThemeCardPackage pack => new SRewardThemeCardPackage(pack.Uid, aAmount),
        SRewardThemeCard card => new SRewardThemeCard(card.Uid, aAmount),
        { IsCoin: true } => new SRewardCoin(aAmount),
        { IsLife: true } => new SRewardLife(aAmount),
        { IsStar: true } => new SRewardStar(aAmount),
        { IsTicket: true } => new SRewardTicket(aAmount),
        { IsFurniturePoint: true } => new SRewardFurniturePoint(aAmount),
        _ => throw new InvalidDataException($"No reward is of the kind {aReward.Type}."),
    };

    public static bool GetIsHaveThemeCollectReward(IEnumerable<SReward> aRewards) =>
        aRewards.Any(static reward => reward.IsThemeCardPacakge || reward.IsThemeCard);
}
