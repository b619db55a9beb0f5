using System.Numerics;

namespace tern.Game;

/// <summary>
/// Flies what the player has won to the place of the hall that it feeds. Points are in units of the screen. Without one
/// nothing flies and the counters simply change.
/// </summary>
public interface IGainItemManage
{
    Task addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector2 aBegin);

    Task addItemEffect(SReward aReward, Vector2 aBegin, bool aIsScale);

    Task addGainItemByPath(string aImagePath, int aCount, Vector2 aBegin);

    /// <summary>Only what happens at the counter.</summary>
    void PlayChangeCountEffect(SReward aReward, bool aIsScale);

    /// <summary>Looks anew where the counters stand.</summary>
    void InitPos();
}
