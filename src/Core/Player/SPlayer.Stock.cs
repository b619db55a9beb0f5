namespace tern.Game;

// What the player owns and spends. Nothing ever falls below zero: such a change is refused and logged.
public sealed partial class SPlayer
{
    /// <summary>Cents of all purchases.</summary>
    public long PaymentAmount { get; private set; }
    public int AdTimes { get; private set; }
    public double AdRevenue { get; private set; }
    public double SumAdRevenue { get; private set; }

    public bool AddCoin(int aAmount) => Change(Coins, aAmount, nameof(Coins), value => Coins = value);
    public bool ConsumeCoin(int aAmount) => AddCoin(-aAmount);
    public bool AddTicket(int aAmount) => Change(Tickets, aAmount, nameof(Tickets), value => Tickets = value);
    public bool ConsumeTicket(int aAmount) => AddTicket(-aAmount);
    public bool AddFurniturePoint(int aAmount) => Change(FurniturePoints, aAmount, nameof(FurniturePoints), value => FurniturePoints = value);
    public bool ConsumeFurniturePoint(int aAmount) => AddFurniturePoint(-aAmount);
    public bool AddStar(int aAmount) => Change(Stars, aAmount, nameof(Stars), value => Stars = value);

    public bool AddItem(int aItemId, int aAmount) =>
        Change(ItemCounts[aItemId], aAmount, SItemDictionary.Id2Uid(aItemId), value => ItemCounts[aItemId] = value);

    public bool AddItem(EItemId aItemId, int aAmount) => AddItem((int)aItemId, aAmount);
    public bool ConsumeItem(EItemId aItemId, int aAmount) => AddItem(aItemId, -aAmount);

    /// <summary>When the buff ends, by the device's clock; 0 when it was never given.</summary>
    public long GetBuffExpireAt(int aBuffId) => Buffs[SBuffDictionary.Id2Uid(aBuffId)];
    public long GetBuffExpireAt(EBuffId aBuffId) => GetBuffExpireAt((int)aBuffId);
    public bool IsBuffActivate(int aBuffId) => GetBuffExpireAt(aBuffId) >= STime.NowAt();
    public bool IsBuffActivate(EBuffId aBuffId) => IsBuffActivate((int)aBuffId);

    /// <summary>Starts a buff, or makes a running one last longer.</summary>
    public void ActivateBuff(EBuffId aBuffId, int aDuration)
    {
        if (aDuration > 0)
            Buffs[SBuffDictionary.Id2Uid(aBuffId)] = (IsBuffActivate(aBuffId) ? GetBuffExpireAt(aBuffId) : STime.NowAt()) + aDuration;
    }

    /// <summary>The device's clock has been changed by so many seconds: what runs goes on for as long as before.</summary>
    internal void MoveBuffs(long aSeconds)
    {
        foreach (var key in Buffs.Keys.ToArray()) Buffs[key] += aSeconds;
    }

    /// <summary>No ads but those that the player asks for.</summary>
    public bool IsExemptAd() => IsBuffActivate(EBuffId.ExemptAd) || SPlayerFeatures.ExemptsAds;

    /// <summary>Seconds until the shop gives free coins again; 0 when they wait.</summary>
    public int NextFreeCoinDuration => SPurchaseMgr.Inst.NextFreeCoinDuration;

    public void AddPaymentAmount(int aAmount) => PaymentAmount += aAmount;

    /// <summary>An ad that brought nothing doesn't count.</summary>
    public void AddAdRevenue(double aAdRevenue)
    {
        if (aAdRevenue <= 0) return;
        AdTimes++;
        AdRevenue += aAdRevenue;
    }

    public void SetSumAdRevenue(double aSumAdRevenue) => SumAdRevenue = aSumAdRevenue;

    /// <summary>Grants what the player itself holds; scores, stars and card packs are granted by their owners.</summary>
    public void ClaimRewards(List<SReward> aRewards)
    {
        foreach (var reward in aRewards)
        {
            switch (reward)
            {
                case { IsCoin: true }:
                    AddCoin(reward.Amount);
                    break;
                case { IsTicket: true }:
                    AddTicket(reward.Amount);
                    break;
                case { IsFurniturePoint: true }:
                    AddFurniturePoint(reward.Amount);
                    break;
                case { IsLife: true }:
                    GainLife(reward.Amount);
                    break;
                case SRewardItem item:
                    AddItem(item.ItemId, item.Amount);
                    break;
                case SRewardBuff buff:
                    ActivateBuff(buff.BuffId, buff.Amount);
                    break;
                case SRewardThemeCard card:
                    SPlayerFeatures.AddCard(card);
                    break;
            }
        }
    }

    private static bool Change(int held, int amount, string what, Action<int> store)
    {
        var value = (long)Math.Max(held, 0) + amount;
        if (value < 0)
        {
            logger.ErrorFormat("{0}: {1} cannot be taken from {2}.", what, -amount, held);
            return false;
        }
        store((int)Math.Min(value, int.MaxValue));
        return true;
    }
}
