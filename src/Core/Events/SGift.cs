namespace tern.Game;

/// <summary>Something that a player can claim: what it pays, and whether it was taken.</summary>
/// <param name="aRewards">What is configured, read at its first use.</param>
public class SGift(Func<List<SReward>> aRewards)
{
    /// <summary>Salts for the card packs of a claim; it travels with the command, so that the server draws the same cards.</summary>
    public static int NewSalt => (int)SRewardPackage.NewSalt;

    public bool Received { get; internal set; }

    /// <summary>As it was last opened.</summary>
    public SRewardPackage RewardPackage => field ??= SRewardPackage.Create(aRewards());

    /// <summary>Takes it for good.</summary>
    internal void Receive(int aSalt)
    {
        Received = true;
        Pay(aSalt);
    }

    /// <summary>Opens it once and pays what it holds, twice after an ad.</summary>
    internal void Pay(int aSalt, int aPower = 1)
    {
        RewardPackage.Unpack(aSalt);
        for (var i = 0; i < aPower; i++) SPlayer.Inst.ClaimRewards(RewardPackage.TotalRewards);
    }
}
