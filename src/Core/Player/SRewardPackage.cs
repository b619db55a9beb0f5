namespace tern.Game;

/// <summary>
/// What one claim pays. Its salt is drawn once and sent with the claim, so that a server finds the same cards in the
/// packs among the rewards.
/// </summary>
public sealed class SRewardPackage
{
    private int _salt;

    public SRewardPackage(IEnumerable<SReward> aRewards, int aSalt = 0)
    {
        _salt = aSalt;
        Fill(aRewards);
    }

    /// <summary>The rewards as configured, card packs only while there is an album.</summary>
    public List<SReward> Rewards { get; private set; } = [];
    public List<SRewardThemeCardPackage> CardPackageRewards { get; private set; } = [];

    // Filled by opening the package.

    /// <summary>Everything to pay, the cards in place of their packs.</summary>
    public List<SReward> TotalRewards { get; } = [];
    public List<SReward> NormalRewards { get; } = [];
    public List<SRewardThemeCard> CardRewards { get; } = [];

    public bool HaveCardPackage => CardPackageRewards.Count > 0;

    /// <summary>A fresh salt, for a claim that is announced before it is opened.</summary>
    public static uint NewSalt => SRand.Salt();

    /// <summary>Drawn at its first use and then fixed.</summary>
    public uint Salt
    {
        get
        {
            if (_salt < 1)
                _salt = (int)NewSalt;
            return (uint)_salt;
        }
    }

    public static SRewardPackage Create(IEnumerable<SReward> aRewards, int aSalt = 0) => new(aRewards, aSalt);

    /// <summary>Takes what is configured now in place of what was: somebody may have looked at the package before.</summary>
    internal void Fill(IEnumerable<SReward> aRewards)
    {
        (Rewards, CardPackageRewards) = ([], []);
        foreach (var reward in aRewards)
        {
            if (reward is SRewardThemeCardPackage package)
            {
                if (!SServerConfig.Inst.EnableThemeCollectSystem)
                    continue;
                CardPackageRewards.Add(package);
            }
            Rewards.Add(reward);
        }
    }

    /// <summary>Opens the card packs with that salt, or with a fresh one.</summary>
    public void Unpack(int aSalt = 0)
    {
        _salt = aSalt;
        TotalRewards.Clear();
        NormalRewards.Clear();
        CardRewards.Clear();
        var salt = Salt;
        foreach (var reward in Rewards)
        {
            if (reward is SRewardThemeCardPackage package)
            {
                var cards = package.Open(salt, out salt);
                TotalRewards.AddRange(cards);
                CardRewards.AddRange(cards);
            }
            else
            {
                TotalRewards.Add(reward);
                NormalRewards.Add(reward);
            }
        }
    }
}
