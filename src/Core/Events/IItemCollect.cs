namespace tern.Game;

/// <summary>The treasure hunt as the hall's panel shows it.</summary>
public interface IItemCollect
{
    /// <summary>How many have been found in this round.</summary>
    int ItemCount { get; }

    /// <summary>Seconds until the round ends; 0 when it has.</summary>
    int TimeLeft { get; }

    /// <summary>The goals of this round in their order.</summary>
    IReadOnlyList<SItemCollectGoal> Goals { get; }

    /// <summary>Pays a goal that was reached; false when it could not be.</summary>
    bool Claim(int aMissionIndex);

    /// <summary>Begins the next round, unless one runs.</summary>
    void Check();
}

/// <param name="Target">Of all that is found in the round.</param>
/// <param name="Received">It was paid.</param>
/// <param name="RewardPackage">What it pays.</param>
public readonly record struct SItemCollectGoal(int Target, bool Received, SRewardPackage RewardPackage);
