using Quill.UI.ViewModels;

namespace tern.Game;

/// <summary>
/// What the top bar and the shop tell of coins and lives. The figures run behind the player while something that was won is still
/// on its way; what is spent leaves them at once. When nothing waits or flies they are the player's.
/// </summary>
public sealed class SHallTopViewModel : SViewModelBase
{
    /// <summary>What has come so few seconds ago may yet be about to fly.</summary>
    private const double Fresh = 0.9;

    private int coins;
    private int life;
    private (int Coins, int Life, long BuffEndAt) owned;
    private double ownedSince;

    private long lifeBuffEndAt;

    public int Coins
    {
        get => coins;
        private set => Set(ref coins, value);
    }

    public int Life
    {
        get => life;
        private set => Set(ref life, value);
    }

    /// <summary>Lives are unlimited for now.</summary>
    public bool IsLifeBuff => LifeBuffEndAt > STime.NowAt();

    public long LifeBuffEndAt => Math.Min(lifeBuffEndAt, OwnBuffEndAt);

    private static SPlayer Player => SPlayer.Inst;

    private static long OwnBuffEndAt => Player.GetBuffExpireAt(EBuffId.LifeLimitless);

    private static (int, int, long) Owned => (Player.Coins, Player.Life, OwnBuffEndAt);

    /// <summary>Reads the player anew: after a login, an account switch, and whenever nothing is on its way.</summary>
    public void Init()
    {
        owned = Owned;
        (Coins, Life, lifeBuffEndAt) = owned;
    }

    /// <summary>The same, but for coins and lives that the player shall yet see arriving.</summary>
    public void Await(IReadOnlyList<SReward> aRewards)
    {
        Init();
        Coins = Math.Max(Coins - SReward.CoinsIn(aRewards), 0);
        Life = Math.Max(Life - aRewards.Where(static reward => reward.IsLife).Sum(static reward => reward.Amount), 0);
        lifeBuffEndAt -= aRewards.Where(static reward => reward is SRewardBuff { BuffId: EBuffId.LifeLimitless }).Sum(static reward => reward.Amount);
    }

    /// <summary>Takes off what was spent, also while more is on its way.</summary>
    public void Follow()
    {
        if (Player.Coins < owned.Coins) Coins = Math.Clamp(Coins + Player.Coins - owned.Coins, 0, Player.Coins);
        Life = Math.Min(Life, Player.Life);
        if (owned == Owned) return;
        owned = Owned;
        ownedSince = SHost.Current.Loop.Time;
    }

    /// <summary>Once a second.</summary>
    /// <param name="aIsAtRest">Nothing is on its way, or could send something: what has come by itself is shown.</param>
    public void Follow(bool aIsAtRest)
    {
        Follow();
        if (aIsAtRest && SHost.Current.Loop.Time - ownedSince > Fresh) Init();
    }

    public void AddCoins(int aCount)
    {
        Follow();
        Coins = Math.Clamp(Coins + Math.Max(aCount, 0), 0, Player.Coins);
    }

    public void AddLife(int aCount)
    {
        Follow();
        Life = Math.Min(Life + Math.Max(aCount, 0), Player.Life);
        lifeBuffEndAt = OwnBuffEndAt;
    }
}
