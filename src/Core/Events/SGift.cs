namespace tern.Game;

/// <summary>Something that a player can claim: what it pays, and whether it was taken.</summary>
/// <param name="aRewards">What is configured, which may change until it is taken.</param>
public class SGift(Func<List<SReward>> aRewards)
{
    private readonly SRewardPackage package = new([]);
    private bool isOpened;

    public bool Received { get; internal set; }

    /// <summary>What it would pay now; once it was opened, what it has paid.</summary>
    public SRewardPackage RewardPackage
    {
        get
        {
            if (!isOpened) package.Fill(aRewards());
            return package;
        }
    }

    /// <summary>Takes it for good.</summary>
    internal void Receive(int aSalt)
    {
        Received = true;
        Pay(aSalt);
    }

    /// <summary>Opens it once and pays what it holds, twice after an ad.</summary>
    internal void Pay(int aSalt, int aPower = 1)
    {
        package.Fill(aRewards());
        package.Unpack(aSalt);
        isOpened = true;
        for (var i = 0; i < aPower; i++) SPlayer.Inst.ClaimRewards(package.TotalRewards);
    }
}
