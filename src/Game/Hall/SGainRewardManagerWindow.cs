using System.Numerics;

namespace tern.Game;

/// <summary>On an object of the scene: lets rewards fly from a place in the world to the hall's counters.</summary>
public sealed class SGainRewardManagerWindow : SceneComponent
{
    public void addHallGainRewards(IReadOnlyList<SReward> aRewards, Vector3 aBeginPos) =>
        SViewCtl.Inst.addHallGainRewards(aRewards, SPositionConvert.WorldToUIPoint(aBeginPos));

    protected override void OnStart() => SClientCfg.Inst.gainRewardManager = this;
}
