/*
 * Keeps the state of the ad-free pack, where a positive ActiveAt alone means it is owned. A paid
 * order reaches Activate through SPaidGoods, and SPaidOrders lets each order run it only once.
 * Saves carry the account and the two times but not the opened rewards, which are built again from
 * the configuration when asked for.
 */
namespace tern.Game;

/// <summary>The pack that ends the ads between levels for good.</summary>
public sealed class SNoAdEvent : SSingletonModel<SNoAdEvent>, IPlayerFeature
{
    private SRewardPackage? rewardPackage;

    public long AccountId { get; private set; }
    public long BeginAt { get; private set; }

    /// <summary>0 until it is bought.</summary>
    public long ActiveAt { get; private set; }

    public SNoAdEventConfig Config { get; } = SGameConfig.Inst.NoAdEventConfig;

    /// <summary>What it gives besides, opened by the purchase.</summary>
    public SRewardPackage RewardPackage => rewardPackage ??= SRewardPackage.Create(Config.Rewards);

    public PbNoAdEvent PbSave => new() { AccountId = AccountId, BeginAt = BeginAt, ActiveAt = ActiveAt };

    bool IPlayerFeature.ExemptsAds => IsActivated();

    public bool IsActivated() => ActiveAt > 0;

    public bool CheckConditions(bool aCheckBuff) => SPlayer.Inst.CheckConditions(Config.Conditions);

    /// <summary>
    /// Builds a new package before unpacking, so the cards come from this salt and not from an
    /// earlier opening.
    /// </summary>
    public void Open(uint aSalt)
    {
        rewardPackage = SRewardPackage.Create(Config.Rewards);
        rewardPackage.Unpack((int)aSalt);
    }

    /// <summary>It is paid: grants the pack.</summary>
    public bool Activate(uint aSalt)
    {
        // Must precede ClaimRewards, which takes its rewards from the package opened here.
        Open(aSalt);
        BeginAt = ActiveAt = STime.ServerNowAt();
        SPlayer.Inst.ClaimRewards(RewardPackage.TotalRewards);
        OnPropertyChanged(nameof(ActiveAt));
        return true;
    }

    public void Setup(PbGameData? aPbData) => Setup(aPbData?.NoAdEvent);

    public void Setup(PbNoAdEvent? aPbData)
    {
        // Without saved data the present values stay as they are.
        if (aPbData == null) return;
        (AccountId, BeginAt, ActiveAt) = (aPbData.AccountId, aPbData.BeginAt, aPbData.ActiveAt);
        OnPropertyChanged(nameof(ActiveAt));
    }

    void IPlayerFeature.Save(PbSave aSave) => aSave.NoAdEvent = PbSave;

    void IPlayerFeature.Load(PbSave aSave) => Setup(aSave.NoAdEvent);

    bool IPlayerFeature.IsOnline => true;

    string IPlayerFeature.Commands => "/api/tern/noAdEvent/";

    void IPlayerFeature.Reset() => Dispose();
}
