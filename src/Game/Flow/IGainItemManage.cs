using System.Numerics;

namespace tern.Game;

/// <summary>
/// Flies what the player has won to the place of the hall that it feeds, over screens and windows alike; the counter there
/// rises as the icons land. Points are in units of the screen. The player owns the reward before it flies.
/// </summary>
public interface IGainItemManage
{
    /// <summary>Something is on its way, or about to start.</summary>
    bool IsFlying { get; }

    /// <summary>The rewards tumble out of a place, take a breath and fly home. Ends when the last one has landed.</summary>
    Task addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector2 aBegin);

    /// <summary>One reward goes straight where it belongs.</summary>
    /// <param name="aReward">The reward.</param>
    /// <param name="aBegin">From here.</param>
    /// <param name="aIsScale">It grows out of the place first.</param>
    /// <param name="aEnd">A place of its own to fly to, where no counter rises.</param>
    Task addItemEffect(SReward aReward, Vector2 aBegin, bool aIsScale, Vector2? aEnd = null);

    /// <summary>Things that were collected fly to the goal of the hunt.</summary>
    Task addGainItemByPath(string aImagePath, int aCount, Vector2 aBegin);

    /// <summary>Only what happens at the counter.</summary>
    /// <param name="aReward">What arrives.</param>
    /// <param name="aIsFinish">Nothing more of it follows.</param>
    void PlayChangeCountEffect(SReward aReward, bool aIsFinish);
}
