using System.Numerics;

namespace tern.Game;

/// <summary>Lets the bars follow what happens on the board.</summary>
internal sealed class SLevelScreen(SGameTopView aTop) : ILevelScreen
{
    public Vector2 PowerPoint => aTop.PowerPoint;

    public Vector2 CollectPoint => aTop.CollectPoint;

    public void OnPowerHit() => aTop.PlayAddTimeUiEffect().Forget();

    public void OnCollectHit() => aTop.ChangeItemCollectValue();

    public void OnTimeLock(bool aLocked)
    {
        var items = SViewCtl.Inst.GameBottomView;
        (aLocked ? items.PlaySkillsOpenEffect() : items.PlaySkillsCloseEffect()).Forget();
    }

    public Task PlayReadyTime(int aDuration, int aWinStreakTime, int aItemTime, int aAdTime) =>
        SViewCtl.Inst.GameReadyView.PlayMoveEffect(aDuration, aWinStreakTime, aItemTime, aAdTime);
}
